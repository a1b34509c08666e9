/*
 * Shows one payment in full, either one handed in as an input or one fetched by the id of its
 * page. Both sources meet in the shown signal, from which the history is derived. When the payment
 * is called off, the returned record replaces the shown one in place, and whatever depends on it
 * follows.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import type { ChargeRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { CountItemsPipe } from '../../kit/display/count-items.pipe';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { PaymentLineItemComponent } from '../orders/payment-line-item.component';
import { PaymentStateBadgeComponent } from '../payment-state/payment-state-badge.component';
import { itemPage } from '../profile/item-page';
import { ItemHistoryComponent } from '../timeline/item-history.component';
import { iconOfState, userOfEntry } from '../timeline/timeline-entry';
import { Charge } from './charge';
import { ChargeSummaryComponent } from './charge-summary.component';
import { OrderHistoryFinancialSummaryComponent } from './order-history-financial-summary.component';
import { UnscheduleButtonComponent } from './unschedule-button.component';

/** One payment: how it stands, what it paid, and what happened to it. */
@Component({
  selector: 'qz-charge-item',
  imports: [
    ChargeSummaryComponent,
    CountItemsPipe,
    IconComponent,
    ItemHistoryComponent,
    LoadFailureComponent,
    OrderHistoryFinancialSummaryComponent,
    PaymentLineItemComponent,
    PaymentStateBadgeComponent,
    SpinnerComponent,
    UnscheduleButtonComponent,
  ],
  templateUrl: './charge-item.component.html',
  styleUrl: './charge-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChargeItemComponent {
  /** The payment of a copy for the printer, which only draws it. Without one, the page's address names it. */
  readonly charge = input<Charge>();

  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);

  protected readonly clock = faClock;
  protected readonly load = itemPage<ChargeRecord>({
    // No request is wanted for a payment that was handed in, nor before the merchant's id is
    // known, as the fetch needs it. The test is against undefined, so an id of 0 would pass.
    isWanted: () => !this.charge() && this.customers.getCustomer().merchant?.id !== undefined,
    fetch: async (id) => this.vornNet.charges.fetchSentCharge(this.customers.getCustomer().merchant?.id, id),
  });
  /**
   * The input wins over the loaded record. The signal is linked and not merely computed so that
   * takeOver can write to it; a change of either source replaces what was written.
   */
  protected readonly shown = linkedSignal(() => {
    const record = this.load.value();
    return this.charge() ?? (record && Charge.fromAPI(record));
  });

  /**
   * Builds the timeline with the latest entry on top, given a history in order of time: pending
   * then succeeded becomes succeeded, created. The reversal works on the new array from map, so
   * the payment's own history keeps its order.
   */
  protected readonly history = computed(() =>
    (this.shown()?.stateHistory ?? [])
      .map(({ to_state, time, message, modifier, event_data }) => {
        // The first state reads as created to the customer, and its icon is chosen by that word as
        // well. An entry without a message shows this state as its text.
        const state = to_state?.replace('pending', 'created');
        const user = userOfEntry(modifier?.name, event_data?.charge_source);
        return { icon: iconOfState(state), date: time, msg: message || state, user };
      })
      .reverse(),
  );

  /**
   * The record in the answer is converted and shown without fetching the payment again.
   */
  protected takeOver(canceled: ChargeRecord): void {
    this.shown.set(Charge.fromAPI(canceled));
  }
}
