/*
 * Offers up to two cards, pick-up and delivery, and reports the chosen one through a callback. The
 * component holds no selection of its own: the chosen card, the title and the next button all
 * derive from the offer type in checkoutStatus. A click thus shows only after the parent has put
 * the new type there. Delivery and shipping share one card, but are told apart again in the title.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faStore } from '@fortawesome/free-solid-svg-icons/faStore';
import { faTruck } from '@fortawesome/free-solid-svg-icons/faTruck';
import { IconComponent } from '../../../core/display/icon.component';
import type { CheckoutStepComponent, NextButtonState } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus, CheckoutOfferType } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { localStore } from '../../../shared/storage';
import { ChoiceComponent } from '../choice/choice.component';
import { LAST_OFFER_TYPE } from './last-offer-type';

const QUESTION = 'How would you like to get your order?';

/** Asks how the shopper gets his order. Whether it is delivered or shipped is up to the address. */
@Component({
  selector: 'qz-offer-type-selector',
  imports: [ChoiceComponent, IconComponent],
  templateUrl: './offer-type-selector.component.html',
  styleUrl: './offer-type-selector.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfferTypeSelectorComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly availableOfferTypes = input<readonly CheckoutOfferType[]>([]);
  readonly offerTypeSelected = input<(type: 'pick_up' | 'delivery') => void>();
  /** Whether several stores could hand the order over, so that none is named. */
  readonly hasManyFulfillers = input(false);

  protected readonly question = QUESTION;
  /**
   * An empty display_name is kept, since ?? falls back to name only for null or undefined.
   */
  private readonly store = computed(() => {
    const { display_name, name, address } = this.checkoutStatus().merchant;
    return { name: display_name ?? name, address: address?.full_address };
  });
  protected readonly selected = computed(() => this.checkoutStatus().checkoutData.offer_type);

  /**
   * The values in covers map the checkout's offer types to the cards. Where only 'shipping' is
   * available, the delivery card still appears; 'delivery' and 'shipping' together show it once,
   * and an empty list shows no card.
   */
  protected readonly cards = computed(() => {
    const from = this.hasManyFulfillers() ? '' : ` from ${this.store().name}`;
    const address = this.hasManyFulfillers() ? undefined : this.store().address;
    const types = this.availableOfferTypes();
    return [
      { type: 'pick_up' as const, covers: ['pick_up'], title: `I'll pick it up${from}`, text: address, icon: faStore },
      {
        type: 'delivery' as const,
        covers: ['delivery', 'shipping'],
        title: `Deliver it${from}`,
        text: undefined,
        icon: faTruck,
      },
    ].filter(({ covers }) => types.some((type) => covers.includes(type)));
  });

  readonly hasValue = computed(() => this.selected() !== undefined);
  readonly canCheckout = this.hasValue;
  /**
   * Hidden until something is chosen, so the question can't be skipped with the button.
   */
  readonly nextButtonState = computed<NextButtonState>(() => (this.hasValue() ? 'enabled' : 'hidden'));

  readonly title = computed(() => {
    const { merchant } = this.checkoutStatus();
    const address = this.store().address;
    switch (this.selected()) {
      case 'pick_up':
        return this.hasManyFulfillers() || !address
          ? richText`You're <b>picking up</b> your order`
          : richText`You're <b>picking up</b> your order from <b>${address}</b>`;
      // The delivery card passes on 'delivery' even where the merchant ships, so the wording has
      // to look at merchant.shipping as well.
      case 'delivery':
        return richText`We'll <b>${merchant.shipping ? 'send' : 'deliver'} it</b>`;
      case 'shipping':
        return richText`We'll <b>send it</b>`;
      default:
        return richText`${QUESTION}`;
    }
  });

  protected choose(type: 'pick_up' | 'delivery'): void {
    // Stored on every choice, even where no callback is set.
    localStore.set(LAST_OFFER_TYPE, type);
    this.offerTypeSelected()?.(type);
  }
}
