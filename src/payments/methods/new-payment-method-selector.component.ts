import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { AddressRecord } from '../../core/models/address';
import { CustomerModel } from '../../core/models/customer';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import type { PaymentMethod } from '../../shared/payment-method';
import { type CardReceiver, NewCreditCardFormComponent } from '../card/new-credit-card-form.component';
import type { PaymentSender } from '../payment-methods.service';

/** Shows the form for the kind of payment method that may be added here. */
@Component({
  selector: 'qz-new-payment-method-selector',
  imports: [LoadFailureComponent, NewCreditCardFormComponent],
  template: `
    @if (terms.state() === 'failed') {
      <qz-load-failure [reason]="terms.error()" (again)="terms.retry()" />
    } @else if (showCreditCard()) {
      <qz-new-credit-card-form
        [customer]="payer()"
        [merchant]="merchant()"
        [address]="address()"
        (newPaymentMethodAdded)="newPaymentMethodAdded.emit($event)"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPaymentMethodSelectorComponent {
  /** Whose method it will be. */
  readonly customer = input<PaymentSender>();
  /** Who is paid. */
  readonly merchant = input<CardReceiver>({});
  /** The billing address from which a new card starts. */
  readonly address = input<AddressRecord | null>();
  /** All that the customer has stored then; for a guest only his card. */
  readonly newPaymentMethodAdded = output<PaymentMethod[] | null>();

  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);

  /** What a business may add depends on its terms with the store. */
  protected readonly terms = latestLoad<true>();
  protected readonly showCreditCard = computed(
    () => this.terms.value() && (!this.config.portfolioMode || this.config.paymentMethodsConfig.canVaultCreditCards),
  );
  /** The older screens hand over a record of their own for the same person. */
  protected readonly payer = computed(() => {
    const customer = this.customer();
    return customer instanceof CustomerModel ? customer : this.customers.getCustomer();
  });

  constructor() {
    void this.terms.run(async () => {
      await this.config.waitForLinkMetadata();
      return true;
    });
  }
}
