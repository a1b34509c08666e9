/*
 * Lets the customer pick a time in one of two views: the store's windows grouped by day, or a
 * picker for days further ahead. Both close the same dialog with a window, so the opener needn't
 * know which view was used. A signal switches between them, and the link to the picker appears
 * only where later days are given.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, type Signal, computed, inject, signal } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import type { ScheduleWindow } from '../../../core/rest/answers';
import { ModalPageComponent } from '../../../kit/dialogs/modal-page.component';
import { ScheduleDayPipe } from '../../../kit/display/schedule-day.pipe';
import type { OpenDays } from '../../steps/delivery-times/bookable-days';
import { daysOf } from '../../steps/delivery-times/days-of';
import { TimeSchedulerComponent } from '../../steps/delivery-times/time-scheduler.component';
import { windowText } from '../window-text';

/**
 * The windows come as a signal and not as a list, so an open page follows what the store offers
 * meanwhile.
 */
export interface SchedulerPageData {
  readonly windows: Signal<readonly ScheduleWindow[]>;
  /** Nothing where the store takes no orders for a day far ahead. */
  readonly laterDays: OpenDays | undefined;
}

/**
 * In milliseconds, as Date counts: 60 × 60 × 1000.
 */
const HOUR = 3_600_000;

/** The times of an order, by day. It closes with the chosen one as the store gave it. */
@Component({
  selector: 'qz-scheduler-page',
  imports: [ModalPageComponent, ScheduleDayPipe, TimeSchedulerComponent],
  providers: [ScheduleDayPipe],
  template: `<qz-modal-page heading="Select date and time:" closeLabel="close-schedule-selection">
    @if (showAdvancedDatePicker()) {
      <qz-time-scheduler [onTimeSelected]="onTimeSelected" [openDays]="data.laterDays" />
      <button type="button" class="qz-link-button" (click)="showAdvancedDatePicker.set(false)">
        Or go back to dates list
      </button>
    } @else {
      @for (day of scheduleMoments(); track day.name) {
        <section [attr.aria-label]="day.name">
          <h3>{{ day.name }}</h3>
          @for (window of day.windows; track $index) {
            <button type="button" class="qz-row" (click)="dialog.close(window)">
              <span>{{ window | scheduleDay: true }}</span> <b>{{ textOf(window) }}</b>
            </button>
          }
        </section>
      } @empty {
        <p>No times are open right now.</p>
      }
      @if (data.laterDays) {
        <button type="button" class="qz-link-button" (click)="showAdvancedDatePicker.set(true)">
          Or choose a future date
        </button>
      }
    }
  </qz-modal-page>`,
  styleUrls: ['../../../kit/forms/link-button.css', './pages.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SchedulerPageComponent {
  protected readonly data = inject<SchedulerPageData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<ScheduleWindow>>(DialogRef);
  /**
   * The pipe is used from code as well as in the template, which is why it also stands among the
   * providers; without that it couldn't be injected.
   */
  private readonly dayOf = inject(ScheduleDayPipe);
  private readonly config = inject(SellerConfig);

  protected readonly showAdvancedDatePicker = signal(false);
  /**
   * Grouped by the text the pipe gives for the day, and worked out again when the windows change.
   */
  protected readonly scheduleMoments = computed(() =>
    daysOf(this.data.windows(), (window) => this.dayOf.transform(window)),
  );

  /**
   * An arrow function, as it is handed to the picker as an input and must keep its this. The
   * picker gives a single moment, so the window is made here, one hour long and in UTC: a time of
   * 18:00Z ends at 19:00Z. An invalid date would make toISOString throw.
   */
  protected readonly onTimeSelected = (time: Date): void =>
    this.dialog.close({ start: time.toISOString(), end: new Date(time.getTime() + HOUR).toISOString() });

  /**
   * 'Now' is a bare string without start or end, so it has to be told apart before the two are
   * read. Other windows are written in the store's time zone, not the customer's.
   */
  protected textOf(window: ScheduleWindow): string {
    return window === 'Now' ? window : windowText(window.start, window.end, this.config.merchantTimezone);
  }
}
