/*
 * Drives the picker from both sides: clicks must come out as a matcher, and a matcher given from
 * outside must come out as ticks.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { show } from '../../core/testing';
import { StoreTypePickerComponent } from './store-type-picker.component';

it('says which kinds of store are wanted, and ticks what somebody else wants', async () => {
  const { component, give } = show(StoreTypePickerComponent, { storeTypeMatcher: {} });
  const box = (name: string) => page.getByRole('checkbox', { name });
  await box('Buy Now').click();
  expect(component.storeTypeMatcher()).toEqual({ merchant_type: [], integrated: true });
  await box('Buy Now').click();
  expect(component.storeTypeMatcher()).toEqual({});
  // Clicked in the reverse order of the table, to show that the matcher follows the table.
  await box('Local Bars').click();
  await box('Local Stores').click();
  expect(component.storeTypeMatcher()).toEqual({
    merchant_type: [
      'Beer, Wine, and Liquor Stores',
      'Drinking Places (Alcoholic Beverages)',
      'Restaurants and Other Eating Places',
    ],
  });
  // Replaces the matcher as a parent would, so the two ticks made by clicks have to go.
  give({ storeTypeMatcher: { integrated: true } });
  await expect.element(box('Buy Now')).toBeChecked();
  await expect.element(box('Local Bars')).not.toBeChecked();
});
