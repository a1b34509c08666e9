import { DestroyRef, Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { type ToastHandle, type ToastOptions, ToastService } from '../../core/toasts/toast.service';
import { ShownSteps } from '../../kit/steps/shown-steps';
import { jsonText } from '../../shared/plain-data';
import { CheckoutChoices } from './checkout-choices';
import { type CheckoutError, parseErrorMessage } from './checkout-errors';
import type { CheckoutStrategy } from './checkout-strategy';
import { CheckoutTotal } from './checkout-total';
import { CheckoutVisit } from './checkout-visit';

const APPEARS_AFTER_MS = 1_000;
const STAYS_AFTER_SUCCESS_MS = 5_000;

/** No other message stands in its way. */
const ANSWER: ToastOptions = { id: 'checkout-answer' };

type Answered = Pick<CheckoutStrategy, 'status' | 'decisions' | 'priceQuestion'>;

interface Refusal extends CheckoutError {
  /** Whether the shopper has done something since. */
  readonly isSettled: () => boolean;
}

/**
 * Tells the shopper what the server turned down, in one message at a time. Why an order was turned down comes first, at
 * once, and stays until he does something himself: the page counts anew by itself, and he would pay something else.
 */
@Injectable()
export class CheckoutMessages {
  private readonly toasts = inject(ToastService);
  private readonly config = inject(SellerConfig);
  private readonly total = inject(CheckoutTotal);
  private readonly shownSteps = inject(ShownSteps);
  private readonly choices = inject(CheckoutChoices);
  private readonly visit = inject(CheckoutVisit);

  private readonly refusal = signal<Refusal | undefined>(undefined);
  /** Why the latest order was turned down. */
  readonly orderError = this.refusal.asReadonly();
  private shown?: { readonly timer?: ReturnType<typeof setTimeout>; readonly toast?: ToastHandle };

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
      if (untracked(this.refusal)) return;
      if (error) untracked(() => this.tell(error));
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
   * Says why an order was turned down.
   *
   * @returns the step concerned, or the empty text
   */
  refused(failure: unknown, { status, decisions, priceQuestion }: Answered): string {
    const error = parseErrorMessage(failure);
    const now = () => {
      const data: Readonly<Record<string, unknown>> = { ...status().checkoutData };
      const decided = (decisions ?? priceQuestion)();
      return jsonText([this.choices.of(this.visit.purchase()), decided, data[error.value]]);
    };
    const before = now();
    this.refusal.set({ ...error, isSettled: () => now() !== before });
    this.say(error.message, 0, ANSWER);
    return error.value;
  }

  clear(): void {
    this.refusal.set(undefined);
    clearTimeout(this.shown?.timer);
    this.shown?.toast?.close();
    this.shown = undefined;
  }

  private tell({ message }: CheckoutError): void {
    this.clear();
    if (!this.isAboutStock() && !this.couponError()) this.say(message, APPEARS_AFTER_MS);
  }

  private say(message: string, delay: number, options?: ToastOptions): void {
    clearTimeout(this.shown?.timer);
    this.shown?.toast?.close();
    const open = () => this.toasts.error(message, { ...options, autoClose: false });
    this.shown = delay ? { timer: setTimeout(() => (this.shown = { toast: open() }), delay) } : { toast: open() };
  }

  private clearLater(): void {
    const { shown } = this;
    if (!shown) return;
    clearTimeout(shown.timer);
    setTimeout(() => shown.toast?.close(), STAYS_AFTER_SUCCESS_MS);
    this.shown = undefined;
  }
}
