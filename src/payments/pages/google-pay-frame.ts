/*
 * Puts a Google Pay button on a page that is embedded in another one, and passes the payment to
 * that outer page by postMessage. openGooglePayFrame() first checks that it has a merchant
 * identifier, a client token and the origin of the embedder; showButton() then builds the client,
 * the wallet and the button in this order. In return the outer page reports whether it is
 * processing an order, which turns the button off and on.
 */
import { embeddingOrigin } from '../../shared/embedding-sites';
import { Logger } from '../../shared/logger';
import { settings } from '../../shared/settings';
import { type BraintreeClient, loadBraintree } from '../gateways/braintree';
import { openGooglePay } from './braintree-google-pay';

/** What the sheet shows, whatever the page around this one sells. */
const TRANSACTION = {
  displayItems: [
    { label: 'Subtotal', type: 'SUBTOTAL', price: '11.00' },
    { label: 'Tax', type: 'TAX', price: '1.00' },
  ],
  countryCode: 'US',
  currencyCode: 'USD',
  totalPriceStatus: 'FINAL',
  totalPrice: '12.00',
  totalPriceLabel: 'Total',
  checkoutOption: 'COMPLETE_IMMEDIATE_PURCHASE',
} as const;

/**
 * Logs a failure and returns undefined, so showButton() can stop quietly and the same failure is
 * not logged again further up.
 */
async function createClient(authorization: string): Promise<BraintreeClient | undefined> {
  try {
    const { client } = await loadBraintree();
    return await client.create({ authorization });
  } catch (failure) {
    Logger.error("Can't create braintree client", failure);
    return undefined;
  }
}

/** The page around this one turns the button off while it is at work on an order. */
function setProcessing(isProcessing: boolean): void {
  const button = document.querySelector<HTMLButtonElement>('.gpay-card-info-container');
  // Google's library draws the button, so it is looked up anew for each message; if there is none,
  // the message has no effect.
  if (!button) return;
  button.disabled = isProcessing;
  button.style.cursor = isProcessing ? 'default' : 'pointer';
  button.style.opacity = isProcessing ? '0.5' : '1';
}

async function showButton(merchantId: string, authorization: string, embedder: string): Promise<void> {
  const client = await createClient(authorization);
  if (!client) return;
  // The client is awaited beforehand, so that its failure is dealt with above; openGooglePay()
  // still expects a promise.
  const { payments, instance } = await openGooglePay(Promise.resolve(client), merchantId);

  const pay = async () => {
    const request = instance.createPaymentDataRequest({
      transactionInfo: TRANSACTION,
      merchantInfo: { merchantName: 'Example Merchant', merchantId },
    });
    payments.prefetchPaymentData(request);
    const payment = await payments.loadPaymentData(request);
    // A failed parse is logged and does not hold the payment back, because the message carries the
    // wallet's own paymentMethodData and not the parsed result.
    await instance
      .parseResponse(payment)
      .catch((failure: unknown) => Logger.error('after loadPaymentData with error', failure));
    // With the embedder's origin as target, the browser drops the message if the parent shows a
    // page of another origin.
    window.parent.postMessage({ key: 'payment_token', value: [payment.paymentMethodData] }, embedder);
  };
  const container = document.createElement('div');
  container.id = 'container';
  container.style.width = '95%';
  container.append(
    payments.createButton({
      buttonColor: 'default',
      buttonType: 'buy',
      buttonSizeMode: 'fill',
      // Closing the sheet rejects loadPaymentData() too, so it also ends here as a log entry, and
      // the button can be clicked again.
      onClick: () => void pay().catch((failure: unknown) => Logger.error('Google pay error', failure)),
    }),
  );
  document.body.append(container);
  window.addEventListener('message', ({ origin, source, data }) => {
    // The origin alone is not enough: if both pages share one, a message from this very window
    // would pass as well.
    if (origin !== embedder || source !== window.parent) return;
    // data can be null, and taking fields out of null would throw.
    const { key, value } = (data ?? {}) as { readonly key?: unknown; readonly value?: unknown };
    // Only a real true disables the button; false, a missing value or the text 'true' enables it.
    if (key === 'isProcessingOrder') setProcessing(value === true);
  });
}

/** Shows a "buy" button of Google Pay to the page around this one, which gets the payment. Strangers get no button. */
export async function openGooglePayFrame(): Promise<void> {
  const merchantId = settings.googlePayFrameMerchantId;
  const authorization = new URLSearchParams(window.location.search).get('client_token');
  const embedder = embeddingOrigin();
  // If one of the three is missing the page stays empty, and nothing is logged.
  if (!merchantId || !authorization || !embedder) return;
  try {
    await showButton(merchantId, authorization, embedder);
  } catch (failure) {
    Logger.error('Google pay error', failure);
  }
}
