/*
 * Checks the amount that a wallet charges, the payment data that travels in the pop-up's address,
 * and how the checkout opens that window or refuses to. The window is a stub, so no wallet or
 * processor takes part.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { CustomerModel } from '../../core/models/customer';
import { openPage } from '../../core/testing';
import { WalletPaymentsService } from './wallet-payments.service';
import { type PaymentData, decodePaymentData, encodePaymentData, getTotalPrice, inCents } from './wallet-protocol';

it.each([
  ['$1,234,567.89', '1234567.89', 123_456_789],
  ['$19.99', '19.99', 1999],
  ['$0.00', undefined, undefined],
  ['Free', undefined, undefined],
])('charges %s', (value, total, cents) => {
  // The line titled exactly "Total" has to win over the lower-case one before it. Where its value
  // is zero or no number, the result is nothing, not the other line's 5.00.
  const amount = getTotalPrice([
    { title: 'total', value: '$5.00' },
    { title: 'Total', value },
  ]);
  expect(amount).toBe(total);
  expect(amount && inCents(amount)).toBe(cents);
  expect(getTotalPrice([{ key: 'total_amount', title: 'Order Total', value }])).toBe(total);
});

// `btoa` throws on characters beyond one byte, such as those in this name, so they have to be
// percent-encoded first. A lone percent sign can't be decoded and gives nothing.
it('hands names of any script to the payment window', () => {
  const data: PaymentData = {
    price_descriptors: [{ title: 'Total', value: '$5.00' }],
    wallet_type: 'google_pay',
    timestamp: '2027-01-01T00:00:00.000Z',
    merchant_name: 'Żubrówka & 酒 <b>',
    origin: 'https://shop.example',
  };
  expect(decodePaymentData(`?payment-data=${encodePaymentData(data)}`)).toEqual(data);
  expect(decodePaymentData('?payment-data=%')).toBeUndefined();
});

it('tells the payment window from whom one buys, without the details of a line, and hears when it is closed', async () => {
  openPage({ siteName: 'The Shop', paymentsConfig: { paymentGateway: 'adyen' } });
  // Already closed, so the first look of the timer ends the wait without any message.
  const open = vi.spyOn(window, 'open').mockReturnValue({ closed: true, close: () => undefined } as Window);
  const lines = [
    { title: 'Total', value: '$5.00' },
    { title: '• Bottle deposit', value: '$0.05' },
  ];
  const wallets = TestBed.inject(WalletPaymentsService);
  const nothing = wallets.initiateWalletPayment([{ title: 'Total', value: '$0.00' }], new CustomerModel(), 'apple_pay');
  await expect(nothing).rejects.toThrow('There is nothing left to pay with Apple Pay');
  expect(open).not.toHaveBeenCalled();

  const payment = wallets.initiateWalletPayment(lines, new CustomerModel(), 'apple_pay');
  await expect(payment).rejects.toThrow('Payment window was closed, please try again');
  // The first recorded call belongs to the second payment, since the one for $0.00 was refused
  // before a window opened.
  const address = new URL(String(open.mock.calls[0]![0]));
  expect(address.pathname).toBe('/unified_payments_adyen.html');
  expect(decodePaymentData(address.search)).toMatchObject({
    site_name: 'The Shop',
    wallet_type: 'apple_pay',
    price_descriptors: [lines[0]],
  });
});
