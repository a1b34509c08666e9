/*
 * Checks the list of options of a product: labels, order, choice and the amount in the cart. The
 * first two tests hand in options from one shared wine and compare the text of the buttons. The
 * last one works through a cart manager and watches the status line follow it.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openCart, openPage, sampleProduct, show, stockUnit } from '../../core/testing';
import { Product, type ProductOptionRecord } from '../../core/models/product';
import { ProductOptionsContainerComponent } from './product-options-container.component';

const bottle = (millilitres: number) => ({ size: { quantity: millilitres, measure: 'ml', unit: 'bottle' } });
/**
 * One option for each label: A is in stock and reduced, X has run out, B can be ordered ahead, and
 * Y has none left with a purchase limit of 0, which reads as "Allocated" and not as sold out.
 */
const options: ProductOptionRecord[] = [
  { option_id: 'A', option_params: bottle(750), quantity: 9, price: 19.5, original_price: 25 },
  { option_id: 'X', option_params: bottle(375), quantity: 0, price: 11 },
  { option_id: 'B', option_params: { ...bottle(1500), vintage: 2019 }, preorder_details: {}, price: 40 },
  { option_id: 'Y', option_params: {}, quantity: 0, max_purchase_quantity: 0, price: 8 },
];
/**
 * Builds a new product at each call, so that a choice made in one test does not reach the next.
 */
const wine = () => new Product(sampleProduct('Wine', options));
/**
 * Finds the option buttons by the label of their stock, which keeps the button that hides the list
 * out of the count.
 */
const tabs = () => page.getByRole('button', { name: /Available|Special Order|Allocated|Out of Stock/ });
/**
 * Runs of white space become one blank, so the layout of the template does not matter to the
 * comparison.
 */
const texts = () =>
  tabs()
    .elements()
    .map(({ textContent }) => textContent!.replace(/\s+/g, ' ').trim());

it('offers the options, sold-out ones last, and follows the choice', async () => {
  openPage();
  const product = wine();
  const optionSelected = vi.fn();
  const bindings = { product, options: product.merchantOptions, selectedOption: product.option };
  show(ProductOptionsContainerComponent, { ...bindings, optionSelected });
  // Only X moves to the end. Y also has a quantity of 0 but stays ahead of it, as "Allocated" does
  // not count as sold out.
  await expect
    .poll(texts)
    .toEqual([
      '750 mL Bottle Available $25 $19.50',
      '2019 1500 mL Bottle Special Order $40',
      'Allocated $8',
      '375 mL Bottle Out of Stock $11',
    ]);
  // The sorting must work on a copy: the product's own list keeps the order A, X, B, Y.
  expect(product.merchantOptions.map(({ option_id }) => option_id)).toEqual(['A', 'X', 'B', 'Y']);

  await page.getByRole('button', { name: '2019 1500 mL Bottle Special Order $40' }).click();
  expect(optionSelected).toHaveBeenCalledWith(expect.objectContaining({ option_id: 'B' }));
  // B stands second in the sorted list. It becomes pressed although the test gives no new
  // `selectedOption`, so the component keeps the choice itself.
  await expect.element(tabs().nth(1)).toHaveAttribute('aria-pressed', 'true');
  await expect.element(page.getByText('2019', { exact: true })).toBeVisible();

  await page.getByRole('button', { name: 'Hide more options' }).click();
  await expect.element(page.getByRole('button', { name: 'Show more options' })).toBeVisible();
  expect(tabs().elements()).toEqual([]);
});

it('keeps the prices of other businesses to itself, and offers no list where there is nothing to choose', async () => {
  // For a viewer of this type the labels end after the stock, and both the price of 19.50 and the
  // former one of 25 are left out.
  openPage({ actualEntity: { id: 1, type: 'distributor' } });
  const product = wine();
  const { give } = show(ProductOptionsContainerComponent, { product, options: product.merchantOptions.slice(0, 2) });
  await expect.poll(texts).toEqual(['750 mL Bottle Available', '375 mL Bottle Out of Stock']);
  // A single option leaves no choice, so its button goes as well.
  give({ options: product.merchantOptions.slice(0, 1) });
  await expect.element(tabs()).not.toBeInTheDocument();
});

it('tells how much of the option is in the cart, in its units', async () => {
  // The units hold 1 and 12 bottles, so the 24 added below are told as 24 / 12 = 2 cases and not
  // as bottles.
  const record = sampleProduct('Ale', { units_of_measure: [stockUnit('Bottle', 1), stockUnit('Case', 12)] });
  const { manager } = await openCart([record]);
  const product = new Product(record);
  show(ProductOptionsContainerComponent, { product, selectedOption: product.option });
  manager.addToCart({ product, quantity: 24 });
  await expect.element(page.getByRole('status')).toHaveTextContent('In Cart: 2 Cases');
  // With nothing left in the cart the status line has to vanish rather than tell a zero.
  manager.removeFromCart({ product });
  await expect.element(page.getByRole('status')).not.toBeInTheDocument();
});
