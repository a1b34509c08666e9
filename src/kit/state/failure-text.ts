import { type WritableSignal, inject, InjectionToken, linkedSignal, signal } from '@angular/core';
import { CustomerTurns } from './customer-turns';

/** How often a customer whose session had ended has signed in again above the page. */
export const SIGN_INS_AGAIN = new InjectionToken('SIGN_INS_AGAIN', { factory: () => signal(0) });

/**
 * Why a form could not be sent. What was said to one customer is nothing to the next, and "Please sign in first." is
 * nothing to him who has.
 */
export function failureText(): WritableSignal<string> {
  const turns = inject(CustomerTurns);
  const signIns = inject(SIGN_INS_AGAIN);
  return linkedSignal({ source: () => `${turns.count()} ${signIns()}`, computation: () => '' });
}
