/*
 * Checks how a day's two times read as one line, or as "Closed".
 */
import { expect, it } from 'vitest';
import { span } from './clock-text';

it.each([
  ['16:00', '02:00', '4:00 pm - 2:00 am'],
  ['00:00', '00:00', 'Closed'],
  ['', null, 'Closed'],
])('reads a day from %s to %s', (opening, closing, text) => {
  expect(span({ opening, closing })).toBe(text);
});
