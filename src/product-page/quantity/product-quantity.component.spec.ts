/*
 * Works the quantity list in a browser page and compares what it shows with what it reports. The
 * quantity input stays fixed within each test, so a 7 in the box is the component's own choice,
 * and a return to 2 means that this choice was dropped.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Product } from '../../core/models/product';
import { openCart, openPage, sampleProduct, show } from '../../core/testing';
import { ProductQuantityComponent } from './product-quantity.component';

const box = page.getByRole('button', { name: /^Quantity \d/ });
const numbers = () => page.getByRole('group', { name: 'Quantity' }).getByRole('button');

it('offers quantities up to the stock, and tells each choice once, also that of the same', async () => {
  openPage();
  const onOptionSelected = vi.fn();
  const optionSelected = vi.fn();
  const product = sampleProduct('Red', { quantity: 45 });
  show(ProductQuantityComponent, { product, quantity: 2, onOptionSelected, optionSelected });
  await expect.element(box).toBeVisible();
  // As scripts do.
  document.querySelector<HTMLElement>('[aria-label="Product Option Icon"]')!.click();
  // Counting the elements does not wait, so the list must be there first. The stock of 45 is cut
  // to 30 choices.
  await expect.element(numbers().first()).toBeVisible();
  expect(numbers().elements()).toHaveLength(30);
  // Places count from 0, so place 6 is the button for 7.
  await numbers().nth(6).click();
  expect(onOptionSelected).toHaveBeenLastCalledWith(product, 7);
  await expect.element(box).toHaveTextContent('7');
  await box.click();
  await userEvent.keyboard('{Escape}');
  await expect.element(numbers()).not.toBeInTheDocument();
  // Escape chooses the current quantity again, which closes the list and reports 7 a second time.
  expect(optionSelected.mock.calls).toEqual([[7], [7]]);
});

it('goes back to the quantity of the cart when the cart refuses another', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const red = sampleProduct('Red', { quantity: 45 });
  const { manager, server } = await openCart([red]);
  server.objection = () => 'Only two for each customer';
  const onOptionSelected = (_: unknown, quantity: number) => manager.addToCart({ product: new Product(red), quantity });
  show(ProductQuantityComponent, { product: red, quantity: 2, onOptionSelected });
  await box.click();
  await numbers().nth(6).click();
  // A refusal sets the choice back to the quantity input, so the box goes from 7 to 2.
  await expect.element(page.getByText('Only two for each customer')).toBeVisible();
  await expect.element(box).toHaveTextContent('2');
});

it('has no list where there is one piece, and keeps its clicks to itself', async () => {
  openPage();
  const onCurrentOptionClicked = vi.fn();
  const { element } = show(ProductQuantityComponent, {
    product: sampleProduct('Red', { quantity: 1 }, { quantity: 1 }),
    quantity: 0,
    onCurrentOptionClicked,
  });
  const row = vi.fn();
  // A click that bubbled out of the component would arrive here.
  element.parentElement!.addEventListener('click', row, { once: true });
  // A quantity of 0 gives way to the product's own, which is 1.
  await expect.element(box).toHaveTextContent('1');
  // With a stock of 1 the list can't open, and the handler returns before it calls anybody.
  await box.click();
  expect([onCurrentOptionClicked, row].flatMap(({ mock }) => mock.calls)).toEqual([]);
});
