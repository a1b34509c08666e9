/*
 * Drives the Google Pay frame in a browser with faked Google and Braintree globals, and checks
 * both directions of its talk with the page around it: the payment that goes out and the messages
 * that disable the button. The settings object is shared, so it is filled before each test and
 * restored afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { settings } from '../../shared/settings';
import { openGooglePayFrame } from './google-pay-frame';

/**
 * Loads without error and defines nothing, so the fakes on window stay in place.
 */
const EMPTY_SCRIPT = 'data:text/javascript,//';
/**
 * A copy, because the tests write into the settings object itself.
 */
const before = { ...settings };
const buy = page.getByRole('button', { name: 'Buy' });

beforeEach(() => {
  Object.assign(settings, { braintreeLibrary: EMPTY_SCRIPT, googlePayScript: EMPTY_SCRIPT });
  // The frame takes its client token from the address and shows no button without one.
  history.replaceState({}, '', '?client_token=abc');
  class PaymentsClient {
    isReadyToPay = async () => ({ result: true });
    prefetchPaymentData = () => undefined;
    loadPaymentData = async (request: { transactionInfo: { totalPrice: string } }) => ({
      paymentMethodData: { paid: request.transactionInfo.totalPrice },
    });
    createButton({ onClick }: { readonly onClick: () => void }) {
      const button = Object.assign(document.createElement('button'), { textContent: 'Buy', onclick: onClick });
      // The frame finds the button by this class; without it the messages below would change
      // nothing.
      button.className = 'gpay-card-info-container';
      return button;
    }
  }
  // Returns the request unchanged, so the total the frame asks for turns up again in the payment.
  const instance = { createPaymentDataRequest: (request: object) => request, parseResponse: async () => ({}) };
  Object.assign(window, {
    google: { payments: { api: { PaymentsClient } } },
    braintree: { client: { create: async () => ({}) }, googlePayment: { create: async () => instance } },
  });
});

afterEach(() => {
  Object.assign(settings, before);
  document.querySelector('#container')?.remove();
});

it('shows no button unless the platform has an identifier for it', async () => {
  await openGooglePayFrame();
  await expect.element(buy).not.toBeInTheDocument();
});

it('hands the payment to the page around it, which alone can turn the button off', async () => {
  Object.assign(settings, { googlePayFrameMerchantId: 'MERCHANT00000000' });
  // Replaced and not just watched, so nothing is really posted to the parent.
  const sent = vi.spyOn(window.parent, 'postMessage').mockReturnValue();
  await openGooglePayFrame();
  await buy.click();
  await vi.waitFor(() =>
    expect(sent).toHaveBeenCalledWith({ key: 'payment_token', value: [{ paid: '12.00' }] }, location.origin),
  );
  const say = (value: boolean, source: Window) =>
    window.dispatchEvent(
      new MessageEvent('message', { origin: location.origin, source, data: { key: 'isProcessingOrder', value } }),
    );
  // Origin and data are right, but the source is the frame's own window, so the button must stay
  // enabled.
  say(true, window);
  await expect.element(buy).toBeEnabled();
  say(true, window.parent);
  await expect.element(buy).toBeDisabled();
  say(false, window.parent);
  await expect.element(buy).toBeEnabled();
});
