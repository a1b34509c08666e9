/*
 * Opens the dialogs of the order form, each loaded on demand, and writes their results into the
 * form, the order state or the delivery times. Every dialog goes through open, which gives
 * undefined both when the customer closes it without a result and when it fails. The callers
 * therefore treat the two alike. The cart they write to is the same object that OrderState holds
 * as its fields.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { type DialogContent, DialogOpener, type DialogOptions } from '../../core/dialogs/dialog-opener';
import { OrderState } from '../../core/cart/order/order-state';
import type { ScheduleWindow, ShippingOption } from '../../core/rest/answers';
import { ToastService } from '../../core/toasts/toast.service';
import { MODAL_PAGE } from '../../kit/dialogs/modal.service';
import { errorText } from '../../shared/error-text';
import { FutureOrders } from '../steps/delivery-times/future-orders';
import { CUSTOM_TIP } from '../steps/tip/tip-levels';
import { OrderForm } from './order-form';
import { OrderTimes } from './order-times';
import type { GiftCardRecipient } from './pages/gift-card-page.component';
import type { GiftPageData, GiftRecipient } from './pages/gift-details-page.component';
import type { NotesPageData, OrderNote } from './pages/notes-page.component';
import type { SchedulerPageData } from './pages/scheduler-page.component';

/** The pages above the order form. What is settled on one reaches the order when it closes, and else all stays as it was. */
@Injectable()
export class OrderPages {
  private readonly analytics = inject(AnalyticsManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly form = inject(OrderForm);
  private readonly futureOrders = inject(FutureOrders);
  private readonly orderState = inject(OrderState);
  private readonly times = inject(OrderTimes);
  private readonly toasts = inject(ToastService);

  async showDeliveryNote(notesPrefix: string): Promise<void> {
    const { order_note, attach_note } = this.form.cart;
    // For a pick-up or a parcel there is no address here, so an attached note counts as attached
    // whatever its text.
    const address = this.form.offerType() === 'delivery' ? this.form.address() : undefined;
    // A note that came with the address lies there already. A new one takes its place only where he says so.
    const isAttached = attach_note && order_note !== address?.delivery_note;
    const note = await this.open<OrderNote>(
      'Payment_DeliveryNote',
      () => import('./pages/notes-page.component').then((module) => module.NotesPageComponent),
      {
        note: { text: order_note ?? '', isAttached },
        notesPrefix,
        address,
      } satisfies NotesPageData,
    );
    // The result is an object, so a note with empty text passes this check too and clears the old
    // one.
    if (note) this.orderState.setOrderNote(note.text, note.isAttached);
  }

  async openShippingOptions(): Promise<void> {
    const option = await this.open<ShippingOption>(
      'Payment_ShippingOptions',
      () => import('./pages/shipping-page.component').then((module) => module.ShippingPageComponent),
      this.form.shippingOptions(),
    );
    // Only the code is kept. The form shows it until the server has counted, and then the code
    // from the server's answer.
    if (option) this.form.choose({ shipping_option: option.code });
  }

  async showScheduler(): Promise<void> {
    const window = await this.open<ScheduleWindow>(
      'Payment_Schedule',
      () => import('./pages/scheduler-page.component').then((module) => module.SchedulerPageComponent),
      {
        windows: this.times.offered,
        laterDays: this.futureOrders.daysAt(this.form.merchant(), this.form.offerType()),
      } satisfies SchedulerPageData,
    );
    if (window) this.times.choose(window);
    else this.times.wasAsked.set(true);
  }

  async turnOnGift(isGift: boolean): Promise<void> {
    const { cart } = this.form;
    const keep = (typed?: GiftRecipient) => this.form.choose({ typed_gift: typed });
    // The switch is on while the page is open, and the assignment at the end sets it for good.
    // Switching off skips the page and clears all gift fields.
    cart.is_a_gift = isGift;
    const gift = isGift
      ? await this.open<GiftRecipient>(
          'Payment_Gift_Details',
          () => import('./pages/gift-details-page.component').then((module) => module.GiftDetailsPageComponent),
          {
            name: cart.gift_name ?? '',
            phoneNumber: cart.gift_phone_number ?? '',
            notes: cart.gift_note ?? '',
            ...this.form.choices().typed_gift,
            keep,
          } satisfies GiftPageData,
        )
      : undefined;
    // Without a finished gift the typed details are dropped as well. When the page opens, they
    // take precedence over those in the cart, because they are spread last.
    if (!gift) keep();
    // Fields of a gift that was given up become undefined, and so do empty notes: '' is never
    // stored as a note.
    Object.assign(cart, {
      is_a_gift: gift !== undefined,
      gift_name: gift?.name,
      gift_phone_number: gift?.phoneNumber,
      gift_note: gift?.notes || undefined,
    });
  }

  async showGiftCard(): Promise<void> {
    const recipient = await this.open<GiftCardRecipient>(
      'Payment_GiftCard',
      () => import('./pages/gift-card-page.component').then((module) => module.GiftCardPageComponent),
      { ...this.form.cart.giftCardData } satisfies GiftCardRecipient,
    );
    // Both ways a copy is handed over, so the page and the cart don't share one object.
    if (recipient) this.form.cart.giftCardData = { ...recipient };
  }

  async switchToCustomTip(before: string): Promise<void> {
    const amount = await this.open<number>(
      'Payment_Custom_Tip',
      () => import('./pages/custom-tip.component').then((module) => module.CustomTipComponent),
      before,
      { panelClass: 'payment-custom-tip', ariaLabel: 'Your tip' },
    );
    // An amount of 0 counts like a closed dialog and leaves the earlier tip. Otherwise 7.5 is kept
    // as '7.50', under the offer type of the moment.
    if (amount) this.form.selectTip({ key: CUSTOM_TIP, amount: amount.toFixed(2) });
  }

  /**
   * Options given by a caller replace the default ones altogether, so the custom tip goes without
   * the MODAL_PAGE class. R is the caller's word for the result and is not checked.
   */
  async open<R>(
    viewId: string,
    load: () => Promise<DialogContent>,
    data: unknown,
    options: Omit<DialogOptions, 'data'> = { panelClass: MODAL_PAGE },
  ): Promise<R | undefined> {
    this.analytics.trackView({ title: viewId, path: viewId });
    try {
      // The await matters: if the promise were returned as it is, a rejection would pass by the
      // catch and reach the caller instead of the toast.
      return await this.dialogs.open<R>(load, { ...options, data });
    } catch (failure) {
      this.toasts.error(errorText(failure));
      return undefined;
    }
  }
}
