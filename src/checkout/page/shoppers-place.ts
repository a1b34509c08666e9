import { ElementRef, computed, effect, inject, untracked } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { afterDrawing } from '../../kit/state/after-drawing';
import { historyEntry } from '../../shared/history-entry';
import { isMainWindow } from '../../shared/page-elements';
import { isStoreSite } from '../../shared/store-pages';
import { StepPosition } from '../framework/step-position';

/** The login stood on this page, which is loaded anew after it. */
const ASKED_TO_SIGN_IN = 'qz_askedToSignIn';

/** What a checkout shows: the login above the goods, the steps, or why there is nothing to order. */
export type CheckoutView = 'login' | 'steps' | 'obstacle' | undefined;

/**
 * Keeps the shopper where the checkout goes on when one view takes the place of another. The page gets shorter or longer
 * then, and a browser that holds on to what it showed would leave him in the footer.
 */
export function keepShoppersPlace(view: () => CheckoutView): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const position = inject(StepPosition);
  const hasPage = !inject(SellerConfig).isMobileApp && isStoreSite() && isMainWindow();
  // Steps come too late for the place that a browser remembers from before a reload, or finds again with Back.
  if (hasPage) window.history.scrollRestoration = 'manual';

  let wasAsked = hasPage && historyEntry.get(ASKED_TO_SIGN_IN) === true;
  const shown = computed(view);
  effect(() => {
    const now = shown();
    if (now === undefined || (now === 'login') === wasAsked) return;
    wasAsked = now === 'login';
    if (hasPage) historyEntry.set(ASKED_TO_SIGN_IN, wasAsked);
    // The first step takes the focus, which was in the login.
    if (now === 'steps') untracked(() => position.moveOn(''));
  });

  let before: CheckoutView;
  afterDrawing(shown, (now) => {
    if (now === 'obstacle' && before) host.querySelector<HTMLElement>('qz-checkout-error p')?.focus();
    before = now ?? before;
  });
}
