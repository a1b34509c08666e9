/*
 * Checks the small parts of a product card one by one: price, badges, buy-again label, staff pick,
 * rating text, heart, and the card that loads its own product. Most tests build a sample record
 * with a helper, mount one component and compare its visible text. The last two replace the
 * network service, so that they decide whether and when the server answers. The page is set up
 * anew before each test, and a test that needs another merchant opens the page again before it
 * mounts anything.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Outcome } from '../../core/state/outcome';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { Product, type ProductOptionRecord, type ProductRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { openPage, sampleProduct, type Shown, show } from '../../core/testing';
import { ProductBadgeComponent } from './product-badge.component';
import { ProductItemBadgesComponent } from './product-item-badges.component';
import { ProductItemBuyAgainComponent } from './product-item-buy-again.component';
import { ProductItemFavoriteComponent } from './product-item-favorite.component';
import { ProductItemStaffPickComponent } from './product-item-staff-pick.component';
import { ProductPriceComponent } from './product-price.component';
import { ratingText } from './rating-text';
import { ProductComponent } from './product.component';

/**
 * Options come first, product-wide fields second. A single option may be given without a list.
 */
const red = (options?: ProductOptionRecord | ProductOptionRecord[], fields?: ProductRecord) =>
  sampleProduct('House Red', options, fields);

/**
 * Waits until the component has settled, then folds line breaks and indentation of the template
 * into single spaces, so that expectations can be written as one reads them.
 */
async function text({ element, settled }: Shown<unknown>): Promise<string> {
  await settled();
  return element.textContent.replace(/\s+/g, ' ').trim();
}

beforeEach(() => {
  openPage();
});

describe('the price', () => {
  // A chosen extra that costs 2. It is added to both prices: 20 + 2 reads $22.00, and the former
  // 25 + 2 reads $27.00.
  const fee = [{ id: 1, fee: 2 }];
  it.each<[string, ProductRecord]>([
    ['$10.00 - $25.00', red([{ price: 25 }, { price: 10 }])],
    ['$10.00', red([{ price: 10 }, { price: 10 }])],
    ['$22.00 $27.00', red({ price: 20, original_price: 25, selected_product_modifiers: fee })],
    ['$22.00', red({ price: 20, original_price: null, selected_product_modifiers: fee })],
    ['$1,250.50', red({ price: 1250.5 })],
  ])('reads %s', async (expected, product) =>
    expect(await text(show(ProductPriceComponent, { product }))).toBe(expected),
  );

  it('starts from the current option on a marketplace, and follows the option', async () => {
    openPage({ currentMerchant: { id: 412, is_marketplace: true } });
    // A Product instead of a bare record, because the test has to change the option on the very
    // object that the component shows.
    const product = new Product(red([{ price: 25 }, { price: 10 }]));
    const { element } = show(ProductPriceComponent, { product });
    await expect.element(element).toHaveTextContent('Starting from: $25.00');
    // No input changes here. The price must follow because the component reads the option through
    // the product.
    product.option = product.merchantOptions[1];
    await expect.element(element).toHaveTextContent('Starting from: $10.00');
  });
});

describe('badges and labels', () => {
  it('shows a discount badge with its own style, and leaves it room among the small ones', async () => {
    // Four badges, more than fit in either case: beside a discount badge two remain and read "12",
    // without one three remain and read "123".
    const mini = [1, 2, 3, 4].map((place) => ({ mini_badge_html: `<i>${place}</i>` }));
    const badge = { label: 'Save $4', value: 'Until Sunday', style: { fontStyle: 'italic' } };
    const product = red({ badge, product_badges: mini });
    const big = show(ProductBadgeComponent, { product });
    expect(await text(big)).toBe('Save $4');
    expect(getComputedStyle(big.element.firstElementChild!).fontStyle).toBe('italic');
    // A badge object without any keys counts as no badge.
    expect(await text(show(ProductBadgeComponent, { product: red({ badge: {} }) }))).toBe('');

    const small = show(ProductItemBadgesComponent, { product });
    await expect.element(small.element).toHaveTextContent('12');
    const alone = show(ProductItemBadgesComponent, { product: red({ product_badges: mini }) });
    await expect.element(alone.element).toHaveTextContent('123');
  });

  it('offers to buy again only what can go into the cart', async () => {
    const label = (fields?: ProductRecord) => text(show(ProductItemBuyAgainComponent, { product: red({}, fields) }));
    expect(await label()).toBe('Buy again');
    // Each of these forms of "no" has to hide the label, the string "0" included, although it is
    // truthy in JavaScript.
    for (const show_add_to_cart of [0, '0', false, '']) {
      expect(await label({ show_add_to_cart })).toBe('');
    }
    // A product that would be released from storage is no purchase, so there is nothing to buy
    // again.
    expect(await label({ stored_item_action: 'release_from_storage' })).toBe('');
  });

  it('says that the staff wrote about its pick', async () => {
    show(ProductItemStaffPickComponent, { product: red({ staff_pick: true, staff_pick_description: 'Rare' }) });
    await page.getByRole('note', { name: 'This product is a staff pick' }).hover();
    await expect.element(page.getByRole('tooltip')).toHaveTextContent('Staff Pick - Click to see our notes');
  });

  // The halves show the rounding: 4.35 * 10 is 43.5 and rounds to 44, so it reads 4.4, where
  // toFixed(1) alone would give 4.3. A rating of 0 and a missing product read the same.
  it.each([
    [{ product_rating: 4.25 }, '4.3', '4.3 (0 Reviews)'],
    [{ product_rating: 4.35 }, '4.4', '4.4 (0 Reviews)'],
    [{ product_rating: 4, number_of_product_ratings: 1 }, '4.0', '4.0 (1 Reviews)'],
    [{ product_rating: 0 }, '0.0', 'No Reviews'],
    [undefined, '0.0', 'No Reviews'],
  ])('%j is rated %s', (product, short, long) => {
    expect([ratingText(product), ratingText(product, true)]).toEqual([short, long]);
  });
});

it('turns the heart once the server has agreed, and leaves it when it has not', async () => {
  // The rejected promise is made inside the function, so it comes into being only when the heart
  // is clicked and its failure is then handled.
  const updateProductListItem = vi.fn(() => new Outcome(Promise.reject('No')));
  // Serves as an empty answer both for the customer's lists and for subscriptions.
  const none = () => Outcome.of([]);
  const vornNet = { updateProductListItem, getOwnerProductLists: none, on: none };
  const showMessage = vi.fn();
  // Keeps the expected error out of the test output and counts it.
  const reported = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: VornNetService, useValue: vornNet },
      { provide: ElementActionsService, useValue: { showMessage } },
    ],
  });
  show(ProductItemFavoriteComponent, { product: new Product(red({})) });
  const add = page.getByRole('button', { name: 'Add to Favorites' });
  await add.click();
  await vi.waitFor(() => expect(showMessage).toHaveBeenCalledWith('Error', 'No'));
  // The button is still called "Add to Favorites", so the heart did not turn ahead of the answer.
  await expect.element(add).toBeVisible();
  expect(reported).toHaveBeenCalledOnce();
  reported.mockRestore();

  updateProductListItem.mockImplementation(() => Outcome.of({}) as never);
  await add.click();
  await expect.element(page.getByRole('button', { name: 'Remove from favorites' })).toBeVisible();
  // The fourth argument is true because the product was not a favourite at the time of the click;
  // the toggle sends the opposite of the current mark.
  expect(updateProductListItem).toHaveBeenLastCalledWith('merchant', 412, expect.anything(), true, 'favorites');
});

it('shows the product that its page names, and no other one while that is on its way', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  // Holds the open requests by product id. The test answers each when it likes, and so can let
  // them come back in the wrong order.
  const answers = new Map<number, (name?: string) => void>();
  // The second argument is a list of ids, of which the card sends one. An answer without a name
  // becomes an empty product list.
  const search = vi.fn(async (_stores: number[], [id]: number[]) => {
    const name = await new Promise<string | undefined>((resolve) => answers.set(id!, resolve));
    return { products: name ? [sampleProduct(name, { price: 5 })] : [] };
  });
  TestBed.overrideProvider(VornNetService, { useValue: { search, on: () => Outcome.of({}) } });
  const card = show(ProductComponent, { productId: 7 });
  await card.settled();
  // With a product id but no merchant id the card must not ask the server.
  expect(search).not.toHaveBeenCalled();

  const name = page.getByRole('heading');
  card.give({ merchantId: 412 });
  // Until the request has been made there is no entry for 7 and the call throws, so waitFor tries
  // again.
  await vi.waitFor(() => answers.get(7)!('House Red'));
  await expect.element(name).toHaveTextContent('House Red');
  card.give({ productId: 8 });
  // The former card has to go at once, while product 8 is still unanswered.
  await expect.element(name).not.toBeInTheDocument();
  card.give({ productId: 9 });
  await vi.waitFor(() => answers.get(9)!('House White'));
  await expect.element(name).toHaveTextContent('House White');
  // Product 8 answers only after 9 is on show. Its answer is out of date and must not replace the
  // card.
  answers.get(8)!('Late Rosé');
  await card.settled();
  await expect.element(name).toHaveTextContent('House White');

  card.give({ productId: 10 });
  // Answers with no product: the card stays empty and the console says which store lacks which
  // product.
  await vi.waitFor(() => answers.get(10)!());
  await vi.waitFor(() => expect(warn).toHaveBeenCalledWith(expect.stringContaining('412 has no product 10')));
  expect(card.element.childElementCount).toBe(0);
});
