/*
 * Checks how a server's price lines become the shown ones, and then how the component folds the
 * discounts away. The same sample lines serve both tests, and the second passes them through
 * buildDescriptors first, so it depends on the grouping that the first one pins down.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { PriceDescriptorsComponent } from './price-descriptors.component';
import { buildDescriptors, onlyNonZeros } from './price-lines';

/**
 * The end of the key makes a line a discount; the savings total is told apart by its title alone.
 */
const line = (title: string, value: string, key?: string) => ({ title, value, key });
const subtotal = line('Subtotal', '$50.00', 'subtotal_amount');
const coupon = line('Harbor 10%', '-$5.00', 'coupon_discount_amount');
const credit = line('Store credit used', '-$2.00', 'store_credit_used');
const savings = line('Total Savings', '-$7.00', 'savings_discount_amount');
const tax = line('Tax', '$0.00', 'tax_amount');
const total = line('Total', '$43.00', 'total_amount');

it('puts all discounts together, where the first of them ends', () => {
  const group = { title: 'Discounts', discounts: [coupon, credit], total: savings };
  expect(buildDescriptors([subtotal, coupon, credit, savings, tax, total])).toEqual([subtotal, group, tax, total]);
  // The second coupon has a title already listed, so it is dropped despite its other value. The
  // credit joins the group from behind the tax, before which the group stands.
  expect(buildDescriptors([coupon, { ...coupon, value: '-$9.00' }, tax, credit, savings, total])).toEqual([
    group,
    tax,
    total,
  ]);
  // A savings total alone makes no group, and its line goes too.
  expect(buildDescriptors([subtotal, savings, total])).toEqual([subtotal, total]);
  expect(buildDescriptors([subtotal, coupon])).toEqual([subtotal]);
  expect(onlyNonZeros([subtotal, tax, total])).toEqual([subtotal, total]);
  expect(onlyNonZeros([tax], ['tax_amount'])).toEqual([tax]);
});

it('hides the discounts on request, but never what they save', async () => {
  show(PriceDescriptorsComponent, { priceDescriptors: buildDescriptors([subtotal, coupon, savings, total]) });
  // The label gains the word "discount" because the title lacks it.
  await expect.element(page.getByText('Harbor 10% discount')).toBeInTheDocument();
  await page.getByRole('button', { name: 'Click to hide the list of discounts' }).click();
  await expect.element(page.getByText('Harbor 10% discount')).not.toBeInTheDocument();
  await expect.element(page.getByText('-$7.00')).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Click to show' })).toHaveAttribute('aria-expanded', 'false');
});
