import type { PaymentMethod } from '../../../shared/payment-method';
import { CartManagerDispatcher } from './cart-manager-dispatcher';
import type { Customer } from './customer';
import { MultipleMerchantsError, OutOfStockError } from './cart-errors';
import type { Search } from './search';

/** What the window member `VornNetObjects` holds. The page's script decides which of the larger classes it carries. */
export interface ObjectLayer {
  /** Older phone apps ask for a place while they load, and need no answer. */
  Location: { getCurrentLocation(): Record<string, never> };
  Errors: { OutOfStockError: typeof OutOfStockError; MultipleMerchantsError: typeof MultipleMerchantsError };
  Customer: typeof Customer;
  Search: typeof Search;
  PaymentMethod: typeof PaymentMethod;
}

export type LargerObjects = Partial<Pick<ObjectLayer, 'Customer' | 'Search' | 'PaymentMethod'>>;

/**
 * Adds the objects to those that the page already has, and the cart dispatcher to its client. Several scripts may do so
 * in any order; what two of them carry is the later one's.
 */
export function publishObjectLayer(objects: LargerObjects): ObjectLayer {
  const layer = (window.VornNetObjects ??= {});
  window.VornNet ??= {};
  window.VornNet['CartManagerDispatcher'] = function () {
    return new CartManagerDispatcher();
  };
  return Object.assign(layer, {
    Location: { getCurrentLocation: () => ({}) },
    Errors: { OutOfStockError, MultipleMerchantsError },
    ...objects,
  }) as ObjectLayer;
}
