import { ChangeDetectionStrategy, Component, type Type, computed, inject, input, signal } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { LateComponentDirective } from '../../../kit/display/late-component.directive';
import { latestLoad } from '../../../kit/state/latest-load';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { newMethodIn } from '../../../payments';
import { PaymentMethod } from '../../../shared/payment-method';
import { ChoiceComponent } from '../choice/choice.component';
import { offeredPayments } from './payment-choice';

/** How a signed-in customer pays: with one of the means of payment that he has stored, or with a new card. */
@Component({
  selector: 'qz-payment-method',
  imports: [ChoiceComponent, LateComponentDirective, LoadFailureComponent],
  template: `
    @for (method of methods(); track method.identifier) {
      <button
        qz-choice
        [isSelected]="method.isSame(selected())"
        [attr.aria-label]="labelOf(method)"
        (click)="creditCardAdded()?.(method)"
      >
        @if (method.isDigitalWallet) {
          <b>{{ method.formattedNumber() }}</b>
        } @else {
          <b>{{ method.cardType }}</b> {{ method.formattedNumber(false) }}
        }
        @if (method.hasExpirationData) {
          <small qz-choice-end [class.expired]="method.isExpired">
            {{ method.isExpired ? 'Expired' : method.formattedExp }}
          </small>
        }
      </button>
    } @empty {
      <p>You have no saved payment method yet.</p>
    }
    @if (before()) {
      @if (form.value(); as component) {
        <ng-container [qzLateComponent]="component" [inputs]="forForm()" [listeners]="fromForm" />
      } @else if (form.state() === 'failed') {
        <qz-load-failure reason="The payment form could not be loaded." (again)="form.retry()" />
      } @else {
        <p role="status">One moment…</p>
      }
      <button type="button" class="qz-button-outline" (click)="before.set(undefined)">Cancel</button>
    } @else {
      <button type="button" class="qz-button-outline" (click)="addCard()">Add new card</button>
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
    .expired {
      color: var(--qz-bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMethodStepComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly creditCardAdded = input<(method: PaymentMethod) => void>();
  readonly allowWalletPayments = input(false);
  readonly onlyCreditCards = input(false);

  private readonly config = inject(ConfigManagerService);

  protected readonly methods = computed(() => {
    const usable = offeredPayments(this.checkoutStatus().customer, this.config, this.allowWalletPayments());
    return this.onlyCreditCards() ? usable.filter(({ isCreditCard }) => isCreditCard) : usable;
  });
  protected readonly selected = computed(() => {
    const method = this.checkoutStatus().checkoutData.credit_card;
    return method instanceof PaymentMethod ? method : undefined;
  });

  /** What was stored before a new card is added; nothing while none is. */
  protected readonly before = signal<readonly PaymentMethod[] | undefined>(undefined);
  protected readonly form = latestLoad<Type<unknown>>();
  protected readonly forForm = computed(() => {
    const { customer, checkoutData } = this.checkoutStatus();
    const { id, type } = this.config.actualEntity ?? {};
    return { customer, address: checkoutData.billingAddress, merchant: { id, node_type: type } };
  });
  protected readonly fromForm = {
    newPaymentMethodAdded: (methods: readonly PaymentMethod[]) => this.added(methods),
  };

  readonly hasValue = computed(() => this.checkoutStatus().checkoutData.credit_card !== undefined);
  readonly canCheckout = this.hasValue;
  readonly title = computed(() => {
    const method = this.selected();
    if (!method && this.hasValue()) return richText`FREE RSVP - payment is not required`;
    if (!method)
      return this.methods().length ? richText`Choose <b>payment method</b>` : richText`Add <b>payment method</b>`;
    if (method.isPaymentCredit) return richText`Payment: <b>Use my eGift Card ($${method.currentBalance})</b>`;
    if (!method.isCreditCard && !method.isAch) return richText`Payment: <b>${method.formattedNumber()}</b>`;
    const picture = method.imageUrl ? { picture: method.imageUrl, className: 'payment-method-image' } : undefined;
    return richText`Payment: ${picture}<b>${method.cardType} ${method.formattedNumber(false)}</b>`;
  });

  protected labelOf(method: PaymentMethod): string {
    if (method.isDigitalWallet) return `Pay with ${method.formattedNumber()}`;
    return `Pay with ${method.cardType} ending in ${method.last4}`;
  }

  protected addCard(): void {
    this.before.set(this.checkoutStatus().customer.creditCards ?? []);
    void this.form.run(() => import('../../../payments').then((module) => module.NewCreditCardFormComponent));
  }

  private added(methods: readonly PaymentMethod[]): void {
    const method = newMethodIn(methods, this.before() ?? []);
    this.before.set(undefined);
    if (method) this.creditCardAdded()?.(method);
  }
}
