import { Injectable, computed, effect, inject, untracked } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import type { ClubRecord } from '../../../core/rest/answers';
import { isRefusal } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { Club } from '../../../kit/sold/club';
import { latestLoad } from '../../../kit/state/latest-load';
import { CheckoutVisit } from '../../framework/checkout-visit';

/** The club of this checkout. A chain's clubs belong to the chain, those for one product to the store that sells it. */
@Injectable()
export class ClubToJoin {
  private readonly vornNet = inject(VornNetService);
  private readonly visit = inject(CheckoutVisit);

  readonly merchantId = computed(() => this.visit.merchant().merchantIdForContext('wine-club'));
  readonly load = latestLoad<ClubRecord | undefined>((record) => record?.id == null);
  readonly club = computed(() => {
    const record = this.load.value();
    return record?.id == null ? undefined : new Club(record);
  });

  constructor() {
    effect(() => {
      const clubId = this.visit.request.contextId();
      this.merchantId();
      untracked(() => void this.load.run(() => this.find(clubId)));
    });
  }

  /** Nothing where there is no such club. */
  private async find(clubId: Identifier | null | undefined): Promise<ClubRecord | undefined> {
    try {
      return await this.vornNet.getWineClub(this.merchantId(), clubId);
    } catch (failure) {
      if (isRefusal(failure)) return undefined;
      throw failure;
    }
  }
}
