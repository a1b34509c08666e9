/*
 * Finds the chosen gift card in the merchant's list and derives from it, from a price the page may
 * bring along and from the kept choices what is shown and ordered. A card has either a fixed price
 * or a range; only a range adds a price step and has to be settled before the order is complete.
 * The price in force comes from giftPrice, which weighs the shopper's choice against the brought
 * price, and the summary, the price and the order item all build on it.
 */
import { Injectable, computed, effect, inject, untracked } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import { sameId } from '../../../core/models/same-id';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { chosenPrice } from '../../../kit/sold/chosen-price';
import { EGiftCard } from '../../../kit/sold/e-gift-card';
import type { CheckoutData, CheckoutStatus, GiftData } from '../../../kit/steps/checkout-status';
import { type CheckoutSection, checkoutStep } from '../../../kit/steps/checkout-step';
import { CheckoutChoices } from '../../framework/checkout-choices';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { StepPosition } from '../../framework/step-position';
import { GiftSelectionComponent } from '../../steps/gift/gift-selection.component';
import { orderSummarySection } from '../../steps/order-summary/order-summary-section';
import { PriceRangeComponent } from '../../steps/price-range/price-range.component';
import { type ItemToBuy, type OrderItem, loadItem } from '../items/item-to-buy';
import { StoredPayment } from '../items/stored-payment';

interface GiftCardChoices {
  /** With the price that the page had brought along: another one of those is the newer choice. */
  readonly gift_price: { readonly chosen?: number; readonly brought?: number };
  readonly gift_data: GiftData;
}

/** A gift card for oneself or for somebody else, who gets it by mail. */
@Injectable()
export class GiftCheckoutService implements ItemToBuy {
  private readonly vornNet = inject(VornNetService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly visit = inject(CheckoutVisit);
  private readonly kept = inject(CheckoutChoices);
  private readonly position = inject(StepPosition);
  private readonly payment = inject(StoredPayment);

  private readonly found = loadItem(async () => {
    const { gift_cards: cards } = await this.vornNet.getGiftCards(this.visit.merchant().id);
    // The whole list is fetched and searched for the id of the visit. If no card has it, the
    // result is undefined and the message below applies.
    const record = cards.find(({ id }) => sameId(id, this.visit.request.contextId()));
    return record && new EGiftCard(record);
  }, 'eGift card does not exist');
  private readonly card = this.found.item;
  readonly isLoaded = this.found.isLoaded;
  readonly obstacle = this.found.obstacle;

  private readonly choices = computed(() => this.kept.of<GiftCardChoices>(this.visit.purchase()));
  /**
   * A card without limits, or one that is still loading, gets 0 to Infinity, so the code below
   * need not ask whether a limit exists.
   */
  private readonly limits = computed(() => {
    const { min_price, max_price } = this.card() ?? {};
    return { minPrice: min_price ?? 0, maxPrice: max_price ?? Infinity };
  });
  /** Anybody can write an address: only what the card may cost counts. */
  private readonly broughtPrice = computed(() => {
    const { minPrice, maxPrice } = this.limits();
    // For a card with a fixed price whatever the page brings is dropped here.
    const price = this.card()?.isPriceRange() ? this.visit.request.selectedGiftCardPriceValue() : undefined;
    // Null becomes undefined, so that "no price" has a single form: giftPrice compares this value
    // with ===, and the effect below tests it against undefined.
    return chosenPrice(String(price ?? ''), minPrice, maxPrice) ?? undefined;
  });
  /**
   * A choice holds only as long as the brought price is the one it was made under. With a range of
   * 25 to 200, a brought 5000 counts as none; the shopper picks 90, kept as chosen 90 and brought
   * undefined. When the page then brings 75, undefined no longer equals 75, and 75 wins. A kept
   * choice without a chosen price stays undefined and does not fall back to the brought one.
   */
  private readonly giftPrice = computed(() => {
    const kept = this.choices().gift_price;
    return kept && kept.brought === this.broughtPrice() ? kept.chosen : this.broughtPrice();
  });

  private readonly data = computed<CheckoutData>(() => ({
    gift_data: this.choices().gift_data,
    credit_card: this.payment.method(),
    billingAddress: this.visit.customer().billing_address,
  }));
  readonly status = computed<CheckoutStatus>(() => ({
    order: this.card(),
    customer: this.visit.customer(),
    merchant: this.visit.merchant(),
    checkoutData: this.data(),
  }));

  /**
   * The summary gets a new card made from the data of the old one. card() itself must remain a
   * range, or the price step would vanish as soon as a price is chosen.
   */
  readonly orderSummarySection = computed<CheckoutSection>(() => {
    const [card, price] = [this.card(), this.giftPrice()];
    // Once its price is chosen, it is that price which is bought, and no range.
    const items =
      card?.isPriceRange() && price ? new EGiftCard({ ...card.toJSON(), type: 'fixed_price', price }) : card;
    return orderSummarySection({ context: 'gift-card', items, subtitle: '1 Item' });
  });
  /**
   * Computed, unlike the gift step, because its params hold the limits and the price, which change
   * while the page is open.
   */
  private readonly priceStep = computed(() =>
    checkoutStep({
      value: 'gift_card_price',
      component: PriceRangeComponent,
      params: {
        ...this.limits(),
        price: this.giftPrice(),
        // Stored as a pair: without the brought price of this moment, giftPrice could not tell
        // whether the choice is still the newer one.
        priceSelected: (chosen) => this.choose({ gift_price: { chosen, brought: this.broughtPrice() } }),
      },
    }),
  );
  private readonly giftStep = checkoutStep({
    value: 'gift_data',
    component: GiftSelectionComponent,
    params: {
      defaultName: 'Are you purchasing a gift to someone?',
      isSentByEmail: true,
      giftDataAdded: (gift_data) => this.choose({ gift_data }),
    },
  });
  readonly sections = computed<readonly CheckoutSection[]>(() => [
    {
      section: 'Order Info',
      steps: [...(this.card()?.isPriceRange() ? [this.priceStep()] : []), this.giftStep, this.payment.step],
    },
    this.orderSummarySection(),
  ]);

  /** Without a recipient the card goes to its buyer. */
  private readonly recipient = computed(() => {
    // The gift data may still be kept after the shopper says it is no gift, so the flag decides
    // and not whether a name is there.
    const { gift_data: gift } = this.choices();
    if (gift?.is_a_gift) return { to: gift.name, email: gift.email?.trim(), note: gift.note };
    const { name, email } = this.visit.customer();
    return { to: name, email };
  });
  /**
   * Until a price is chosen a range counts with its lowest one, so a card from 25 to 200 is
   * estimated at 25. isComplete asks giftPrice instead, so this stand-by never completes the
   * order.
   */
  readonly price = computed(() => {
    const card = this.card();
    return card?.isPriceRange() ? (this.giftPrice() ?? card.min_price ?? undefined) : (card?.price ?? undefined);
  });
  /**
   * Only a range sends its price along; for a fixed card the field stays undefined.
   */
  readonly orderItem = computed<OrderItem | undefined>(() => {
    const card = this.card();
    return (
      card && {
        item_type: 'gift_card',
        item_id: card.id,
        item_quantity: 1,
        item_metadata: this.recipient(),
        item_price: card.isPriceRange() ? this.price() : undefined,
      }
    );
  });
  readonly isComplete = computed(() => !this.card()?.isPriceRange() || this.giftPrice() !== undefined);

  constructor() {
    // A price that the shopper brings along completes that step.
    effect(() => {
      // Only the brought price may start this effect again. Signals read inside open() would
      // otherwise become its dependencies too, and the position would be reset whenever they
      // change.
      if (this.broughtPrice() !== undefined) untracked(() => this.position.open(undefined));
    });
  }

  trackBeginCheckout(): void {
    const card = this.card();
    if (card) this.analytics.beginGiftCardCheckout({ id: card.id, price: card.price ?? undefined });
  }

  private choose(patch: Partial<GiftCardChoices>): void {
    this.kept.change<GiftCardChoices>(this.visit.purchase(), patch);
  }
}
