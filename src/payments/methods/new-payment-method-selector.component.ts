import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { AddressRecord } from '../../core/models/address';
import { CustomerModel } from '../../core/models/customer';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import type { PaymentMethod } from '../../shared/payment-method';
import { NewAchFormComponent } from '../bank/new-ach-form.component';
import { type CardReceiver, NewCreditCardFormComponent } from '../card/new-credit-card-form.component';
import type { PaymentSender } from '../payment-methods.service';

type Kind = 'Credit Card' | 'Ach';

/** Shows the form for the kind of payment method that may be added here, or lets the customer choose between both. */
@Component({
  selector: 'qz-new-payment-method-selector',
  imports: [LoadFailureComponent, NewAchFormComponent, NewCreditCardFormComponent],
  template: `
    @if (terms.state() === 'failed') {
      <qz-load-failure reason="The payment form could not be loaded." (again)="terms.retry()" />
    }
    @if (kinds().length > 1) {
      <div class="qz-kinds" role="group" aria-label="Kind of payment method">
        @for (kind of kinds(); track kind) {
          <button type="button" class="qz-button-outline" [attr.aria-pressed]="kind === shown()" (click)="open(kind)">
            {{ kind }}
          </button>
        }
      </div>
    }
    <!-- A form that was opened stays, with what was typed into it. -->
    @if (opened().includes('Credit Card')) {
      <div [hidden]="shown() !== 'Credit Card'">
        <qz-new-credit-card-form
          [customer]="payer()"
          [merchant]="merchant()"
          [address]="address()"
          (newPaymentMethodAdded)="newPaymentMethodAdded.emit($event)"
        />
      </div>
    }
    @if (opened().includes('Ach')) {
      <div [hidden]="shown() !== 'Ach'">
        <qz-new-ach-form (newPaymentMethodAdded)="newPaymentMethodAdded.emit($event)" />
      </div>
    }
  `,
  styles: `
    .qz-kinds {
      display: flex;
      gap: var(--qz-space-2);
      margin-bottom: var(--qz-space-4);
    }
    .qz-kinds [aria-pressed='true'] {
      font-weight: var(--qz-weight-strong);
      text-decoration: underline;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPaymentMethodSelectorComponent {
  /** The customer whose method it will be. */
  readonly customer = input<PaymentSender>();
  /** The store, or other business, that is paid. */
  readonly merchant = input<CardReceiver>({});
  /** The billing address from which a new card starts. */
  readonly address = input<AddressRecord | null>();
  /** All that the customer has stored then; for a guest only his card, and nothing for who changed his mind. */
  readonly newPaymentMethodAdded = output<PaymentMethod[] | null>();

  private readonly config = inject(SellerConfig);
  private readonly customers = inject(CustomerManager);
  private readonly link = inject(EntityMetadataService);

  /** What a business may add depends on its terms with the store. */
  protected readonly terms = latestLoad<true>();
  protected readonly kinds = computed<readonly Kind[]>(() => {
    if (!this.terms.value()) return [];
    if (!this.config.portfolioMode) return ['Credit Card'];
    const { canVaultCreditCards, canVaultAchAtCheckout } = this.config.paymentMethodsConfig;
    return [
      ...(canVaultCreditCards ? ['Credit Card' as const] : []),
      ...(canVaultAchAtCheckout ? ['Ach' as const] : []),
    ];
  });
  private readonly chosen = signal<readonly Kind[]>([]);
  protected readonly shown = computed(() => this.chosen().at(-1) ?? this.kinds()[0]);
  protected readonly opened = computed(() => [...this.kinds().slice(0, 1), ...this.chosen()]);
  /** The older screens hand over a record of their own for the same person. */
  protected readonly payer = computed(() => {
    const customer = this.customer();
    return customer instanceof CustomerModel ? customer : this.customers.getCustomer();
  });

  constructor() {
    void this.terms.run(async () => {
      await this.link.whenKnown();
      return true;
    });
  }

  protected open(kind: Kind): void {
    this.chosen.update((kinds) => [...kinds, kind]);
  }
}
