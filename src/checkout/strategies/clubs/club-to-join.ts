import { Injectable, computed, inject } from '@angular/core';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { Club } from '../../../kit/sold/club';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { loadItem } from '../items/item-to-buy';

/** The club of this checkout. */
@Injectable()
export class ClubToJoin {
  private readonly vornNet = inject(VornNetService);
  private readonly visit = inject(CheckoutVisit);

  readonly id = this.visit.request.contextId();
  /** A chain's clubs belong to the chain, those for one product to the store that sells it. */
  readonly merchantId = this.visit.plannedOptionId
    ? this.visit.merchant().id
    : this.visit.merchant().merchantIdForContext('wine-club');

  private readonly found = loadItem(async () => {
    const record = await this.vornNet.getWineClub(this.merchantId, this.id);
    return record?.id == null ? undefined : new Club(record);
  }, 'Wine club does not exist');

  readonly club = this.found.item;
  /** A customer who gets one product by a plan can get others by the same. */
  readonly isMember = computed(() => Boolean(this.club()?.isSubscribed) && !this.visit.plannedOptionId);
  readonly isLoaded = this.found.isLoaded;
  readonly obstacle = this.found.obstacle;
}
