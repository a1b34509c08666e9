/*
 * Lays out the steps of a club checkout in sections, computed anew as club and choices change.
 * Until the handover is known, only the way and, for delivery, the address are asked for; the rest
 * follows after that. Steps offering a choice the club does not have are left out, and ClubOrder's
 * defaults hold instead. Each step reports its pick to ClubOrder.choose(), which in turn may
 * change the sections.
 */
import { Injectable, computed, inject } from '@angular/core';
import { type CheckoutSection, type CheckoutStepConfig, checkoutStep } from '../../../kit/steps/checkout-step';
import { AddonsSelectorComponent } from '../../steps/clubs/addons-selector.component';
import { ClubFulfillersSelectorComponent } from '../../steps/clubs/club-fulfillers-selector.component';
import { SubscriptionPeriodSelectorComponent } from '../../steps/clubs/subscription-period-selector.component';
import { orderSummarySection } from '../../steps/order-summary/order-summary-section';
import { commonSteps } from '../common/common-steps';
import { StoredPayment } from '../items/stored-payment';
import { ClubOrder } from './club-order';
import { ClubToJoin } from './club-to-join';

/** The steps that lead into a club, as far as they are known. */
@Injectable()
export class ClubSteps {
  private readonly order = inject(ClubOrder);
  private readonly toJoin = inject(ClubToJoin);
  private readonly club = this.toJoin.club;
  private readonly payment = inject(StoredPayment);
  private readonly common = commonSteps({
    handover: this.order.handover,
    // Wrapped in a function, so that choose() keeps its own object as "this".
    choose: (patch) => this.order.choose(patch),
    hasManyFulfillers: computed(() => Boolean(this.club()?.hasManyFulfillers)),
  });

  /**
   * Shows the product instead of the club where the club sends only one.
   */
  readonly orderSummarySection = computed<CheckoutSection>(() =>
    orderSummarySection({ context: 'wine-club', items: this.toJoin.shown(), subtitle: '1 Item' }),
  );

  readonly sections = computed<readonly CheckoutSection[]>(() => {
    const { handover } = this.order;
    const { offerType, address, phoneNumber, gift } = this.common;
    if (!handover.isKnown()) {
      const isToBeSent = handover.offerChoice() === 'delivery';
      // The address is what is missing here, so its step starts out open. For a pickup there is
      // nothing more to add.
      const where = isToBeSent ? [{ ...address(), expandByDefault: true }] : [];
      return [{ section: 'Order Info', steps: [offerType(), ...where] }, this.orderSummarySection()];
    }
    const isPickup = handover.offerChoice() === 'pick_up';
    // The plan step changes its place. For a pickup it follows the phone number; for delivery it
    // comes after payment and period, in the next section. It must be in only one of the two, or
    // it would appear twice.
    const way = isPickup ? [phoneNumber(), ...this.planSteps()] : [address(), phoneNumber()];
    return [
      { section: 'Order Info', steps: [offerType(), ...this.locationSteps(), ...way] },
      {
        section: 'Payment Method',
        steps: [this.payment.step, ...this.periodSteps(), ...(isPickup ? [] : this.planSteps())],
      },
      { section: 'More Options', steps: [gift()] },
      this.orderSummarySection(),
    ];
  });

  private readonly locationSteps = computed<readonly CheckoutStepConfig[]>(() => {
    const club = this.club();
    // With a single store there is nothing to pick, and ClubOrder takes the first one.
    if (!club?.hasManyFulfillers) return [];
    return [
      checkoutStep({
        value: 'fulfiller',
        component: ClubFulfillersSelectorComponent,
        params: {
          fulfillers: club.fulfillers,
          // Keeps what names the store to the server, as ClubOrder looks it up by that.
          fulfillerSelected: ({ entity_str }) => this.order.choose({ fulfiller: entity_str }),
        },
      }),
    ];
  });

  private readonly planSteps = computed<readonly CheckoutStepConfig[]>(() => {
    const club = this.club();
    // An empty list, not undefined, because sections() spreads the result.
    if (!club?.hasSelectableAddons) return [];
    return [
      checkoutStep({
        value: 'addons',
        component: AddonsSelectorComponent,
        params: {
          addons: club.selectableAddons,
          // Only the id is kept; the plan itself is looked up in the club each time.
          addonSelected: ({ id }) => this.order.choose({ addon: id }),
        },
      }),
    ];
  });

  private readonly periodSteps = computed<readonly CheckoutStepConfig[]>(() => {
    const club = this.club();
    // Both are needed: a club may allow limited periods and yet list none, which would leave a
    // step without options.
    if (!club?.limited_cycle_enabled || !club.limited_cycle_options.length) return [];
    return [
      checkoutStep({
        value: 'limited_cycles',
        component: SubscriptionPeriodSelectorComponent,
        description: this.order.periodText(),
        params: {
          billingCycle: club.cycle_friendly_name,
          limitedCycleOptions: club.limited_cycle_options,
          // Keeps the bare number, which ClubOrder accepts only if the club offers it.
          cycleChanged: (limited_cycles) => this.order.choose({ limited_cycles }),
        },
      }),
    ];
  });
}
