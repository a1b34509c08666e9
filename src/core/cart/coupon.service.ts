import { Injectable } from '@angular/core';
import { localStore } from '../../shared/storage';

const KEY = 'coupon_code';

/** Keeps the code of one coupon until a checkout uses it. */
@Injectable({ providedIn: 'root' })
export class CouponStoreService {
  stowCoupon(code: string): void {
    localStore.set(KEY, code);
  }

  getStowedCoupon(): string | undefined {
    return localStore.get(KEY) || undefined;
  }

  discardStowedCoupon(): void {
    localStore.remove(KEY);
  }
}
