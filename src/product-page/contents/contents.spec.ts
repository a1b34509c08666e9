/*
 * Renders two parts of the product page in a real browser: the contents of a pack, and a
 * description that folds. The pack test follows one component through new inputs and a failing
 * request. The description test relies on real layout, since the button depends on measured
 * heights.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, sampleProduct, show, success } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ProductDescriptionComponent } from './product-description.component';
import { StockComponentsComponent } from './stock-components.component';

it('tells what a pack holds, of the asked options only, and forgets it with the pack', async () => {
  openPage();
  // Option 2 is sold but not part of the pack, so it must not be counted or shown.
  const options = [{ option_id: 1, option_params: { size: { quantity: 750, measure: 'ml' } } }, { option_id: 2 }];
  const products = [sampleProduct('Red', options), sampleProduct('White', { option_id: '3' })];
  // Read at each request, so the test can cut the line midway.
  let isThere = true;
  const requests = recordRequests(() => {
    if (!isThere) throw new TypeError('No line');
    return success({ products: products.map((product) => ({ product })) });
  });
  // Options 1 and 3 belong to different products, so a quantity of 6 makes 12 bottles in all.
  const pack = (quantity: number) => [1, 3].map((option_id) => ({ quantity, option: { option_id } }));
  const { give } = show(StockComponentsComponent, { merchantId: 412, stockComponents: pack(6) });
  await expect.element(page.getByRole('heading')).toHaveTextContent('Pack Includes (12 bottles):');
  expect(requests[0]!.query).toEqual(
    expect.arrayContaining([
      ['option_ids[]', '1'],
      ['merchant_ids[]', '412'],
    ]),
  );

  const open = vi.spyOn(TestBed.inject(ElementActionsService), 'openProduct').mockReturnValue(undefined);
  await page.getByRole('button', { name: 'Product: Red - quantity: 6 - 750 mL' }).click();
  expect(open.mock.calls[0]![0].option?.option_id).toBe(1);

  // The same input also takes JSON text; 2 times 3 gives 6 bottles.
  give({ stockComponents: JSON.stringify(pack(3)) });
  await expect.element(page.getByRole('heading')).toHaveTextContent('6 bottles');
  // From here requests fail, and the former pack must not stay on show for the new one.
  isThere = false;
  give({ stockComponents: pack(1) });
  await expect.element(page.getByRole('heading')).not.toBeInTheDocument();
});

it('shows three lines of a long description, and the rest when asked', async () => {
  openPage();
  const long = `<p>${'Salt and stone. '.repeat(12)}</p>`;
  const { element, give } = show(ProductDescriptionComponent, {
    product: sampleProduct('A', {}, { description: long }),
  });
  // Narrow enough for the twelve sentences to need more than three lines.
  element.style.width = '200px';
  const text = page.getByText('Salt and stone.').first();
  const height = () => element.querySelector('.qz-text')!.clientHeight;
  const more = page.getByRole('button', { name: 'Show More' });
  await expect.element(text).toBeVisible();
  await expect.element(more).toBeVisible();
  expect(height()).toBeLessThan(80);
  await more.click();
  await expect.element(page.getByRole('button', { name: 'Show Less' })).toBeVisible();
  expect(height()).toBeGreaterThan(100);

  // The text has to differ: an equal description would not count as a change, and the open state
  // would remain.
  give({ product: sampleProduct('B', {}, { description: `${long} Another.` }) });
  await expect.element(more).toBeVisible();
  // The same element gets the short text, so the button goes only if the height is measured again.
  give({ product: sampleProduct('C', {}, { description: 'Short.' }) });
  await expect.element(page.getByText('Short.')).toBeVisible();
  await expect.element(more).not.toBeInTheDocument();
});
