/*
 * Applies the difference in quantity between two local states of the carts to the server's lines,
 * so that amounts changed elsewhere are kept.
 */
import type { CartLine, CartMap } from '../../models/cart-record';
import { findLine, productKey } from '../contents/cart-lines';

/** Adds to the server's carts what was changed here after `before`, line by line. */
export function carriedOver(before: CartMap, now: CartMap, confirmed: CartMap): CartMap {
  const result = { ...confirmed };
  for (const key of Object.keys({ ...before, ...now })) {
    const former = before[key]?.products ?? {};
    const present = now[key]?.products ?? {};
    const products: Record<string, CartLine> = { ...confirmed[key]?.products };
    for (const name of Object.keys({ ...former, ...present })) {
      const line = present[name];
      // Compared by identity: a line changed in place would go unnoticed.
      if (line === former[name]) continue;
      const there = findLine(Object.values(products), (line ?? former[name])!);
      // From 2 to 5 here with 4 on the server makes 5 - 2 + 4 = 7. A line removed here is deleted
      // whatever the sum.
      const quantity = (line?.quantity ?? 0) - (former[name]?.quantity ?? 0) + (there?.quantity ?? 0);
      const place = there ? productKey(there) : name;
      if (line && quantity > 0)
        products[place] = { ...line, stock_unit: line.stock_unit ?? there?.stock_unit, quantity };
      else delete products[place];
    }
    result[key] = { ...now[key], ...confirmed[key], products };
  }
  return result;
}
