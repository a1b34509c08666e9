import { settings } from '../../shared/settings';
import { remoteFunctions } from '../messaging';
import { sdkNamespace } from '../namespace';
import { getQueryString } from '../utilities/location-parameters';
import { log } from '../utilities/values';

export interface Position {
  readonly lat: number;
  readonly lng: number;
}

/** Why the browser gave no position. A plain record, because its own error objects don't survive the way to a frame. */
export interface PositionFailure {
  readonly code: number;
  readonly message: string;
}

const PATIENCE = 10_000;
const CHOSEN = /ostrel-latlng=(-?\d+\.\d+),(-?\d+\.\d+)/gi;

const getOfficeLocation = (): Position => settings.testPosition;

/** Where a tester pretends to be, by the words of the page's address. */
function getFakeLocation(): Position | undefined {
  const query = getQueryString();
  if (query.includes('ostrel-office')) {
    log('Using the office location');
    return getOfficeLocation();
  }
  const [, lat, lng] = Array.from(query.matchAll(CHOSEN)).at(-1) ?? [];
  if (lat === undefined) return undefined;
  log('Using the latlng location');
  return { lat: Number(lat), lng: Number(lng) };
}

const getGeoLocation = (): Promise<Position> =>
  new Promise((resolve, reject) => {
    const fail = ({ code, message }: PositionFailure) => {
      log('Failed getting the user location: ', message);
      reject({ code, message } satisfies PositionFailure);
    };
    // Pages without https have no position service.
    if (!navigator.geolocation) return fail({ code: 2, message: 'No position service' });
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => {
        log('Got the user location:');
        resolve({ lat: coords.latitude, lng: coords.longitude });
      },
      fail,
      { enableHighAccuracy: true, timeout: PATIENCE, maximumAge: 0 },
    );
  });

interface LocationAnswer {
  readonly result: number;
  readonly data: unknown;
  readonly description?: string;
}

/** The server's estimate. */
async function getIpLocation(): Promise<unknown> {
  const answer = await remoteFunctions().call<LocationAnswer>('SDK_locationData');
  if (answer.result === 0) {
    log('Got the user location:');
    return answer.data;
  }
  log('Failed getting the user location: ', answer.description);
  throw answer.description;
}

async function getLocation(): Promise<Position> {
  return getFakeLocation() ?? getGeoLocation();
}

const services = { getLocation, getFakeLocation, getOfficeLocation, getGeoLocation, getIpLocation };

/** The shopper's position, for the page and for the frames in it. */
export function installPositionServices(): void {
  sdkNamespace()['location'] = services;
  for (const [name, find] of Object.entries(services)) remoteFunctions().register(name, () => find());
}
