/*
 * Prepares a purchase's details for a template that can show schedule days and times, phone
 * numbers, order status and tracking. Data comes in through one input, and the class changes none
 * of it; its one action passes the purchase and the dialog opener to openDeliveryTracking.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { ScheduleDayPipe } from '../../kit/display/schedule-day.pipe';
import { ScheduleTimePipe } from '../../kit/display/schedule-time.pipe';
import { fullDay } from '../../lines';
import { PhoneFormatPipe } from '../../locations';
import { openDeliveryTracking } from '../tracking/open-delivery-tracking';
import { OrderStatusComponent } from '../tracking/order-status.component';
import { TrackingDetailsComponent } from '../tracking/tracking-details.component';
import type { ConfirmationDetails } from './confirmation-details';

/** Where a purchase goes, when, how it was paid, and for whom it is. */
@Component({
  selector: 'qz-confirmation-details',
  imports: [OrderStatusComponent, PhoneFormatPipe, ScheduleDayPipe, ScheduleTimePipe, TrackingDetailsComponent],
  templateUrl: './confirmation-details.component.html',
  styles: `
    :host {
      display: block;
    }
    p {
      margin: 0 0 var(--qz-space-2);
      overflow-wrap: anywhere;
    }
    b {
      font-weight: var(--qz-weight-strong);
    }
    button {
      margin: var(--qz-space-4) 0 0;
    }
    section {
      margin-top: var(--qz-space-5);
    }
  `,
  styleUrl: './confirmation-part.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationDetailsComponent {
  readonly confirmationDetails = input.required<ConfirmationDetails>();

  private readonly dialogs = inject(DialogOpener);
  /**
   * Templates reach only members of the class, so the imported function needs a field to be usable
   * there.
   */
  protected readonly fullDay = fullDay;

  protected trackOrder(): void {
    // Reads the input at the click, so the tracking opens for the purchase bound now and not for
    // an earlier one.
    openDeliveryTracking(this.dialogs, this.confirmationDetails());
  }
}
