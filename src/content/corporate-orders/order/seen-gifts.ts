import { Injectable, computed, inject, linkedSignal, untracked } from '@angular/core';
import type { CorporateOrder } from './corporate-order';
import { CurrentCorporateOrder } from './current-corporate-order';

type Lines = ReturnType<CorporateOrder['getSingleProductOrders']>;

/** So many of each more than there were, by name. */
function moreIn(lines: Lines, earlier: Lines): string[] {
  return lines.flatMap(({ product, option, quantity = 0 }) => {
    const before = earlier.find((line) => String(line.option?.option_id) === String(option?.option_id));
    const more = quantity - (before?.quantity ?? 0);
    return more > 0 ? [`${more} × ${product?.name}`] : [];
  });
}

/**
 * What the buyer knows that everybody gets. The gifts follow his cart, in which he may have put something for himself, on
 * another page or another day.
 */
@Injectable()
export class SeenGifts {
  private readonly current = inject(CurrentCorporateOrder);
  private readonly lines = computed(() => this.current.order()?.getSingleProductOrders() ?? []);
  /** Those of an order that is begun anew are known from the first step. */
  private readonly seen = linkedSignal<Lines | undefined>(() => {
    const order = this.current.order();
    const lines = order && untracked(() => order.getSingleProductOrders());
    return lines?.length ? lines : undefined;
  });

  /** What has come and gone since. */
  readonly changes = computed(() => {
    const [seen, lines] = [this.seen() ?? this.lines(), this.lines()];
    return { more: moreIn(lines, seen).join(', '), less: moreIn(seen, lines).join(', ') };
  });

  /** He has chosen them, or read the list. */
  see(): void {
    this.seen.set(untracked(this.lines));
  }

  chosen(): void {
    if (!untracked(this.seen)) this.see();
  }
}
