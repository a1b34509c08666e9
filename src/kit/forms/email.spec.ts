/*
 * Needs a browser's document, because `isEmail` lets an input element judge each text by type,
 * `required` and pattern together.
 */
import { expect, it } from 'vitest';
import { isEmail } from './email';

it.each([
  ['jane@x.io', true],
  ['jane@studio54.com', true],
  ["jane.o'neil+wine@mail.shop.co.uk", true],
  ['', false],
  ['jane@studio', false],
  ['jane.doe@studio', false],
  ['jane@studio.com,', false],
  ['jane doe@studio.com', false],
])('takes "%s" for an address: %s', (text, isOne) => {
  expect(isEmail(text)).toBe(isOne);
});
