/*
 * Answers the checkout page's questions about joining a club, mostly by passing them on:
 * ClubToJoin loads the club, ClubOrder holds the decisions, ClubSteps lays out the steps and
 * JoinedClub looks for a subscription whose answer got lost. Total and subscription are both asked
 * for with the same request from ClubOrder, so what is counted is what is ordered.
 */
import { Injectable, computed, inject } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import type { Identifier } from '../../../core/models/product';
import type { OrderTotals } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { richText } from '../../../kit/steps/rich-text';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { CheckoutStrategy, Obstacle } from '../../framework/checkout-strategy';
import { ClubOrder } from './club-order';
import { ClubSteps } from './club-steps';
import { ClubToJoin } from './club-to-join';
import { JoinedClub } from './joined-club';

/** A club whose members get something in each cycle, and pay for it each time. */
@Injectable()
export class ClubCheckout implements CheckoutStrategy {
  private readonly vornNet = inject(VornNetService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly choices = inject(CheckoutChoices);
  private readonly toJoin = inject(ClubToJoin);
  private readonly joined = inject(JoinedClub);
  private readonly order = inject(ClubOrder);
  private readonly steps = inject(ClubSteps);

  readonly isLoaded = this.toJoin.isLoaded;
  /**
   * Membership comes before a failure to load the club.
   */
  readonly obstacle = computed<Obstacle | undefined>(() => {
    return this.toJoin.isMember()
      ? { text: richText`You are already subscribed to <b>${this.toJoin.club()?.name}</b>` }
      : this.toJoin.obstacle();
  });
  readonly status = this.order.status;
  readonly sections = this.steps.sections;
  readonly orderSummarySection = this.steps.orderSummarySection;

  readonly priceQuestion = this.order.priceQuestion;
  readonly estimate = computed(() => {
    const club = this.toJoin.club();
    // A club for one product costs what the product does.
    const value = club?.getPriceCycle(this.order.data().addons?.[0]);
    // Only for somebody not logged in, for whom priceQuestion stays undefined and the server is
    // not asked.
    return value && !this.status().customer.isLoggedIn ? [{ title: 'Estimated Subtotal', value }] : [];
  });
  readonly words = computed(() => {
    const { limited_cycles: cycles, credit_card } = this.order.data();
    if (!this.priceQuestion() || !credit_card) return {};
    // Zero and undefined both mean no end. With 3 monthly cycles the note reads "Monthly: you pay
    // this amount 3 times."
    const howOften = cycles ? `${cycles} times` : 'each time, until you cancel';
    const cycle = this.toJoin.club()?.cycle_friendly_name;
    return { priceNote: `${cycle ? `${cycle}: you` : 'You'} pay this amount ${howOften}.` };
  });

  readonly isComplete = computed(() => {
    const { offer_type, phone_number } = this.order.data();
    return Boolean(offer_type && phone_number);
  });

  async askTotal(run: AbortSignal): Promise<OrderTotals> {
    await this.order.handover.checkAddress();
    // The run may have been aborted while the address was checked; its total is then no longer
    // wanted.
    run.throwIfAborted();
    // The server counts for a card, and for an address that the club reaches.
    const canCount = this.order.data().credit_card && this.order.handover.isKnown();
    // An empty object stands for no total yet, and is no failure.
    return canCount ? this.vornNet.getWineClubTotal(...this.order.request()) : {};
  }

  placeOrder(): Promise<Identifier> {
    // Built before place() is called, so that later changes on the page cannot alter what is sent.
    const request = this.order.request();
    // An empty object is enough, since JoinedClub compares plan and product and ignores this
    // argument.
    return this.joined.clubs.place(
      {},
      async () => (await this.vornNet.subscribeToWineClub(...request)).subscription.id,
    );
  }

  findPlacedOrder(): Promise<Identifier | undefined> {
    return this.joined.clubs.find();
  }

  finish(): void {
    this.choices.forget();
  }

  trackBeginCheckout(): void {
    const club = this.toJoin.club();
    // Nothing is reported while the club has not been loaded.
    if (club) this.analytics.beginSubscriptionCheckout(club);
  }
}
