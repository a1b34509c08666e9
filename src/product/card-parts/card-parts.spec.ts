import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Outcome } from '../../core/state/outcome';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import '../../core/configuration/global-config';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { Product, type ProductOptionRecord, type ProductRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ProductBadgeComponent } from './product-badge.component';
import { ProductItemBadgesComponent } from './product-item-badges.component';
import { ProductItemBuyAgainComponent } from './product-item-buy-again.component';
import { ProductItemFavoriteComponent } from './product-item-favorite.component';
import { ProductItemStaffPickComponent } from './product-item-staff-pick.component';
import { ProductPriceComponent } from './product-price.component';
import { ProductRatingPipe } from './product-rating.pipe';
import { ProductComponent } from './product.component';

const sold = (options: ProductOptionRecord[], fields: object = {}): ProductRecord => ({
  id: 7,
  merchants: [{ merchant_id: 412, product_options: options }],
  ...fields,
});

async function shown(component: Type<unknown>, inputs: Record<string, unknown>): Promise<HTMLElement> {
  const part = TestBed.createComponent(component);
  const element = part.nativeElement as HTMLElement;
  document.body.append(element);
  for (const [name, value] of Object.entries(inputs)) part.componentRef.setInput(name, value);
  await part.whenStable();
  return element;
}

const text = async (component: Type<unknown>, product: ProductRecord | Product): Promise<string> =>
  (await shown(component, { product })).textContent.replace(/\s+/g, ' ').trim();

beforeEach(() => {
  window.qzGlobalConfig = { actualEntity: { id: 412, type: 'merchant' } };
});

afterEach(() => {
  TestBed.resetTestingModule();
  window.qzGlobalConfig = {};
});

describe('the price', () => {
  const fee = [{ id: 1, fee: 2 }];
  it.each<[string, ProductRecord]>([
    ['$10.00 - $25.00', sold([{ price: 25 }, { price: 10 }])],
    ['$10.00', sold([{ price: 10 }, { price: 10 }])],
    ['$20.00 $27.00', sold([{ price: 20, original_price: 25, selected_product_modifiers: fee }])],
    ['$20.00', sold([{ price: 20, original_price: null, selected_product_modifiers: fee }])],
    ['$1,250.50', sold([{ price: 1250.5 }])],
  ])('reads %s', async (expected, product) => expect(await text(ProductPriceComponent, product)).toBe(expected));

  it('starts from the current option on a marketplace, and follows the option', async () => {
    window.qzGlobalConfig = { currentMerchant: { is_marketplace: true } } as GlobalConfig;
    const product = new Product(sold([{ price: 25 }, { price: 10 }]));
    const element = await shown(ProductPriceComponent, { product });
    await expect.element(element).toHaveTextContent('Starting from: $25.00');
    product.option = product.merchantOptions[1];
    await expect.element(element).toHaveTextContent('Starting from: $10.00');
  });
});

describe('badges and labels', () => {
  it('shows a discount badge with its own style, and leaves it room among the small ones', async () => {
    const mini = [1, 2, 3, 4].map((place) => ({ mini_badge_html: `<i>${place}</i>` }));
    const badge = { label: 'Save $4', value: 'Until Sunday', style: { fontStyle: 'italic' } };
    const product = sold([{ badge, product_badges: mini }]);
    const element = await shown(ProductBadgeComponent, { product });
    expect(element.textContent.trim()).toBe('Save $4');
    expect(getComputedStyle(element.firstElementChild!).fontStyle).toBe('italic');
    expect(await text(ProductBadgeComponent, sold([{ badge: {} as never }]))).toBe('');

    const small = await shown(ProductItemBadgesComponent, { product });
    await expect.element(small).toHaveTextContent('12');
    const alone = await shown(ProductItemBadgesComponent, { product: sold([{ product_badges: mini }]) });
    await expect.element(alone).toHaveTextContent('123');
  });

  it('offers to buy again only what can go into the cart', async () => {
    expect(await text(ProductItemBuyAgainComponent, sold([{}]))).toBe('Buy again');
    for (const show_add_to_cart of [0, '0', false, '']) {
      expect(await text(ProductItemBuyAgainComponent, sold([{}], { show_add_to_cart }))).toBe('');
    }
    expect(await text(ProductItemBuyAgainComponent, sold([{}], { stored_item_action: 'release_from_storage' }))).toBe(
      '',
    );
  });

  it('says that the staff wrote about its pick', async () => {
    await shown(ProductItemStaffPickComponent, {
      product: sold([{ staff_pick: true, staff_pick_description: 'Rare' }]),
    });
    await page.getByRole('note', { name: 'This product is a staff pick' }).hover();
    await expect.element(page.getByRole('tooltip')).toHaveTextContent('Staff Pick - Click to see our notes');
  });

  it.each([
    [{ product_rating: 4.25 }, '4.3', '4.3 (0 Reviews)'],
    [{ product_rating: 4.35 }, '4.4', '4.4 (0 Reviews)'],
    [{ product_rating: 4, number_of_product_ratings: 1 }, '4.0', '4.0 (1 Reviews)'],
    [{ product_rating: 0 }, '0.0', 'No Reviews'],
    [undefined, '0.0', 'No Reviews'],
  ])('%j is rated %s', (product, short, long) => {
    const pipe = new ProductRatingPipe();
    expect([pipe.transform(product), pipe.transform(product, true)]).toEqual([short, long]);
  });
});

it('turns the heart once the server has agreed, and leaves it when it has not', async () => {
  const updateProductListItem = vi.fn(() => new Outcome(Promise.reject('No')));
  const none = () => Outcome.of([]);
  const vornNet = { updateProductListItem, getOwnerProductLists: none, on: none };
  const showMessage = vi.fn();
  const reported = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: VornNetService, useValue: vornNet },
      { provide: ElementActionsService, useValue: { showMessage } },
    ],
  });
  await shown(ProductItemFavoriteComponent, { product: new Product(sold([{}])) });
  const add = page.getByRole('button', { name: 'Add to Favorites' });
  await add.click();
  await vi.waitFor(() => expect(showMessage).toHaveBeenCalledWith('Error', 'No'));
  await expect.element(add).toBeVisible();
  expect(reported).toHaveBeenCalledOnce();
  reported.mockRestore();

  updateProductListItem.mockImplementation(() => Outcome.of({}) as never);
  await add.click();
  await expect.element(page.getByRole('button', { name: 'Remove from favorites' })).toBeVisible();
  expect(updateProductListItem).toHaveBeenLastCalledWith('merchant', 412, expect.anything(), true, 'favorites');
});

it('loads a product by its id and store, and stays empty without either or without an answer', async () => {
  const search = vi.fn(() => Outcome.of({ products: [sold([{ price: 5 }], { name: 'House Red' })] }));
  TestBed.overrideProvider(VornNetService, { useValue: { search, on: () => Outcome.of({}) } });
  await shown(ProductComponent, { productId: 7 });
  expect(search).not.toHaveBeenCalled();

  await shown(ProductComponent, { productId: 7, merchantId: 412 });
  expect(search).toHaveBeenCalledExactlyOnceWith([412], [7], true);
  await expect.element(page.getByRole('heading', { name: 'House Red' })).toBeVisible();

  search.mockReturnValue(Outcome.of({ products: [] }));
  const empty = await shown(ProductComponent, { productId: 8, merchantId: 412 });
  expect(empty.childElementCount).toBe(0);
});
