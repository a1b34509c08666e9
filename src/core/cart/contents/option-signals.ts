import { type WritableSignal, signal } from '@angular/core';
import type { CartLine, CartMap } from '../../models/cart-record';
import type { Identifier } from '../../models/product';
import { linesOf } from './cart-lines';

/** The lines of all carts by the id of their option. */
function byOption(carts: CartMap): Map<string, CartLine[]> {
  const groups = new Map<string, CartLine[]>();
  for (const line of Object.values(carts).flatMap(linesOf)) {
    const id = String(line.option?.option_id);
    groups.set(id, [...(groups.get(id) ?? []), line]);
  }
  return groups;
}

/**
 * Tells whoever asked about one option when its lines change, and nobody else. A page may show a thousand products, and
 * each of them would look again at every change of the cart.
 */
export class OptionSignals {
  private readonly signals = new Map<string, WritableSignal<unknown>>();

  /** Has the reader come back when the option's lines change. */
  follow(id: Identifier | undefined): void {
    const key = String(id);
    let change = this.signals.get(key);
    if (!change) this.signals.set(key, (change = signal<unknown>(undefined)));
    change();
  }

  tell(before: CartMap, after: CartMap): void {
    const [former, present] = [byOption(before), byOption(after)];
    for (const id of new Set([...former.keys(), ...present.keys()])) {
      const [had = [], has = []] = [former.get(id), present.get(id)];
      if (had.length !== has.length || had.some((line, place) => line !== has[place])) this.signals.get(id)?.set({});
    }
  }
}
