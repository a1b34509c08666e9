import { Injectable } from '@angular/core';
import { stowedCoupon } from '../../shared/stowed-coupon';

/** Keeps the code of one coupon until a checkout uses it. */
@Injectable({ providedIn: 'root' })
export class CouponStoreService {
  readonly stowCoupon = stowedCoupon.stow;
  readonly getStowedCoupon = stowedCoupon.get;
  readonly discardStowedCoupon = stowedCoupon.discard;
}
