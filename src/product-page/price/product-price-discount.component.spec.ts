/*
 * Draws the price component with given bindings and compares the joined text of its marked
 * elements, so a surplus piece fails as much as a missing one.
 */
import { expect, it } from 'vitest';
import { type Bindings, openPage, show } from '../../core/testing';
import type { ProductOptionRecord } from '../../core/models/product';
import { ProductPriceDiscountComponent } from './product-price-discount.component';

/**
 * The second entry has no fee and adds nothing, so 20 becomes 22.50.
 */
const fees = [{ id: 1, fee: 2.5 }, { id: 2 }];

async function read(bindings: Bindings<ProductPriceDiscountComponent>): Promise<string> {
  const { element, settled } = show(ProductPriceDiscountComponent, bindings);
  await settled();
  return Array.from(element.querySelectorAll('[data-hook]'), ({ textContent }) => textContent.trim())
    .join(' ')
    .trim();
}

// Fees raise both prices but not the saving, which stays 5 of 25, or 20%. For 8.75 of 10 the 12.5%
// rounds up to 13. A former price that is lower than the present one, or 0, is not shown.
it.each<[string, ProductOptionRecord, object?]>([
  ['$25.00 $20.00 Save $5.00 (20%)', { price: 20, original_price: 25 }],
  ['$27.50 $22.50 Save $5.00 (20%)', { price: 20, original_price: 25 }, fees],
  ['$10.00 $8.75 Save $1.25 (13%)', { price: 8.75, original_price: 10 }],
  ['$12.00', { price: 12, original_price: 10 }],
  ['$1,250.00', { price: 1250, original_price: 0 }],
  ['$20.00', { price: 20 }, {}],
])('says %s', async (text, option, selectedProductModifiers = []) => {
  openPage();
  expect(await read({ option, selectedProductModifiers })).toBe(text);
});

it('names the size that was asked for, and no price where only price rules count', async () => {
  openPage({ displayOnlyPriceRules: true });
  const option = { price: 5, option_params: { size: { quantity: 1, measure: 'l' } } };
  const displayParams = { option_params: { size: { quantity: 375, measure: 'ml' } } };
  expect(await read({ option, displayParams })).toBe('375 mL');
});
