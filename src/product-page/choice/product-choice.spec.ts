/*
 * Checks how the choice of option and modifiers lives on through changes of option, cart lines and
 * moves between stores. The tests drive a real `ProductChoice` and compare what the page shows
 * with what is read from the product's option, as the two must agree.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { chosenModifiers } from '../../core/models/chosen-modifiers';
import { openPage, sampleProduct } from '../../core/testing';
import { ProductChoice } from './product-choice';

const seal = { id: 1, fee: 3, is_default: true };
const engraving = { id: 2, fee: 15, modifier_inputs: [{ key: 'line', value: '' }] };
/**
 * The default stands second, so a test that expects it cannot pass by taking the first one.
 */
const product_modifiers = [engraving, seal];

/**
 * The first row has no id of its own here; the tests reach it as 'Rye'.
 */
function open(record = sampleProduct('Rye', [{ product_modifiers }, { option_id: 'small', product_modifiers }])) {
  openPage({ productPageDisplayConfig: { showModifiers: true } });
  const choice = TestBed.configureTestingModule({ providers: [ProductChoice] }).inject(ProductChoice);
  choice.open(record);
  // A function, because choosing an option replaces the product: a value read once would belong to
  // the old one.
  const bought = () => chosenModifiers(choice.product()!.option);
  return { choice, record, bought };
}

it('counts the default modifier as chosen until the shopper says otherwise, also for the cart', () => {
  const { choice, record, bought } = open();
  expect([choice.modifiers(), bought()]).toEqual([[seal], [seal]]);
  choice.chooseModifiers([]);
  // An empty list is a choice, too. Choosing the same option again builds a new product, and the
  // default must not come back with it.
  choice.chooseOption('Rye');
  expect([choice.modifiers(), bought()]).toEqual([[], []]);
  // The record belongs to the caller, so the choice must not be written into it.
  expect(record.merchants![0]!.product_options![0]).not.toHaveProperty('selected_product_modifiers');
});

it('keeps what was chosen for each option, and the same product while a text is typed', () => {
  const { choice, bought } = open();
  const product = choice.product();
  const engraved = [{ ...engraving, modifier_inputs: [{ key: 'line', value: 'Anna' }] }];
  choice.chooseModifiers(engraved);
  // Compares identity: modifiers change on the product, while another option would make a new one.
  expect(choice.product()).toBe(product);
  choice.chooseOption('small');
  expect(choice.modifiers()).toEqual([seal]);
  choice.chooseOption('Rye');
  expect([choice.modifiers(), bought()]).toEqual([engraved, engraved]);
});

it('goes on with the line of a cart as it was bought', () => {
  const record = sampleProduct('Rye', [{ product_modifiers }, { option_id: 'small' }]);
  // Only the copied option carries the engraving; the store's own row does not. Its id is among
  // the store's options, so it is taken as it is.
  const option = { ...record.merchants![0]!.product_options![0], selected_product_modifiers: [engraving] };
  const { choice } = open({ ...record, option });
  expect(choice.modifiers()).toEqual([engraving]);
  choice.chooseOption('small');
  choice.chooseOption('Rye');
  expect(choice.modifiers()).toEqual([engraving]);
});

it('takes what was chosen along to the page of another store, once', () => {
  const { choice, record } = open();
  choice.chooseModifiers([{ ...engraving, modifier_inputs: [{ key: 'line', value: 'Anna' }] }]);
  choice.takeAlong();
  choice.open(sampleProduct('Rye', [{ merchant_id: 7, product_modifiers: [seal, { ...engraving, fee: 17 }] }]));
  // The text comes from the first store, the fee of 17 from the second.
  expect(choice.modifiers()).toEqual([{ ...engraving, fee: 17, modifier_inputs: [{ key: 'line', value: 'Anna' }] }]);
  // The first opening removed the stored choice, so this one starts with the default.
  choice.open(record);
  expect(choice.modifiers()).toEqual([seal]);
});

it('goes on with what was chosen at another store, as its own store sells it', () => {
  const litres = (quantity: number) => ({ size: { quantity, measure: 'l' } });
  const magnum = { option_id: 'magnum', option_params: litres(1.5), price: 64, product_modifiers };
  const record = sampleProduct('Rye', [{ option_params: litres(0.75), product_modifiers }, magnum]);
  // No store in the record has the id 'there', so the option is looked up by its size: 1.5 l leads
  // to the magnum, at 64 instead of 65.
  const elsewhere = { ...magnum, option_id: 'there', price: 65, selected_product_modifiers: [engraving] };
  const { choice } = open({ ...record, option: elsewhere });
  expect(choice.product()!.option).toMatchObject({ option_id: 'magnum', price: 64 });
  expect(choice.modifiers()).toMatchObject([engraving]);

  // Nothing is sold in 3 l, so the foreign option is dropped and the product falls back to 'Rye'.
  choice.open({ ...record, option: { ...elsewhere, option_params: litres(3) } });
  expect(choice.product()!.currentOptionId).toBe('Rye');
});
