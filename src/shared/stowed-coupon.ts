import { localStore } from './storage';

const KEY = 'coupon_code';
/** The one that the cart in a frame of this page has got. */
const GIVEN = 'coupon_in_cart';

/** The code of one coupon, kept until a checkout uses it. */
export const stowedCoupon = {
  stow(code: string): boolean {
    localStore.remove(GIVEN);
    return localStore.set(KEY, code);
  },
  get: (): string | undefined => localStore.get(KEY) || undefined,
  discard(): void {
    localStore.remove(KEY);
    localStore.remove(GIVEN);
  },
  /** Once for each time that it was asked for: the shopper can take it out of the cart for good, and ask for it again. */
  giveToCart(cart: { useCoupon(code: string): unknown }): void {
    const code = stowedCoupon.get();
    if (!code || code === localStore.get(GIVEN)) return;
    localStore.set(GIVEN, code);
    void cart.useCoupon(code);
  },
};
