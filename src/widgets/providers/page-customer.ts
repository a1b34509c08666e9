import { remoteFunctions } from '../../sdk';
import { plainData } from '../../shared/plain-data';
import { elementsThere } from '../page/elements';

export const customerManager = async () => (await elementsThere()).customerManager;

/** The customer, as soon as the server has said who that is. */
export async function knownCustomer() {
  const customers = await customerManager();
  const customer = customers.getCustomer();
  if (customer.isReady) return customer;
  return new Promise<typeof customer>((resolve) => {
    const stop = customers.onChange(
      (known) => {
        stop();
        resolve(known);
      },
      false,
      true,
    );
  });
}

/** For frames and scripts of the page, which hold no customer themselves. */
export const serveCustomer = (): void =>
  remoteFunctions().serve('Customer_getCustomer', async () => plainData(await knownCustomer()));
