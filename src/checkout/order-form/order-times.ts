import { Injectable, computed, inject, signal } from '@angular/core';
import { OrderState } from '../../core/cart/order/order-state';
import type { ScheduleWindow } from '../../core/rest/answers';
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
  private readonly orderState = inject(OrderState);
  private readonly fields = this.orderState.fields;

  /** What the store offers for this order. */
  readonly offered = signal<readonly ScheduleWindow[]>([]);
  /** The customer was asked for a time and chose none. */
  readonly wasAsked = signal(false);

  readonly isNowAvailable = computed(() => this.offered()[0] === 'Now');
  /** A pick-up without an appointment is one as soon as possible. */
  readonly isMissing = computed(() => this.orderState.isDelivery() && !this.fields.deliveryWindow.start);
  readonly requiredToSchedule = computed(() => this.isMissing() && this.wasAsked());

  /** Nothing while no time is in force. */
  readonly scheduleTime = computed<ScheduleTime | undefined>(() => {
    const isPickup = this.orderState.isPickup();
    const { start, end } = isPickup ? this.fields.pickupWindow : this.fields.deliveryWindow;
    if (!start) return isPickup && this.isNowAvailable() ? NOW : undefined;
    return this.orderState.isForNow() ? NOW : { date: shortDay(start), time: windowText(start, end) };
  });

  /** Takes over what the store offers now: what was chosen stays as long as it can be had. */
  settle(offered: readonly ScheduleWindow[]): void {
    this.offered.set(offered);
    if (this.orderState.isPickup() && !this.isOffered(this.fields.pickupWindow.start)) this.choose(offered[0]);
    if (!this.orderState.isDelivery()) return;
    const { start } = this.fields.deliveryWindow;
    if (start && !this.isOffered(start)) {
      this.choose(undefined);
      this.wasAsked.set(true);
    } else if (!start && this.isNowAvailable() && !this.wasAsked()) this.choose('Now');
  }

  choose(window: ScheduleWindow | undefined): void {
    const { start, end } = typeof window === 'object' ? window : {};
    if (this.orderState.isDelivery()) this.fields.deliveryWindow = { start: window === 'Now' ? window : start, end };
    else Object.assign(this.fields, { pickupDay: start, pickupWindow: { start, end } });
    if (window) this.wasAsked.set(false);
  }

  private isOffered(start: unknown): boolean {
    if (!start || start === 'Now') return start === 'Now' && this.isNowAvailable();
    const starts = this.offered().flatMap((window) => (typeof window === 'object' ? moment(window.start) : []));
    // Days further ahead than the list goes are chosen by hand.
    return starts.includes(moment(start)) || moment(start) > Math.max(Date.now(), ...starts);
  }
}
