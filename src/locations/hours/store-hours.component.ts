/*
 * Builds the rows of a week's table, one for each day in the given hours and in their order. Each
 * row carries texts for the eye, with regular hours beside an exception, and full phrases such as
 * "Opens at 9:00AM" for screen readers.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { StringUtil } from '../../kit/utilities/string-util';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { DAYS, type Day, type OpeningTimes, type WeeklyHours, isOpen } from './weekly-hours';

/**
 * Must keep the order of DAYS, as the position of a day's key there picks the name here.
 */
const DAY_NAMES = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
/**
 * Matches whole texts with two-digit hours only, so a message like "Labor Day" passes through
 * unchanged. Seconds are kept: "13:30:15" becomes "1:30:15PM".
 */
const TIME = /^([01]\d|2[0-3]):([0-5]\d)(:[0-5]\d)?$/;

/** "13:30" as "1:30PM"; any other text stays as it is. */
const tConvert = (text: string): string =>
  text.replace(
    TIME,
    (_time, hour: string, minute: string, second = '') =>
      `${Number(hour) % 12 || 12}:${minute}${second}${Number(hour) < 12 ? 'AM' : 'PM'}`,
  );

const EDGES = [
  { edge: 'opening', spoken: 'Opens' },
  { edge: 'closing', spoken: 'Closes' },
] as const;

/** The table of a store's hours through the week. */
@Component({
  selector: 'qz-store-hours',
  imports: [PageNavigationDirective],
  templateUrl: './store-hours.component.html',
  styleUrl: './store-hours.component.css',
  host: { '[class.qz-wide]': 'disregardMediaQuery()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreHoursComponent {
  readonly dataSource = input.required<WeeklyHours>();
  readonly title = input.required<string>();
  /** The part of the fulfilment policy that the title leads to. */
  readonly linkElementId = input<string>();
  /** Keeps the layout of wide screens on narrow ones, for places that are narrow anyway. */
  readonly disregardMediaQuery = input(false, { transform: booleanAttribute });

  protected readonly rows = computed(() =>
    Object.entries(this.dataSource()).map(([day, entry]) => {
      const { message, original_hours: regular } = entry ?? {};
      // A closed day gets no spoken label, as "Opens at Closed" would make no sense. It counts as
      // unavailable only under the exact title "Delivery Hours", so rewording that title changes
      // the cells too.
      const isClosed = !isOpen(entry);
      return {
        day: StringUtil.titlize(day),
        spokenDay: DAY_NAMES[DAYS.indexOf(day as Day)],
        message: message && ` (${tConvert(message)})`,
        isUnavailable: isClosed && this.title() === 'Delivery Hours',
        times: EDGES.map(({ edge, spoken }) => ({
          regular: regular && timeText(regular, edge),
          text: timeText(entry, edge),
          label: isClosed ? null : `${spoken} at ${timeText(entry, edge)}`,
        })),
      };
    }),
  );
}

/**
 * Falls back to "Closed" for a day that isn't open and for an empty time alike. Being a constant
 * below the class is fine, since rows are computed only after the module has loaded.
 */
const timeText = (day: OpeningTimes | null | undefined, edge: keyof OpeningTimes): string =>
  (isOpen(day) && tConvert(day[edge] ?? '')) || 'Closed';
