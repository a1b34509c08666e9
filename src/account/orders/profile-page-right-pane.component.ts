/*
 * Prepares what the template tells about an order and its payment. Values about the handover and
 * the card are computed from the item and follow it when it changes, while the payment terms come
 * from the supply link's metadata. In portfolio mode, a failure to load that metadata is reported
 * in a toast.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { ToastService } from '../../core/toasts/toast.service';
import { QzTitlecasePipe } from '../../kit/display/qz-titlecase.pipe';
import { ScheduleDayPipe } from '../../kit/display/schedule-day.pipe';
import { ScheduleTimePipe } from '../../kit/display/schedule-time.pipe';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import type { ConfirmationDetails } from '../confirmation/confirmation-details';
import { EmailComponent } from './email.component';
import { PhoneComponent } from './phone.component';

/** What stands beside an order or an invoice: how it is handed over and paid, and whom to ask. */
@Component({
  selector: 'qz-profile-page-right-pane',
  imports: [EmailComponent, PhoneComponent, QzTitlecasePipe, ScheduleDayPipe, ScheduleTimePipe],
  templateUrl: './profile-page-right-pane.component.html',
  styleUrl: './profile-page-right-pane.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageRightPaneComponent {
  /** The order. An invoice has none, and shows only how it is paid. */
  readonly item = input<ConfirmationDetails>();

  private readonly link = inject(EntityMetadataService);
  private readonly toasts = inject(ToastService);
  protected readonly portfolioMode = inject(ConfigManagerService).portfolioMode;

  protected readonly paymentTerms = computed(() => this.link.linkMetaData.payment_terms);
  protected readonly isShipped = computed(() => this.item()?.offerType === 'shipping');
  /**
   * Any offer type but pick_up gets the delivery title, and so does a missing item.
   */
  protected readonly windowTitle = computed(() =>
    this.item()?.offerType === 'pick_up' ? 'Scheduled Pick Up' : 'Scheduled Delivery',
  );
  protected readonly trackingNumbers = computed(
    () => this.item()?.shippingInformation?.tracking_numbers?.join(', ') ?? '',
  );
  /**
   * Both parts are needed: a card type without its last four digits doesn't count as known.
   */
  protected readonly isCardKnown = computed(() => {
    const method = this.item()?.paymentMethod;
    return Boolean(method?.card_type && method.last_4);
  });

  constructor() {
    effect(() => {
      // Outside portfolio mode this returns before hasFailed is read, so the effect doesn't follow
      // it.
      if (!this.portfolioMode || !this.link.hasFailed()) return;
      // Keeps signals that the toast service may read out of the effect's dependencies, as a
      // change in them would show the message again.
      untracked(() => this.toasts.error('Error loading merchant metadata, please try refreshing the page.'));
    });
  }
}
