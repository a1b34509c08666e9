/*
 * Shows the running or next opening hours of a store as a day and a span, such as "Today 9:00 AM -
 * 6:00 PM". TimeService finds the day and its times by the store's time zone; the component only
 * words them. When no such times are found, the template draws nothing.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faClock } from '@fortawesome/free-regular-svg-icons/faClock';
import { IconComponent } from '../../core/display/icon.component';
import { StringUtil } from '../../kit/utilities/string-util';
import type { StoreRecord } from '../store/store-record';
import { TimeService } from './time.service';

/** One line that tells until when a store is open, or when it opens next. */
@Component({
  selector: 'qz-closest-opening-hours',
  imports: [IconComponent],
  template: `
    @if (next(); as next) {
      <div
        role="group"
        tabindex="0"
        data-hook="next-open-hours"
        [attr.aria-label]="'Open ' + next.day + ' ' + next.hours"
      >
        <qz-icon [icon]="clockIcon" />&ngsp;<b>{{ next.day }}</b> {{ next.hours }}
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      font-variant-numeric: tabular-nums;
    }
    b {
      font-weight: var(--qz-weight-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClosestOpeningHoursComponent {
  readonly business = input.required<Pick<StoreRecord, 'business_hours' | 'timezone'>>();

  protected readonly clockIcon = faClock;
  private readonly time = inject(TimeService);

  /**
   * Today is asked before tomorrow, and any other day goes by its own name, so "sat" becomes
   * "Sat".
   */
  protected readonly next = computed(() => {
    const { isOpeningToday, isOpeningTomorrow, openTime, openDay } = this.time.getOpenTime(
      this.business().business_hours ?? {},
      this.business().timezone,
    );
    const { opening, closing } = openTime ?? {};
    // One missing or empty time is enough to hide the line, as half a span would say nothing.
    if (!opening || !closing) return undefined;
    return {
      day: isOpeningToday ? 'Today' : isOpeningTomorrow ? 'Tomorrow' : StringUtil.titlize(openDay),
      hours: [opening, closing].map((time) => this.time.getAmPmTime(this.time.getDateObject(time))).join(' - '),
    };
  });
}
