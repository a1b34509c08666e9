import { remoteFunctions } from '../messaging';
import { sdkNamespace } from '../namespace';

const POSITION_SERVICES = ['getOfficeLocation', 'getFakeLocation', 'getGeoLocation', 'getLocation', 'getIpLocation'];

/** A frame asks the merchant's page where the shopper is, so that he is asked for his permission once. */
export function installPositionStubs(): void {
  const { asRemoteFunction } = remoteFunctions();
  sdkNamespace()['location'] ??= Object.fromEntries(POSITION_SERVICES.map((name) => [name, asRemoteFunction(name)]));
}
