/*
 * Drives the list row and the option matrix in a browser page and calls the option text pipe
 * directly. The row tests act through accessible names on a cart that `beforeEach` opens anew,
 * then compare what the sample server holds, in base units, with what the row shows, in packs. The
 * matrix test watches the product that it passed in and the values that the component emits. Steps
 * within a test build on one another, so their order matters.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { CartManager } from '../../core/cart/cart-manager';
import { Product, type ProductOptionRecord } from '../../core/models/product';
import { openCart, sampleProduct, type SampleCartServer, show } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { OptionParamFilterPipe } from './option-param-filter.pipe';
import { ProductItemRowComponent } from './product-item-row.component';
import { ProductOptionsMatrixComponent } from './product-options-matrix.component';

/**
 * As text, `size(750, 'ML')` becomes "750ml Bottle" and `size(1.75, 'l')` becomes "1.75L Bottle",
 * since the pipe capitalises a measure of one letter and puts a longer one in small letters.
 */
const size = (quantity: number, measure: string) => ({
  option_params: { size: { quantity, measure, unit: 'bottle' } },
});

const sixPack = { unit_name: 'Six-Pack', plural_unit_name: 'Six-Packs', num_of_base_units: 6 };
/**
 * Twelve stored units in packs of six give the row its maximum of 2. The date string has no
 * offset, so it is parsed as local time and formatted as local time, and reads Nov 14 in any time
 * zone.
 */
const stored = sampleProduct('Stored Merlot', [
  {
    option_id: 's',
    price: 30,
    quantity: 48,
    product_lists_info: {
      stored_items: {
        quantity: 12,
        stock_unit: sixPack,
        metadata: { sent_to_storage_date: Date.parse('2026-11-14T15:00') },
      },
    },
  },
]);
/**
 * `b1` shows a struck-out price because 44 is above 39. `b2` shows none because 71 is not above
 * 71, and its quantity of 0 puts it out of stock.
 */
const bourbon = sampleProduct('Bourbon', [
  { option_id: 'b1', price: 39, original_price: 44, quantity: 9, ...size(750, 'ML') },
  { option_id: 'b2', price: 71, original_price: 71, quantity: 0, max_purchase_quantity: 5, ...size(1.75, 'l') },
]);

const button = (name: string) => page.getByRole('button', { name, exact: true });

describe('a row', () => {
  let server: SampleCartServer;
  let manager: CartManager;

  beforeEach(async () => {
    ({ server, manager } = await openCart([stored, bourbon]));
  });

  it('changes price, stock and cart button together with the option, and opens the product only from outside them', async () => {
    const open = vi.spyOn(TestBed.inject(ElementActionsService), 'openProduct').mockReturnValue(undefined);
    show(ProductItemRowComponent, { product: bourbon });
    const box = page.getByRole('button', { name: '750ml Bottle Original price $44.00 $39.00' });
    await box.click();
    await page.getByRole('option', { name: '1.75L Bottle $71.00' }).click();
    await expect.element(page.getByRole('button', { name: '1.75L Bottle $71.00' })).toHaveFocus();
    await expect.element(button('Add to Cart')).toBeDisabled();
    await expect.element(page.getByText('Out of Stock')).toBeVisible();

    // Enter opens the list, ArrowUp moves the focus to the first entry, and Escape closes without
    // choosing. That 1.75L has the focus after reopening proves that moving alone selects nothing.
    await userEvent.keyboard('{Enter}{ArrowUp}{Escape}');
    await expect.element(page.getByRole('listbox')).not.toBeInTheDocument();
    await userEvent.keyboard('{ArrowDown}');
    await expect.element(page.getByRole('option', { name: '1.75L Bottle $71.00' })).toHaveFocus();
    await userEvent.keyboard('{Home}{Enter}');
    await expect.element(box).toHaveFocus();
    // The option is plain to see, so the shopper need not choose it once more on the product's page.
    await button('Add to Cart').click();
    await server.calm();
    expect(server.quantities('412')).toEqual({ b1: 1 });
    expect(open).not.toHaveBeenCalled();
    await page.getByRole('heading', { name: 'Product name Bourbon' }).click();
    expect(open).toHaveBeenCalledOnce();
  });

  it('offers no size that has no price, beside which the choice itself would be gone', async () => {
    // The size without a price comes first on purpose: were it listed, the text could not begin
    // with "750ml" as the pattern below demands.
    const sizes = [{ price: 0, ...size(3, 'L') }, size(750, 'ML'), size(375, 'ML')];
    show(ProductItemRowComponent, { product: sampleProduct('Malbec', sizes) });
    await page.getByRole('button', { name: '750ML Bottle $20.00' }).click();
    await expect.element(page.getByRole('listbox')).toHaveTextContent(/^750ml.*375ml Bottle ?\$20\.00$/);
  });

  it('releases stored goods in the packs that they are kept in', async () => {
    show(ProductItemRowComponent, { product: stored, useReleaseFromStorageView: true });
    await expect.element(page.getByText('Six-Packs out of: 2')).toBeVisible();
    await expect.element(page.getByText('Sent to Storage: Nov 14, 2026')).toBeVisible();
    await expect.element(button('Add to Cart')).not.toBeInTheDocument();
    await button('Increase quantity').click();
    await expect.element(page.getByRole('status')).toHaveTextContent('1');
    await server.calm();
    // One pack on the screen is six base units in the cart. The second click reaches the maximum
    // of 2, so the button for more is then disabled.
    expect(server.quantities('412-release_from_storage')).toEqual({ s: 6 });
    await button('Increase quantity').click();
    await expect.element(button('Increase quantity')).toHaveAttribute('aria-disabled', 'true');
    await button('Decrease quantity').click();
    await expect.element(page.getByRole('status')).toHaveTextContent('1');
    await button('Decrease quantity').click();
    await server.calm();
    expect(server.quantities('412-release_from_storage')).toEqual({});
  });

  it('counts goods on that are in the cart in another unit already', async () => {
    // This line gets the storage action but no `stock_unit`, unlike what the row sets on its own
    // product. Its 6 units still count as 1 pack, and going to 2 must change this same line to 12.
    // A second line beside it would leave goods in the cart at the end.
    const inBottles = new Product(stored);
    inBottles.stored_item_action = 'release_from_storage';
    manager.addToCart({ product: inBottles, quantity: 6 });
    show(ProductItemRowComponent, { product: stored, useReleaseFromStorageView: true });
    await expect.element(page.getByRole('status')).toHaveTextContent('1');
    await button('Increase quantity').click();
    await expect.element(page.getByRole('status')).toHaveTextContent('2');
    await button('Decrease quantity').click();
    await expect.element(page.getByRole('status')).toHaveTextContent('1');
    await button('Decrease quantity').click();
    await server.calm();
    expect(server.quantities('412-release_from_storage')).toEqual({});
  });
});

// An empty text and "Size N/A" differ: the latter needs `option_params` without a size on an
// option that is no combo pack. A combo pack gives no size even if it has one, and an option
// without `option_params` gives nothing.
it.each<[string, ProductOptionRecord, string]>([
  ['size', { option_params: { size: { pack: 6, quantity: 12, measure: 'OZ', unit: 'can' } } }, '6 12oz Can'],
  ['size', { option_params: { size: { quantity: 1.75, measure: 'l' } } }, '1.75L'],
  ['size', { option_params: {} }, 'Size N/A'],
  ['size', { option_params: { size: { quantity: 2 } }, stock_components: [{}] }, ''],
  ['combo_pack', { option_params: {}, stock_components: [{}] }, 'Combo Pack'],
  ['vintage', { option_params: { vintage: 2016 } }, '2016'],
  ['size', {}, ''],
])('gives the %s of %j as "%s"', (parameter, option, text) => {
  expect(new OptionParamFilterPipe().transform(option, parameter)).toBe(text);
});

describe('the option matrix', () => {
  // The ids read depth by width, while `measures` takes the width first: "8x12" is `measures(12,
  // 8)`.
  const crate = (option_id: string, dimensions: string): ProductOptionRecord => ({
    option_id,
    rich_properties: [{ type: 'selectors', dimensions }],
  });
  const measures = (width: number, depth: number) => JSON.stringify({ '#Width': width, '#Depth': depth });
  const field = (name: string) => page.getByRole('combobox', { name });
  const offered = (name: string) =>
    Array.from(field(name).element().querySelectorAll('option:enabled'), (entry) => (entry as HTMLOptionElement).value);

  it('finds the option that the chosen measures lead to, and lets each be changed', async () => {
    const product = new Product(
      sampleProduct('Crate', [
        crate('8x12', measures(12, 8)),
        crate('12x12', measures(12, 12)),
        crate('12x18', measures(18, 12)),
        crate('broken', '{"#Width": 12'),
      ]),
    );
    const displayOptionSize = vi.fn();
    show(ProductOptionsMatrixComponent, { product, displayOptionSize });
    // Four crates go in, but the JSON of the last is cut off, so three are counted.
    await expect.element(page.getByText('Select Size: 3 Options')).toBeVisible();
    // The drop-downs are sorted by name, so Depth precedes Width although the JSON has them the
    // other way round.
    expect(page.getByRole('combobox').elements()).toEqual([field('Depth').element(), field('Width').element()]);

    await field('Width').selectOptions('Width 12"');
    // Width 12 fits two crates, 8 and 12 deep, so no option is loaded yet. Width 18 later leaves a
    // depth of 12 alone.
    await expect.poll(() => offered('Depth')).toEqual(['', '8', '12']);
    await field('Depth').selectOptions('Depth 12"');
    expect(product.currentOptionId).toBe('12x12');
    await field('Width').selectOptions('Width 18"');
    expect(product.currentOptionId).toBe('12x18');
    await expect.poll(() => offered('Depth')).toEqual(['', '12']);
    // With one choice taken back it is open again which option is meant, though just one would fit.
    await field('Depth').selectOptions('Clear Depth');
    await expect.element(field('Width')).toHaveValue('18');
    // In order: the start, Width 12 with two matches, the two crates found, and the cleared depth.
    expect(displayOptionSize.mock.calls.flat()).toEqual([true, true, false, false, true]);
  });
});
