import { Injectable, effect, inject, signal, untracked } from '@angular/core';
import type { CustomerModel } from '../../core/models/customer';

/** From the end of a customer's session until he has signed in again above the page that he was on. */
@Injectable({ providedIn: 'root' })
export class SessionBreak {
  private readonly shown = signal<CustomerModel | undefined>(undefined);
  private readonly ends = signal(0);

  /** Whom the page still shows meanwhile. What is his looks empty. */
  readonly customer = this.shown.asReadonly();
  /** Grows when he has signed in again. */
  readonly signIns = this.ends.asReadonly();

  begin(customer: CustomerModel): void {
    this.shown.set(customer);
  }

  end(): void {
    this.shown.set(undefined);
    this.ends.update((count) => count + 1);
  }
}

/** Acts each time that the customer has signed in again above the page. */
export function onSignInAgain(act: () => void): void {
  const { signIns } = inject(SessionBreak);
  const before = untracked(signIns);
  effect(() => {
    if (signIns() > before) untracked(act);
  });
}
