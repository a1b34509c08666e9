/*
 * Checks the way from the server's settings to the form's terms and back, and which terms may be
 * saved. Both tests start from the same kept settings.
 */
import { expect, it } from 'vitest';
import type { AutoPayment } from '../../core/rest/answers';
import { type AutoPayTerms, areTermsValid, readTerms, termsToSend } from './auto-pay-terms';

/**
 * Has a negative offset, a second way that is switched off, and a criterion that the form does not
 * know, all of which must survive a change.
 */
const kept: AutoPayment = {
  enabled: true,
  enabled_setting: { due_date_offset: -5 },
  ransack_criteria: { open_amount_lt: 500, invoice_type_eq: 'regular_invoice' },
  settings: {
    due_date_offset: { due_date_offset: -5, enabled: true },
    day_of_month: { day_of_month: 15, enabled: false },
  },
};

it('keeps days before the due date and the distributor’s own criteria, whatever is changed', () => {
  const terms = readTerms(kept);
  expect(terms).toEqual({
    way: 'due_date_offset',
    values: { due_date_offset: '5', day_of_month: '15' },
    limit: '$500.00',
  });
  // Choosing another way moves the enabled flag but keeps the 5 days, sent as -5 again. The empty
  // limit removes open_amount_lt alone.
  const sent = termsToSend({ ...terms, way: 'day_of_month', limit: '' }, kept);
  expect(sent).toEqual({
    ransack_criteria: { invoice_type_eq: 'regular_invoice' },
    day_of_month: { day_of_month: 15, enabled: true },
    last_day_of_month: { enabled: false },
    due_date_offset: { due_date_offset: -5, enabled: false },
    creation_date_offset: { enabled: false },
  });
});

// Each change is laid over the kept terms, and given values replace the whole set. So
// creation_date_offset fails for lack of a number, and "-500" because the minus sign is refused.
it.each<[Partial<AutoPayTerms>, boolean]>([
  [{}, true],
  [{ limit: '' }, true],
  [{ limit: '$1,250.50' }, true],
  [{ limit: 'abc' }, false],
  [{ limit: '12 cases' }, false],
  [{ limit: '0' }, false],
  [{ limit: '-500' }, false],
  [{ way: undefined }, false],
  [{ way: 'last_day_of_month' }, true],
  [{ way: 'creation_date_offset' }, false],
  [{ values: { due_date_offset: '0' } }, true],
  [{ values: { due_date_offset: '1.5' } }, false],
  [{ values: { due_date_offset: '-2' } }, false],
  [{ way: 'day_of_month', values: { day_of_month: '0' } }, false],
])('can be saved: %j %s', (change, isValid) => {
  expect(areTermsValid({ ...readTerms(kept), ...change })).toBe(isValid);
});
