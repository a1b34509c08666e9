import { Injectable, inject, untracked } from '@angular/core';
import { AnalyticsManager } from '../../analytics/analytics-manager';
import type { CartLine } from '../../models/cart-record';
import { CartContents } from './cart-contents';

type Lines = ReadonlyMap<string, CartLine>;

/** Tells the statistics what came into the carts, and what left them. Moves between carts are neither. */
@Injectable({ providedIn: 'root' })
export class CartReports {
  private readonly contents = inject(CartContents);
  private readonly analytics = inject(AnalyticsManager);

  /** Makes a change of the shopper's and reports what it did, also that it is undone when the server refuses it. */
  during<Answer extends Promise<boolean> | undefined>(change: () => Answer): Answer {
    const before = this.lines();
    const answer = change();
    const after = this.lines();
    this.report(before, after);
    answer?.then(
      (isMade) => isMade || this.report(after, before),
      () => undefined,
    );
    return answer;
  }

  private lines(): Lines {
    const carts = Object.entries(untracked(() => this.contents.carts));
    return new Map(
      carts.flatMap(([cart, { products = {} }]) =>
        Object.entries(products).map(([key, line]) => [`${cart} ${key}`, line] as const),
      ),
    );
  }

  private report(before: Lines, after: Lines): void {
    for (const [key, line] of new Map([...before, ...after])) {
      const change = (after.get(key)?.quantity ?? 0) - (before.get(key)?.quantity ?? 0);
      const changed = { ...line, quantity: Math.abs(change) };
      if (change > 0) this.analytics.addToCart(changed);
      else if (change < 0) this.analytics.removeFromCart(changed);
    }
  }
}
