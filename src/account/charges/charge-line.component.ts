/*
 * Renders the cells of one payment row and keeps up with a cancellation made in it. The row starts
 * from the payment it was given; takeOver swaps in the server's answer and then tells the parent,
 * which can reload its list. The day and the invoices follow the swapped payment, while the link
 * keeps to the id of the input.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import { faArrowUpRightFromSquare } from '@fortawesome/free-solid-svg-icons/faArrowUpRightFromSquare';
import { faNoteSticky } from '@fortawesome/free-solid-svg-icons/faNoteSticky';
import { IconComponent } from '../../core/display/icon.component';
import type { CustomerModel } from '../../core/models/customer';
import type { ChargeRecord } from '../../core/rest/answers';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { billingDay } from '../../lines';
import { PaymentStateBadgeComponent } from '../payment-state/payment-state-badge.component';
import { Charge } from './charge';
import { UnscheduleButtonComponent } from './unschedule-button.component';

/** The cells of one payment in a table. */
@Component({
  selector: 'qz-charge-line',
  imports: [
    IconComponent,
    MoneyPipe,
    PageNavigationDirective,
    PaymentStateBadgeComponent,
    TooltipDirective,
    UnscheduleButtonComponent,
  ],
  templateUrl: './charge-line.component.html',
  styleUrls: ['../lists/list-row.css', './charge-line.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChargeLineComponent {
  readonly charge = input.required<Charge>();
  readonly isChecked = input(false);
  readonly customer = input<CustomerModel>();
  readonly onToggle = output<boolean>();
  readonly scheduledPaymentCanceled = output();

  protected readonly icons = { note: faNoteSticky, link: faArrowUpRightFromSquare };
  /** As the server gave it last. */
  protected readonly shown = linkedSignal(() => this.charge());
  protected readonly itself = computed(() => ({ chargeId: this.charge().id }));
  /**
   * Follows shown, so the day can change on cancellation: with 2027-01-05 scheduled and 2027-01-01
   * as payment date, a canceled payment falls back to the latter.
   */
  protected readonly date = computed(() => billingDay(this.shown().paymentDate));
  protected readonly paid = computed(() => this.shown().invoices ?? []);

  protected takeOver(canceled: ChargeRecord): void {
    // An answer without a state could not tell how the payment stands, so the row stays as it was.
    // The event goes out in either case.
    if (canceled.charge_state) this.shown.set(Charge.fromAPI(canceled));
    this.scheduledPaymentCanceled.emit();
  }
}
