import { DestroyRef, Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { type ToastHandle, ToastService } from '../../core/toasts/toast.service';
import { ShownSteps } from '../../kit/steps/shown-steps';
import { jsonText } from '../../shared/plain-data';
import { type CheckoutError, parseErrorMessage } from './checkout-errors';
import type { CheckoutStrategy } from './checkout-strategy';
import { CheckoutTotal } from './checkout-total';

const APPEARS_AFTER_MS = 1_000;
const STAYS_AFTER_SUCCESS_MS = 5_000;

interface Refusal extends CheckoutError {
  /** Whether the shopper has changed what was turned down. */
  readonly isSettled: () => boolean;
}

/** Tells the shopper what the server turned down, in one message at a time that stays until it is settled. */
@Injectable()
export class CheckoutMessages {
  private readonly toasts = inject(ToastService);
  private readonly config = inject(ConfigManagerService);
  private readonly total = inject(CheckoutTotal);
  private readonly shownSteps = inject(ShownSteps);

  private readonly refusal = signal<Refusal | undefined>(undefined);
  /** Why the latest order was turned down, as long as that may still hold. */
  readonly orderError = this.refusal.asReadonly();
  private shown?: { readonly timer: ReturnType<typeof setTimeout>; toast?: ToastHandle };

  /** The step that the latest refusal was about. */
  readonly faultyStep = computed(() => {
    const step = this.total.error()?.value || this.refusal()?.value || '';
    // Guests give their number with their other contact details.
    return [step, step === 'phone_number' ? 'contact_details' : ''].find((name) => this.shownSteps.find(name)) ?? '';
  });

  /** Products that are missing get a dialog of their own where the store wants it. */
  readonly isAboutStock = computed(
    () =>
      Boolean(this.config.config?.enable_oos_popup) &&
      Boolean(this.total.error()?.message.includes('is out of stock.')),
  );

  /** On a store's own page the field for coupons says what is wrong with one. */
  readonly couponError = computed(() => {
    const message = this.total.error()?.message;
    return message?.includes('coupon') && !this.config.isMobileApp && this.config.isMerchant ? message : undefined;
  });

  constructor() {
    effect(() => {
      const error = this.total.error();
      const isSettled = this.total.isSettled();
      if (error) untracked(() => this.tell(error));
      else if (untracked(this.refusal)) return;
      else if (isSettled) this.clearLater();
      // What has not been said yet is about a total that nobody wants any more.
      else if (!this.shown?.toast) clearTimeout(this.shown?.timer);
    });
    effect(() => {
      if (this.refusal()?.isSettled()) untracked(() => this.clear());
    });
    inject(DestroyRef).onDestroy(() => this.clear());
  }

  /**
   * Says why an order was turned down. That stands until the step concerned has another value, or a total for something
   * else than what was ordered has come.
   *
   * @returns the step concerned, or the empty text
   */
  refused(failure: unknown, { status, priceQuestion }: Pick<CheckoutStrategy, 'status' | 'priceQuestion'>): string {
    const error = parseErrorMessage(failure);
    const valueNow = () => {
      const data: Readonly<Record<string, unknown>> = { ...status().checkoutData };
      return jsonText([data[error.value], data['guestCustomerDetails']]);
    };
    const [value, question] = [valueNow(), priceQuestion()];
    const isSettled = () => valueNow() !== value || (this.total.isSettled() && priceQuestion() !== question);
    this.refusal.set({ ...error, isSettled });
    this.say(error.message);
    return error.value;
  }

  clear(): void {
    this.refusal.set(undefined);
    clearTimeout(this.shown?.timer);
    this.shown?.toast?.close();
    this.shown = undefined;
  }

  /** What the total says now is newer than what an order was turned down for. */
  private tell({ message }: CheckoutError): void {
    this.clear();
    if (!this.isAboutStock() && !this.couponError()) this.say(message);
  }

  private say(message: string): void {
    clearTimeout(this.shown?.timer);
    this.shown?.toast?.close();
    const shown: typeof this.shown = {
      timer: setTimeout(() => (shown!.toast = this.toasts.error(message, { autoClose: false })), APPEARS_AFTER_MS),
    };
    this.shown = shown;
  }

  private clearLater(): void {
    const { shown } = this;
    if (!shown) return;
    clearTimeout(shown.timer);
    setTimeout(() => shown.toast?.close(), STAYS_AFTER_SUCCESS_MS);
    this.shown = undefined;
  }
}
