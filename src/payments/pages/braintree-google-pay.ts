/*
 * Sets up Google Pay on top of Braintree and returns the two objects a caller needs together:
 * Google's client, which draws the button and opens the sheet, and Braintree's instance, which
 * writes the request and reads the answer. Whatever goes wrong on the way rejects, so a caller
 * never gets half a pair.
 */
import { loadScript } from '../../shared/load-script';
import { settings } from '../../shared/settings';
import { type BraintreeClient, loadBraintree } from '../gateways/braintree';

export interface GooglePayment {
  readonly paymentMethodData: unknown;
}

interface GooglePayClient {
  isReadyToPay(request: object): Promise<{ readonly result: boolean }>;
  createButton(options: object): HTMLElement;
  prefetchPaymentData(request: object): void;
  loadPaymentData(request: object): Promise<GooglePayment>;
}

declare global {
  interface Window {
    google?: { readonly payments?: { readonly api: { PaymentsClient: new (options: object) => GooglePayClient } } };
  }
}

/** Google Pay for a store whose cards Braintree charges. Fails where the visitor has no card in it that can pay. */
export async function openGooglePay(loadsClient: Promise<BraintreeClient>, googleMerchantId: string) {
  if (!settings.googlePayScript) throw new Error('Google Pay is switched off.');
  // The client and both scripts load side by side. Google's script has to be in before
  // window.google is read below; its own result is not needed.
  const [client, { googlePayment }] = await Promise.all([
    loadsClient,
    loadBraintree('google-payment'),
    loadScript(settings.googlePayScript),
  ]);
  const payments = new window.google!.payments!.api.PaymentsClient({ environment: settings.googlePayEnvironment });
  const instance = await googlePayment.create({ client, googlePayVersion: 2, googleMerchantId });
  // This request is never paid. It only tells which payment methods Braintree accepts, so that
  // Google can be asked about just those.
  const { allowedPaymentMethods } = instance.createPaymentDataRequest({});
  const { result: isReady } = await payments.isReadyToPay({
    apiVersion: 2,
    apiVersionMinor: 0,
    allowedPaymentMethods,
    existingPaymentMethodRequired: true,
  });
  if (!isReady) throw new Error('No card in this wallet can pay here.');
  return { payments, instance };
}
