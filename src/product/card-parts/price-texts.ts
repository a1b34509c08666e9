import type { Product } from '../../core/models/product';
import { formatMoney } from '../../kit/display/money.pipe';

/** What a product costs, as one reads and as one hears it. */
export interface PriceTexts {
  /** Words before the price. */
  readonly prefix: string;
  readonly text: string;
  readonly label: string;
  /** The price before a discount. */
  readonly original: string;
  readonly kind: 'range' | 'single' | 'shared';
}

/**
 * One price, the range over all options, or the price beside the one before a discount. The sellers of a marketplace
 * price independently, so a range over one of them would mislead.
 */
export function priceTexts(product: Product, isMarketplace: boolean): PriceTexts {
  const range = isMarketplace ? undefined : product.priceRange;
  if (!range) {
    const text = formatMoney(product.priceWithModifiers);
    const original = formatMoney(product.formerPrice);
    return { prefix: isMarketplace ? 'Starting from:' : '', text, label: text, original, kind: 'single' };
  }
  const [lowest, highest] = [formatMoney(range.lowest), formatMoney(range.highest)];
  if (lowest === highest) return { prefix: '', text: lowest, label: lowest, original: '', kind: 'shared' };
  const label = `Starts from ${lowest} to ${highest}`;
  return { prefix: '', text: `${lowest} - ${highest}`, label, original: '', kind: 'range' };
}
