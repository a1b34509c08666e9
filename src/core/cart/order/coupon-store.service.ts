import { Injectable, signal } from '@angular/core';
import { stowedCoupon } from '../../../shared/stowed-coupon';

/** Keeps the code of one coupon until a checkout uses it. */
@Injectable({ providedIn: 'root' })
export class CouponStoreService {
  private readonly latest = signal(stowedCoupon.get());
  /** The code for whoever shows it: the cart and the checkout may be on one page. */
  readonly stowed = this.latest.asReadonly();

  readonly getStowedCoupon = stowedCoupon.get;

  stowCoupon(code: string): void {
    stowedCoupon.stow(code);
    this.latest.set(code);
  }

  discardStowedCoupon(): void {
    stowedCoupon.discard();
    this.latest.set(undefined);
  }
}
