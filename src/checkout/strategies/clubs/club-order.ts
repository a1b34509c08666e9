/*
 * Works out the membership from three sources: what the buyer chose, what the club offers and what
 * is known of the customer. Choices are kept outside, by purchase, and each is checked against the
 * club's present offer whenever it is read, so one that no longer fits gives way to a default. The
 * results meet in data(), from which the page's status, the price question and the request to the
 * server are all derived. A change goes in through choose() alone.
 */
import { Injectable, computed, inject } from '@angular/core';
import { sameId } from '../../../core/models/same-id';
import type { Identifier } from '../../../core/models/product';
import { Merchant } from '../../../kit/merchant/merchant';
import { periodText } from '../../../kit/sold/period-text';
import { jsonText } from '../../../shared/plain-data';
import type { PaymentMethod } from '../../../shared/payment-method';
import { CheckoutChoices } from '../../framework/checkout-choices';
import { CheckoutVisit } from '../../framework/checkout-visit';
import type { ClubCheckoutData, ClubStatus } from '../../steps/clubs/club-status';
import type { CommonChoices } from '../common/common-steps';
import { handover } from '../common/handover';
import { StoredPayment } from '../items/stored-payment';
import { ClubToJoin } from './club-to-join';

/** What somebody who joins a club has decided. Whatever he has not is a default, worked out each time. */
export interface ClubChoices extends CommonChoices {
  /** The plan, by its id. */
  readonly addon: Identifier;
  /** The store that hands out the goods, by what names it to the server. */
  readonly fulfiller: string;
  /**
   * Zero is a choice of its own: the membership runs until it is canceled.
   */
  readonly limited_cycles: number;
}

/** The membership as it stands: as it is shown, and as it is sent. */
@Injectable()
export class ClubOrder {
  private readonly visit = inject(CheckoutVisit);
  private readonly choicesKept = inject(CheckoutChoices);
  private readonly toJoin = inject(ClubToJoin);
  private readonly payment = inject(StoredPayment);

  private readonly club = this.toJoin.club;
  private readonly choices = computed(() => this.choicesKept.of<ClubChoices>(this.visit.purchase()));

  readonly handover = handover({
    choices: this.choices,
    merchant: this.visit.merchant,
    // A function, as the club is not loaded yet when this is set up.
    canBePickedUp: () => this.club()?.hasPickup(),
    ways: () => [
      ...(this.club()?.hasDelivery() ? ['delivery' as const] : []),
      ...(this.club()?.hasShipping() ? ['shipping' as const] : []),
    ],
    fromAnyStore: true,
  });

  private readonly plans = computed(() => this.club()?.selectableAddons ?? []);
  private readonly plan = computed(() => {
    const { addon } = this.choices();
    // With plans 1 and 2, a kept 2 gives the second; no choice, or an id no longer offered, gives
    // the first. A club without selectable plans gives undefined.
    return this.plans().find(({ id }) => addon != null && sameId(id, addon)) ?? this.plans()[0];
  });
  private readonly fulfiller = computed(() => {
    const { fulfillers = [] } = this.club() ?? {};
    // Falls back to the first store as well, so a club with stores has one even where no step asks
    // for it.
    return fulfillers.find(({ entity_str }) => entity_str === this.choices().fulfiller) ?? fulfillers[0];
  });
  private readonly limitedCycles = computed(() => {
    const { limited_cycle_enabled, limited_cycle_options = [] } = this.club() ?? {};
    // Options 3 and 6 become 0, 3 and 6. A kept 3 then stays 3, while a kept 4, or no choice at
    // all, gives undefined. A club that is not limited gives undefined whatever was kept.
    const open = limited_cycle_enabled ? [0, ...limited_cycle_options] : [];
    return open.find((cycles) => cycles === this.choices().limited_cycles);
  });

  readonly data = computed<ClubCheckoutData>(() => {
    // A phone number entered here goes before the customer's own.
    const { phone_number, gift_data } = this.choices();
    const customer = this.visit.customer();
    const plan = this.plan();
    return {
      offer_type: this.handover.offerType(),
      address: this.handover.address(),
      billingAddress: customer.billing_address,
      credit_card: this.payment.method(),
      phone_number: phone_number ?? customer.phone_number,
      gift_data,
      addons: plan && [plan],
      fulfiller: this.fulfiller(),
      limited_cycles: this.limitedCycles(),
    };
  });

  readonly periodText = computed(() => periodText(this.limitedCycles() ?? 0, this.club()?.cycle_friendly_name));

  /** Where only one store hands a club's goods out, they come from there, whichever store the page sells from. */
  private readonly merchant = computed(() => {
    const merchant = this.visit.merchant();
    // While the club loads, the list is empty and the page's merchant stays. It also stays with
    // two stores or more.
    const { fulfillers: [only, ...others] = [] } = this.club() ?? {};
    return only && !others.length
      ? new Merchant({ ...merchant.toJSON(), display_name: only.name, address: only.address })
      : merchant;
  });

  readonly status = computed<ClubStatus>(() => ({
    order: this.club(),
    customer: this.visit.customer(),
    merchant: this.merchant(),
    checkoutData: this.data(),
  }));

  /** Text that changes with whatever the price may depend on. */
  readonly priceQuestion = computed(() => {
    const club = this.club();
    const { isLoggedIn, isReady } = this.visit.customer();
    // Undefined means that there is nothing to ask: no club yet, a member already, a customer not
    // logged in or not ready, or a handover still open.
    if (!club || this.toJoin.isMember() || !isLoggedIn || !isReady || !this.handover.isKnown()) return undefined;
    const { addons, fulfiller, limited_cycles, gift_data } = this.data();
    const offerChoice = this.handover.offerChoice();
    // Left out for a pickup, so that another address does not raise the question again.
    const address = offerChoice === 'delivery' ? this.handover.address() : undefined;
    // The card counts too, since askTotal() gives no total without one. The phone number is
    // missing here, so changing it asks for no new total.
    return jsonText([
      ...[club.id, offerChoice, address, addons, fulfiller, limited_cycles, gift_data?.is_a_gift],
      this.payment.method()?.identifier,
    ]);
  });

  /** What the server gets with the question for the total, and with the subscription. */
  request() {
    const { offer_type, address, phone_number, credit_card, fulfiller, addons, gift_data, limited_cycles } =
      this.data();
    // Set where the club sends one product; the list at the end of the request then names it once,
    // and is empty otherwise.
    const { plannedOptionId } = this.visit;
    // The order of the values is that of the parameters of both server calls into which
    // ClubCheckout spreads them. Moving one here shifts it in both.
    return [
      this.toJoin.merchantId,
      this.club()?.id,
      offer_type ?? 'pick_up',
      // A pickup needs no address.
      offer_type === 'pick_up' ? undefined : address?.id,
      phone_number,
      (credit_card as PaymentMethod | undefined)?.token,
      fulfiller?.entity_str,
      addons?.map(({ id }) => ({ id })),
      limited_cycles,
      gift_data,
      plannedOptionId ? [{ option_id: plannedOptionId, quantity: 1 }] : [],
    ] as const;
  }

  /**
   * Writes under the same purchase that choices() reads. Under another one the choice would never
   * reach data().
   */
  choose(patch: Partial<ClubChoices>): void {
    this.choicesKept.change<ClubChoices>(this.visit.purchase(), patch);
  }
}
