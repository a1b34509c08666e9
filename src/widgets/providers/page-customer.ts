import { remoteFunctions } from '../../sdk';
import { plainData } from '../../shared/plain-data';
import { elementsThere } from '../page/elements';

export const customerManager = async () => (await elementsThere()).customerManager;

/** The customer, as soon as the server has said who that is. */
export const knownCustomer = async () => (await customerManager()).whenKnown();

/** For frames and scripts of the page, which hold no customer themselves. */
export const serveCustomer = (): void =>
  remoteFunctions().serve('Customer_getCustomer', async () => plainData(await knownCustomer()));
