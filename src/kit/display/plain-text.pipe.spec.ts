/*
 * Checks that paragraph and cell tags part words, and that a no-break space becomes plain.
 */
import { expect, it } from 'vitest';
import { PlainTextPipe } from './plain-text.pipe';

it('reads markup as people do', () => {
  const markup = '<p>Rum &amp; <b>Coke</b></p><table><tr><td>$5<td>$7</table>Two&nbsp;glasses';
  expect(new PlainTextPipe().transform(markup)).toBe('Rum & Coke $5 $7 Two glasses');
});
