import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ScheduleDayPipe } from '../../kit/display/schedule-day.pipe';
import { ScheduleTimePipe } from '../../kit/display/schedule-time.pipe';
import { fullDay } from '../../lines';
import { PhoneFormatPipe } from '../../locations';
import type { ConfirmationDetails } from './confirmation-details';

/** Where a purchase goes, when, how it was paid, and for whom it is. */
@Component({
  selector: 'qz-confirmation-details',
  imports: [PhoneFormatPipe, ScheduleDayPipe, ScheduleTimePipe],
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
    section {
      margin-top: var(--qz-space-5);
    }
  `,
  styleUrl: './confirmation-part.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationDetailsComponent {
  readonly confirmationDetails = input.required<ConfirmationDetails>();

  protected readonly fullDay = fullDay;
}
