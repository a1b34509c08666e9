/*
 * Works out what the cells of one invoice show: its kind, its date, payments already scheduled and
 * a hint when a payment method stands in the way. The values are computed from the invoice, the
 * customer and the configuration, so a row follows its inputs without a call. The row keeps no
 * selection of its own: isChecked comes from the parent, and onToggle is the way back to it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { faBuildingColumns } from '@fortawesome/free-solid-svg-icons/faBuildingColumns';
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock';
import { faPiggyBank } from '@fortawesome/free-solid-svg-icons/faPiggyBank';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { CustomerModel } from '../../core/models/customer';
import { formatMoney } from '../../kit/display/money.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { type Invoice, InvoiceAmountInputComponent, billingDay } from '../../lines';
import { PaymentMethodsService } from '../../payments';
import { PaymentStateBadgeComponent } from '../payment-state/payment-state-badge.component';
import { canPayNow } from './can-pay-now';
import { InvoiceDueComponent } from './invoice-due.component';
import { InvoiceIconComponent } from './invoice-icon.component';

/** The cells of one invoice in a table. */
@Component({
  selector: 'qz-invoice-line',
  imports: [
    IconComponent,
    InvoiceAmountInputComponent,
    InvoiceDueComponent,
    InvoiceIconComponent,
    PageNavigationDirective,
    PaymentStateBadgeComponent,
    TooltipDirective,
  ],
  templateUrl: './invoice-line.component.html',
  styleUrls: ['../lists/list-row.css', './invoice-line.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceLineComponent {
  readonly invoice = input.required<Invoice>();
  readonly isChecked = input(false);
  readonly customer = input<CustomerModel>();
  readonly onToggle = output<boolean>();

  private readonly config = inject(ConfigManagerService);
  private readonly paymentMethods = inject(PaymentMethodsService);

  protected readonly creditIcon = faPiggyBank;
  protected readonly clockIcon = faClock;
  protected readonly bankIcon = faBuildingColumns;

  protected readonly itself = computed(() => ({ invoiceId: this.invoice().id }));
  /**
   * A name of its own goes first, and an empty one counts as none. Otherwise the sign decides: -5
   * is a 'Credit', while 0 is still an 'Invoice'.
   */
  protected readonly type = computed(() => {
    const { friendlyInvoiceName, totalAmount } = this.invoice();
    return friendlyInvoiceName || (totalAmount >= 0 ? 'Invoice' : 'Credit');
  });
  protected readonly date = computed(() => billingDay(this.invoice().billingFromDateOrCreatedAt));
  protected readonly payments = computed(() => {
    const { invoice_state: state, payments_scheduled_for_with_amount: payments } = this.invoice();
    // Empty in any other state, and also when there is no first payment or it has no amount. The
    // loose comparison covers null and undefined but lets an amount of 0 through.
    if (state !== 'scheduled' || payments?.[0]?.amount == null) return '';
    // Each payment ends with its own line break, so they are joined with nothing between: two
    // payments give two lines.
    return payments.map(({ amount, date }) => `Scheduled ${formatMoney(amount)} for ${billingDay(date)} \n`).join('');
  });

  /** What keeps the customer from paying it: no means of payment, or none that he has verified. */
  protected readonly hint = computed(() => {
    if (!canPayNow(this.invoice(), this.config) || this.customer()?.isDistributorUser) return undefined;
    // Only a list known to be empty asks for a new method. Before the customer is there the length
    // is undefined, which is not 0, so this hint does not flash up while loading.
    if (this.customer()?.creditCards?.length === 0) return { text: 'Add Payment Method' };
    if (!this.paymentMethods.hasUnverifiedPaymentMethods) return undefined;
    // The first usable method is the one to verify. With an empty list the token is undefined and
    // the hint stands all the same.
    const paymentMethodToken = this.paymentMethods.allUseablePaymentMethods[0]?.token;
    return { text: 'Verify a payment method', params: { step: 'verify', paymentMethodToken } };
  });
  protected readonly methodsPage = computed(() => (this.config.portfolioMode ? 'BANKING' : 'PAYMENT_METHOD'));
}
