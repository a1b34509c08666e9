/*
 * Watches the order for a concern that keeps it from going on, and opens a popup with the ways out
 * of it. The concern is turned into a warning whose options carry their own actions, and the one
 * chosen runs once the popup has closed. Missing times get a warning of their own, built from the
 * store's hours and the offered windows; the other concerns share one about fees, coupons and
 * reasons. What is chosen changes the form, the order or the times, which are shared with the rest
 * of the checkout.
 */
import { Injectable, effect, inject } from '@angular/core';
import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle';
import { faClock } from '@fortawesome/free-regular-svg-icons/faClock';
import { faCartPlus } from '@fortawesome/free-solid-svg-icons/faCartPlus';
import { faDollarSign } from '@fortawesome/free-solid-svg-icons/faDollarSign';
import { faStore } from '@fortawesome/free-solid-svg-icons/faStore';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { ScheduleWindow } from '../../core/rest/answers';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { formatMoney } from '../../kit/display/money.pipe';
import { type HoursOfDay, StoreHours, type StoreWithHours } from '../../locations';
import { OrderPlacing } from '../framework/order-placing';
import { type Concern, FormOrder } from './form-order';
import { OrderForm } from './order-form';
import { OrderPages } from './order-pages';
import { OrderTimes } from './order-times';
import type { PaymentWarning, PopupData, PopupOption } from './pages/payment-popup.component';
import { monthDay, windowText } from './window-text';

/** A warning right after a tap would be closed with the next one. */
const APPEARS_AFTER_MS = 1000;

/** Those of today, which come first. */
function hoursText(whose: string, week: Readonly<Record<string, HoursOfDay>>): string {
  // The keys of the week are not read, so the order of its entries matters: the first one must be
  // today's. An empty week gives undefined and reads as closed.
  const [today] = Object.values(week);
  if (!today || today.closed) return `Our ${whose} is Closed`;
  const [opening, closing] = [today.opening, today.closing].map((time) =>
    time.toLocaleTimeString('en-US', { hour: 'numeric', minute: '2-digit' }),
  );
  return `Our ${whose} Hours are: ${opening} - ${closing}`;
}

/** Tells the customer what keeps his order from going on as it is, and does what he chooses. */
@Injectable()
export class OrderWarnings {
  private readonly actions = inject(ElementActionsService);
  private readonly dialogs = inject(DialogOpener);
  private readonly form = inject(OrderForm);
  private readonly order = inject(FormOrder);
  private readonly pages = inject(OrderPages);
  private readonly placing = inject(OrderPlacing);
  private readonly times = inject(OrderTimes);

  constructor() {
    // Runs again when the concern changes, and the cleanup then drops the timer of the concern
    // before.
    effect((onCleanup) => {
      const concern = this.order.concern();
      if (!concern) return;
      // An interval and not a single timeout: a tick that finds a dialog open or the placing busy
      // leaves the timer running, so the warning gets another chance a second later.
      const timer = setInterval(() => {
        // The form may lag behind a tap by a moment.
        if (this.order.concern() !== concern) return;
        // Nobody is disturbed who is busy with something else.
        if (this.dialogs.isAnyOpen || this.placing.isBusy()) return;
        // Stopped before the popup opens; otherwise the next ticks would go on trying to open the
        // same warning.
        clearInterval(timer);
        void this.openPaymentWarning(this.warningOf(concern));
      }, APPEARS_AFTER_MS);
      onCleanup(() => clearInterval(timer));
    });
  }

  async openPaymentWarning(warning: PaymentWarning): Promise<void> {
    // Remembered at the start, so that isDue can compare it with the way in force later. The popup
    // gets the same function and closes itself once it turns false.
    const offerType = this.form.offerType();
    // While the warning is loading, the customer may choose another way of getting his order.
    const isDue = () => this.form.offerType() === offerType;
    const option = await this.pages.open<PopupOption>(
      warning.type,
      () => import('./pages/payment-popup.component').then((module) => module.PaymentPopupComponent),
      { ...warning, isDue } satisfies PopupData,
    );
    // After a change of the way neither the action nor onClose may run, as both belong to the
    // order as it was. A schedule warning closed by a switch to pick-up thus doesn't count as
    // having asked for a time.
    if (!isDue()) return;
    if (option) option.action();
    else warning.onClose?.();
  }

  private warningOf(concern: Concern): PaymentWarning {
    if (concern.kind === 'time') return this.scheduleWarning();
    // Stays 0 for a concern that isn't a fee, which also leaves out the option to pay. A fee of 5
    // without a reason reads "There is a delivery fee of $5.00." and adds "Pay $5.00 delivery
    // fee".
    const amount = concern.kind === 'fee' ? concern.amount : 0;
    return {
      title: 'Oh Snap!',
      subtitle: 'You can either',
      warningMsg: [concern.reason || `There is a delivery fee of ${formatMoney(amount)}.`],
      type: 'Payment_Minimum_Delivery_Warning',
      options: [
        {
          text: ['Add more products'],
          icon: faCartPlus,
          action: () => this.actions.performAction('goToState', { state: 'checkout' }),
        },
        ...(amount > 0
          ? [
              {
                text: [`Pay ${formatMoney(amount)} delivery fee`],
                icon: faDollarSign,
                // Accepts the fee on the order itself; nothing is charged at this point.
                action: () => this.order.acceptsDeliveryFee.set(true),
              },
            ]
          : []),
        ...(concern.kind === 'coupon'
          ? [{ text: ['Remove the coupon'], icon: faCircle, action: () => this.form.removeCoupon() }]
          : this.toPickUp()),
      ],
    };
  }

  private scheduleWarning(): PaymentWarning {
    const store = this.form.merchant();
    const zone = store.timezone ?? undefined;
    // Gives the two lines of hours, and also decides whether pick-up is among the options: here
    // that takes a store which is open now.
    const hours = new StoreHours(store as StoreWithHours);
    // The first window with a start and an end. Where the list is empty or holds just 'Now', there
    // is none, and the option with a fixed time is left out.
    const next = this.times.offered().find((window): window is Exclude<ScheduleWindow, 'Now'> => window !== 'Now');
    return {
      title: 'Schedule Delivery',
      subtitle: 'What would you like to do?',
      warningMsg: [hoursText('Store', hours.work_hours), hoursText('Delivery', hours.delivery_hours)],
      type: 'Payment_Deliver_Change_Warning',
      // Closing without a choice counts as having been asked. With the time still missing,
      // requiredToSchedule then turns true, and settle no longer picks a time by itself.
      onClose: () => this.times.wasAsked.set(true),
      options: [
        ...(next
          ? [
              {
                text: [`Deliver on: ${monthDay(next.start, zone)}`, windowText(next.start, next.end, zone)],
                icon: faClock,
                // Goes through choose and not straight to the fields, so that the marks for
                // "asked" and "gone" are cleared as well.
                action: () => this.times.choose(next),
              },
            ]
          : []),
        { text: ['Schedule a time'], icon: faClock, action: () => this.pages.showScheduler() },
        ...(hours.isOpenNow() ? this.toPickUp() : []),
      ],
    };
  }

  private toPickUp(): readonly PopupOption[] {
    // An empty list spreads to nothing, so both warnings can add this option without a check of
    // their own.
    if (!this.form.offerTypeOptions().includes('pick_up')) return [];
    return [{ text: ['Change to pick up'], icon: faStore, action: () => this.form.changeOfferTypeTo('pick_up') }];
  }
}
