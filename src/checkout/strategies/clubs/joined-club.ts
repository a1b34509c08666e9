import { Injectable, inject } from '@angular/core';
import { sameId } from '../../../core/models/same-id';
import type { SubscriptionRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { purchaseList } from '../../framework/purchase-list';
import { ClubToJoin } from './club-to-join';

/** Finds out whether somebody has joined after all, when the answer to that got lost. */
@Injectable()
export class JoinedClub {
  private readonly vornNet = inject(VornNetService);
  private readonly visit = inject(CheckoutVisit);
  private readonly toJoin = inject(ClubToJoin);

  readonly clubs = purchaseList<object, SubscriptionRecord>({
    latest: () => this.latest(),
    isOf: (_, { plan_id, plan_products: [product] = [] }) => {
      const { plannedOptionId } = this.visit;
      const isSameProduct = !product || !plannedOptionId || sameId(product.option_id, plannedOptionId);
      return sameId(plan_id, this.toJoin.id) && isSameProduct;
    },
    isRepeatable: true,
  });

  /** One that had ended may go on under the same id. */
  private async latest(): Promise<readonly SubscriptionRecord[]> {
    const subscriptions = await this.vornNet.getAllSubscriptions({ offerer: `${this.toJoin.merchantId}_merchant` });
    return subscriptions.filter(({ active }) => active);
  }
}
