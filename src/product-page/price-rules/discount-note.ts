import type { Carts } from '../../core/models/carts';
import type { Product, UnitOfMeasure } from '../../core/models/product';
import type { PriceGroup } from './price-rules-groups';
import { type PriceRulesHelper, piecesIn } from './price-rules-helper';

/** How far the cart is from the next discount. */
export interface DiscountNote {
  readonly unit: UnitOfMeasure;
  readonly total: number;
  readonly missing: number;
  /** The assortment that the cart has reached. */
  readonly reached?: string;
}

/** What the note reads. */
export interface NoteSources {
  readonly group: PriceGroup;
  readonly product: Product;
  readonly cart: Carts | undefined;
  readonly helper: PriceRulesHelper;
}

const present = ({ cart, helper }: NoteSources, product: Product): number => piecesIn(helper.linesOf(cart, product));

/** Discounts by quantity begin with the first piece in the cart, and end with the last rule. */
export function quantityNote(sources: NoteSources): DiscountNote | undefined {
  const { group, product, helper } = sources;
  const count = present(sources, product);
  if (!count) return undefined;
  const thresholds = group.currentAssortmentRules.map(({ appActions }) => appActions.overallQuantity ?? 0);
  const missing = (thresholds.find((threshold) => threshold > count) ?? count) - count;
  const unit = product.findRelevantUom(missing) ?? helper.defaultUnit;
  return { unit, total: count, missing: product.quantityInUom(unit, missing) };
}

/** Assortments are reached one after the other: the note speaks of the first that is not full. */
export function assortmentNote(sources: NoteSources): DiscountNote | undefined {
  const assortments = Array.from(sources.group.rules, ([name, rules]) => {
    const unit = rules[0]?.appActions.stockUnit ?? sources.helper.defaultUnit;
    const counts = rules.map(({ appActions: { product, stockUnit } }) =>
      product.quantityInUom(stockUnit, present(sources, product)),
    );
    const total = counts.reduce((sum, count) => sum + count, 0);
    return { name, unit, total, missing: Math.max(0, (unit.quantity ?? 0) - total) };
  });
  const open = assortments.findIndex(({ total, missing }) => total === 0 || missing > 0);
  const place = open < 0 ? assortments.length - 1 : open;
  const note = assortments[place];
  if (!note) return undefined;
  const reached = note.missing && place ? assortments[place - 1]! : note;
  return { ...note, reached: reached.name };
}
