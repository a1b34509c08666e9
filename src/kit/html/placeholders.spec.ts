/*
 * Checks in one template which values are put in, escaped by character code, and which
 * placeholders come back as they were written.
 */
import { expect, it } from 'vitest';
import { fillPlaceholders } from './placeholders';

it('puts in texts and numbers that the record itself has, and never markup', () => {
  // An object and null count as no value, and `constructor` is merely inherited.
  const values = { name: 'Salt & <b>Rye</b>', amount: 5, address: {}, gone: null };
  expect(fillPlaceholders('{{ name }}, {{amount}} {{address}} {{gone}} {{constructor}} {{}}', values)).toBe(
    'Salt &#38; &#60;b&#62;Rye&#60;/b&#62;, 5 {{address}} {{gone}} {{constructor}} {{}}',
  );
});
