/*
 * Checks the card service with the remote call mocked on window, and reads back what would have
 * reached the page around.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { openPage } from '../../core/testing';
import { PaymentWidgetService } from './payment-widget.service';

it('asks the page around for each change of a card, and never tells it a typed one', async () => {
  openPage();
  const call = vi.fn(() => Promise.resolve('done'));
  window.ostrelWidget = { utils: { remote_function: { call, register: () => undefined } } };
  const payments = TestBed.inject(PaymentWidgetService);
  const card = { token: 'b', default: true };
  // Two cards are marked as default and the last one wins, so 'b' is chosen over 'a'. Below, a
  // card without the mark gives 'new_card'.
  expect(payments.getDefaultToken([{ token: 'a', default: true }, card, { token: 'c' }])).toMatchObject({ token: 'b' });
  expect(payments.getDefaultToken([{ token: 'a' }])).toBe('new_card');

  await expect(payments.setDefaultCard({}, card)).resolves.toBe('done');
  await payments.createCreditCardToken({}, { nonce: 'n-1' });
  const typed = { nonce: 'n-2', number: '4111111111111111' };
  await expect(payments.createCreditCardToken({}, typed)).rejects.toThrow();
  // Two calls for three requests: the one with a number field was refused before anything was
  // sent.
  expect(call.mock.calls.map(([name, data]: unknown[]) => [name, data])).toEqual([
    ['Cart_setDefaultCreditCard', { card }],
    ['Cart_addCreditCard', { braintreeData: { nonce: 'n-1' } }],
  ]);
});
