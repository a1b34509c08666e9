import { Injectable, computed, inject, signal } from '@angular/core';
import { OrderState } from '../../core/cart/order/order-state';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { ScheduleWindow } from '../../core/rest/answers';
import { jsonText } from '../../shared/plain-data';
import { shortDay, windowText } from './window-text';

/** What the row of the schedule says, in two lines. */
interface ScheduleTime {
  readonly date: string;
  readonly time: string;
}

const NOW: ScheduleTime = { date: 'Now', time: '' };

const moment = (time: unknown): number => new Date(time as string).getTime();

/** When the order is to come, or to be picked up. A window is kept and sent back as the store gave it. */
@Injectable()
export class OrderTimes {
  private readonly config = inject(SellerConfig);
  private readonly orderState = inject(OrderState);
  private readonly fields = this.orderState.fields;

  /** What the store offers for this order. */
  readonly offered = signal<readonly ScheduleWindow[]>([]);
  /** The customer was asked for a time and chose none. */
  readonly wasAsked = signal(false);
  /** The time that he has read or chosen, once it can't be had any more. */
  readonly gone = signal<ScheduleTime | undefined>(undefined);
  /** What he has chosen himself. */
  readonly chosen = signal<ScheduleWindow | undefined>(undefined);

  /** The way of getting the order whose times are on offer. */
  private settledFor?: string;

  readonly isNowAvailable = computed(() => this.offered()[0] === 'Now');
  /** A pick-up without an appointment is one as soon as possible. */
  readonly isMissing = computed(
    () => this.gone() !== undefined || (this.orderState.isDelivery() && !this.fields.deliveryWindow.start),
  );
  readonly requiredToSchedule = computed(() => this.isMissing() && this.wasAsked());

  /** Nothing while no time is in force. */
  readonly scheduleTime = computed<ScheduleTime | undefined>(() => {
    const { start, end } = this.window();
    if (!start) return this.orderState.isPickup() && this.isNowAvailable() ? NOW : undefined;
    if (this.orderState.isForNow()) return NOW;
    const { merchantTimezone: zone } = this.config;
    return { date: shortDay(start, zone), time: windowText(start, end, zone) };
  });

  /**
   * Takes over what the store offers now. What was chosen stays as long as it can be had. Another time takes its place
   * unasked only where that reads the same, as "Now" does for every pick-up soon.
   */
  settle(offered: readonly ScheduleWindow[]): void {
    const { start } = this.window();
    const { offer_type } = this.fields;
    // Right after a change of the way, "Now" is said of the way before.
    const read = start || this.settledFor === offer_type ? this.scheduleTime() : undefined;
    this.settledFor = offer_type;
    this.offered.set(offered);
    if (this.orderState.isShipping() || this.isOffered(start)) return;
    if (this.isMissing() && this.wasAsked()) return;
    this.take(this.orderState.isPickup() || this.isNowAvailable() ? offered[0] : undefined);
    if (!read || jsonText(read) === jsonText(this.scheduleTime())) return;
    this.take(undefined);
    this.gone.set(read);
    this.wasAsked.set(true);
  }

  choose(window: ScheduleWindow): void {
    this.chosen.set(window);
    this.take(window);
    this.begin();
  }

  /** Nothing has been asked yet: another way of getting the order has times of its own. */
  begin(): void {
    this.wasAsked.set(false);
    this.gone.set(undefined);
  }

  private window() {
    return this.orderState.isPickup() ? this.fields.pickupWindow : this.fields.deliveryWindow;
  }

  private take(window: ScheduleWindow | undefined): void {
    const { start, end } = typeof window === 'object' ? window : {};
    if (this.orderState.isDelivery()) this.fields.deliveryWindow = { start: window === 'Now' ? window : start, end };
    else Object.assign(this.fields, { pickupDay: start, pickupWindow: { start, end } });
  }

  private isOffered(start: unknown): boolean {
    if (!start || start === 'Now') return start === 'Now' && this.isNowAvailable();
    const starts = this.offered().flatMap((window) => (typeof window === 'object' ? moment(window.start) : []));
    // Days further ahead than the list goes are chosen by hand.
    return starts.includes(moment(start)) || moment(start) > Math.max(Date.now(), ...starts);
  }
}
