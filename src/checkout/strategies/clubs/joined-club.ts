import { Injectable, inject } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ClubToJoin } from './club-to-join';

/** Finds out whether somebody has joined after all, when the answer to that got lost. */
@Injectable()
export class JoinedClub {
  private readonly vornNet = inject(VornNetService);
  private readonly toJoin = inject(ClubToJoin);

  /** The id of the subscription; nothing when there is none. */
  async find(): Promise<Identifier | undefined> {
    const { merchantId, id } = this.toJoin;
    const club = await this.vornNet.getWineClub(merchantId, id);
    if (!club.subscribed) return undefined;
    const subscriptions = await this.vornNet.getAllSubscriptions({ offerer: `${merchantId}_merchant` });
    const found = subscriptions.find(({ plan_id, active }) => active && sameId(plan_id, id));
    if (!found) throw new Error('Who has joined the club has no subscription to it.');
    return found.id;
  }
}
