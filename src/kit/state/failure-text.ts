import { type WritableSignal, inject, linkedSignal } from '@angular/core';
import { CustomerTurns } from './customer-turns';
import { SessionBreak } from './session-break';

/**
 * Why a form could not be sent. What was said to one customer is nothing to the next, and "Please sign in first." is
 * nothing to him who has.
 */
export function failureText(): WritableSignal<string> {
  const turns = inject(CustomerTurns);
  const { signIns } = inject(SessionBreak);
  return linkedSignal({ source: () => `${turns.count()} ${signIns()}`, computation: () => '' });
}
