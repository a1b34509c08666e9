/*
 * Sets up the view of a finished purchase by making the header, details, order, charge, store
 * credit and feedback parts, with two pipes, available to its template. The class fetches nothing
 * and keeps no state: whoever places it passes in one purchase record, and the template works from
 * that.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CountItemsPipe } from '../../kit/display/count-items.pipe';
import { GenericCheckoutItemComponent } from '../../lines';
import { PhoneFormatPipe } from '../../locations';
import { ChargeSummaryComponent } from '../charges/charge-summary.component';
import type { ConfirmationDetails } from './confirmation-details';
import { ConfirmationDetailsComponent } from './confirmation-details.component';
import { ConfirmationFeedbackComponent } from './confirmation-feedback.component';
import { ConfirmationHeaderComponent } from './confirmation-header.component';
import { ConfirmationOrderComponent } from './confirmation-order.component';
import { ConfirmationStoreCreditComponent } from './confirmation-store-credit.component';

/** A finished purchase, whatever was bought. */
@Component({
  selector: 'qz-checkout-confirmation',
  imports: [
    ChargeSummaryComponent,
    ConfirmationDetailsComponent,
    ConfirmationFeedbackComponent,
    ConfirmationHeaderComponent,
    ConfirmationOrderComponent,
    ConfirmationStoreCreditComponent,
    CountItemsPipe,
    GenericCheckoutItemComponent,
    PhoneFormatPipe,
  ],
  templateUrl: './checkout-confirmation.component.html',
  styleUrls: ['./confirmation-part.css', './checkout-confirmation.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutConfirmationComponent {
  /**
   * Reading a required input before it is bound throws, so the parent can place this component
   * only once it has a purchase.
   */
  readonly confirmationDetails = input.required<ConfirmationDetails>();
}
