/*
 * Three spellings of one address have to yield the same parameters.
 */
import { expect, it } from 'vitest';
import { StateAddress } from './state-address';

const address = new StateAddress('/map?{query_params:json}&{merchant_ids:string}');
/**
 * Plain query parsing would cut the record at its `&` and turn the `+` into a space.
 */
const query_params = { text: 'Gin & Tonic 50+' };
const text = JSON.stringify(query_params);

it.each([
  ['as it is', `/map?query_params=${text}&merchant_ids=1,2`],
  ['encoded', `/map?query_params=${encodeURIComponent(text)}&merchant_ids=1%2C2`],
  ['after the other one', `/map?merchant_ids=1,2&query_params=${text}`],
])('reads a record that a page wrote %s beside another parameter', (_how, written) => {
  expect(address.read(written)).toEqual({ query_params, merchant_ids: '1,2' });
});
