import { localStore } from './storage';

const KEY = 'coupon_code';

/** The code of one coupon, kept until a checkout uses it. */
export const stowedCoupon = {
  stow: (code: string): boolean => localStore.set(KEY, code),
  get: (): string | undefined => localStore.get(KEY) || undefined,
  discard: (): void => localStore.remove(KEY),
};
