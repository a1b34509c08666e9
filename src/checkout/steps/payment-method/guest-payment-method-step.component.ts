/*
 * Lets a guest choose between the offered wallets and a new card, whose form appears in the same
 * step. A click passes the method to creditCardAdded, and the choice shows once checkoutStatus
 * contains it. The new card is only a placeholder at that point. What is really charged comes from
 * retrieveCurrentPaymentMethod, which has to be called when the order is placed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, viewChild } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { NewCreditCardFormComponent, cardEntryOf } from '../../../payments';
import { PaymentMethod } from '../../../shared/payment-method';
import { ChoiceComponent } from '../choice/choice.component';
import { CardLogosComponent } from './card-logos.component';
import { chosenPayment, isNewCard, offeredPayments } from './offered-payments';

/** How a guest pays: with a wallet, or with a card that is charged once and stored nowhere. */
@Component({
  selector: 'qz-payment-method',
  imports: [CardLogosComponent, ChoiceComponent, NewCreditCardFormComponent],
  template: `
    <p>All transactions are secure and encrypted.</p>
    @for (method of methods(); track method.identifier) {
      <button
        qz-choice
        [isSelected]="method.isSame(selected())"
        [attr.aria-label]="labelOf(method)"
        (click)="selectPaymentMethod(method)"
      >
        @if (isNewCard(method)) {
          Enter <b>Credit Card</b> details
        } @else {
          Pay with <b>{{ method.formattedNumber() }}</b>
        }
        @if (isNewCard(method)) {
          <qz-card-logos qz-choice-end />
        } @else if (method.imageUrl) {
          <img qz-choice-end height="26" [src]="method.imageUrl" [alt]="method.cardType" />
        }
      </button>
    } @empty {
      <p role="status">
        {{
          takesCards
            ? 'Please sign in to pay with a card.'
            : 'Nothing can be paid here at the moment. Please ask the store.'
        }}
      </p>
    }
    @if (isFormNeeded()) {
      <qz-new-credit-card-form
        inlineForm
        [hidden]="!isCardSelected()"
        [customer]="checkoutStatus().customer"
        [merchant]="checkoutStatus().merchant"
        [address]="checkoutStatus().checkoutData.address"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-2);
    }
    p {
      margin: 0;
    }
    [hidden] {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GuestPaymentMethodStepComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly creditCardAdded = input<(method: PaymentMethod) => void>();

  private readonly config = inject(SellerConfig);
  /**
   * Undefined until isFormNeeded has let the form into the template.
   */
  private readonly form = viewChild(NewCreditCardFormComponent);

  protected readonly isNewCard = isNewCard;
  /**
   * Decides only which message appears when no method is offered: a request to sign in, or one to
   * ask the store.
   */
  protected readonly takesCards = Boolean(cardEntryOf(this.config.currentPaymentGatewayName, this.config.isMobileApp));
  protected readonly methods = computed(() => offeredPayments(this.checkoutStatus().customer, this.config));
  protected readonly selected = computed(() => chosenPayment(this.checkoutStatus()));
  /**
   * Also hides the form while a wallet is chosen. It is hidden, not removed, so that its input
   * survives a change of mind.
   */
  protected readonly isCardSelected = computed(() => {
    const method = this.selected();
    return method !== undefined && isNewCard(method);
  });
  /** The processor wants to know the guest. From then on the form stays: what is typed into its frames would be lost. */
  protected readonly isFormNeeded = linkedSignal<boolean, boolean>({
    // Two things are needed to begin with: the guest's token and a new card among the offered
    // methods.
    source: () =>
      Boolean(this.checkoutStatus().checkoutData.guestCustomerDetails?.guestCustomerToken) &&
      this.methods().some(isNewCard),
    // Once true, the value stays true. If the token disappears again, the source turns false, but
    // before.value is still true and keeps the form. On the first run before is undefined, so the
    // source alone decides.
    computation: (isNeeded, before) => isNeeded || Boolean(before?.value),
  });

  readonly hasValue = computed(() => this.selected() !== undefined);
  /**
   * True as soon as the new card is chosen, even with an empty form. Whether the card is complete
   * shows only in retrieveCurrentPaymentMethod, so its result has to be checked for undefined.
   */
  readonly canCheckout = this.hasValue;
  readonly title = computed(() => richText`Choose <b>payment method</b>`);

  selectPaymentMethod(method: PaymentMethod): void {
    this.creditCardAdded()?.(method);
  }

  /** What the order is to be charged to; nothing while the card is not complete, which its form then shows. */
  async retrieveCurrentPaymentMethod(): Promise<PaymentMethod | undefined> {
    // A wallet is returned as it was chosen. For a card the form is asked, and without a form the
    // result is undefined.
    return this.isCardSelected() ? this.form()?.retrieveCurrentPaymentMethod() : this.selected();
  }

  /**
   * Has to say the same as the button's visible text, which it replaces for screen readers.
   */
  protected labelOf(method: PaymentMethod): string {
    return isNewCard(method) ? 'Enter Credit Card details' : `Pay with ${method.formattedNumber()}`;
  }
}
