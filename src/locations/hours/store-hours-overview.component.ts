/*
 * Prepares a store's opening hours, and its delivery hours if it delivers, as lines for today and
 * tables for the week. Both views take the written hours from one StoreHours object, which follows
 * the merchant input. The clock of the store decides which day is today, and a signal that the
 * page can switch decides whether the tables are open.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, linkedSignal } from '@angular/core';
import { faClock } from '@fortawesome/free-regular-svg-icons/faClock';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { IconComponent } from '../../core/display/icon.component';
import { StringUtil } from '../../kit/utilities/string-util';
import type { StoreRecord } from '../store/store-record';
import { convertDate, convertTodayDate } from './clock-text';
import { storeClock } from './store-clock';
import { StoreHours } from './store-hours';
import { DAYS, type Day, isOpen } from './weekly-hours';

/**
 * The type picks the hours in StoreHours and also the words for a closed day: "delivery" gives "No
 * delivery" in the tables, "pick_up" gives "Closed".
 */
const PICK_UP = { type: 'pick_up', title: 'Store Hours' } as const;
const DELIVERY = { type: 'delivery', title: 'Delivery Hours' } as const;

/** The hours of a store and of its deliveries: today's in one line, which opens the tables of the week. */
@Component({
  selector: 'qz-store-hours-overview',
  imports: [IconComponent],
  templateUrl: './store-hours-overview.component.html',
  styleUrl: './store-hours-overview.component.css',
  host: { role: 'group', 'aria-label': 'Store Hours', '[class.qz-two-columns]': 'orderTypes().length > 1' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreHoursOverviewComponent {
  readonly merchant = input.required<StoreRecord>();
  /** Begins with the tables. */
  readonly startOpen = input(false, { transform: booleanAttribute });
  /** The line of today opens the tables. */
  readonly allowClick = input(false, { transform: booleanAttribute });
  /** There is room for one line only, at first. */
  readonly isMobile = input(false, { transform: booleanAttribute });

  protected readonly icons = { clock: faClock, more: faChevronDown };
  /**
   * Can be set by a click, yet falls back to the input whenever that changes.
   */
  protected readonly moreStoreTimes = linkedSignal(() => this.startOpen());
  protected readonly storeHours = computed(() => new StoreHours(this.merchant()));
  protected readonly orderTypes = computed(() => (this.merchant().delivery ? [PICK_UP, DELIVERY] : [PICK_UP]));
  protected readonly showSummaryView = computed(() => this.isMobile() && !this.moreStoreTimes());

  /**
   * The spread adds "today", and "regular" only on days that have an exception.
   */
  protected readonly summary = computed(() =>
    this.orderTypes().map(({ type, title }) => ({
      title: `Today's ${title}:`,
      ...convertTodayDate(this.storeHours().storeHoursFor(type) ?? {}, false, this.merchant().timezone),
    })),
  );

  protected readonly tables = computed(() => {
    // Taken from the store's zone, so the marked row can differ from the weekday on the device.
    const today = DAYS[storeClock(this.merchant().timezone).getDay()];
    return this.orderTypes().map(({ type, title }) => ({
      title,
      rows: Object.entries(this.storeHours().storeHoursFor(type) ?? {}).map(([key, day]) => {
        const regular = day?.original_hours;
        // A closed day loses both times here. The opening then turns into the word for closed and
        // the closing into an empty string, so the word appears once per row.
        const times = isOpen(day) ? day : undefined;
        return {
          day: StringUtil.titlize(key as Day),
          isToday: key === today,
          message: day?.message,
          opening: convertDate(times?.opening, true, type),
          closing: convertDate(times?.closing),
          regularOpening: regular && convertDate(regular.opening, true, type),
          regularClosing: regular && convertDate(regular.closing),
        };
      }),
    }));
  });
}
