/*
 * Offers Google Pay and Apple Pay on a wallet page with Braintree as the gateway. Both create a
 * client from the page's session, show a button and open the wallet's sheet on a click; Braintree
 * then turns the wallet's answer into a nonce, which goes to the page together with the payment.
 * Google Pay takes its setup from openGooglePay(), while Apple Pay works with the browser's
 * ApplePaySession directly.
 */
import { settings } from '../../shared/settings';
import { type BraintreeClient, loadBraintree } from '../gateways/braintree';
import { openGooglePay } from './braintree-google-pay';
import { type PrepareWallet, type WalletPage, openWalletPage } from './wallet-page';

interface AppleSession {
  onvalidatemerchant: (event: { readonly validationURL: string }) => void;
  onpaymentauthorized: (event: { readonly payment: { readonly token: unknown } }) => void;
  begin(): void;
  abort(): void;
  completeMerchantValidation(answer: unknown): void;
  completePayment(status: number): void;
}

declare global {
  interface Window {
    /**
     * Optional, because browsers without Apple Pay do not define it.
     */
    ApplePaySession?: {
      new (version: number, request: object): AppleSession;
      canMakePayments(): boolean;
      readonly STATUS_SUCCESS: number;
      readonly STATUS_FAILURE: number;
    };
  }
}

const PLATFORM = 'Ostrel Inc';

async function loadBraintreeClient(page: WalletPage): Promise<BraintreeClient> {
  // For Braintree the session is just the client's authorization, so it is turned into a string
  // below. It is fetched while the library loads.
  const [authorization, { client }] = await Promise.all([page.askSession(), loadBraintree()]);
  return client.create({ authorization: String(authorization) });
}

const prepareGooglePay: PrepareWallet = async (page) => {
  // The client is passed on as a promise, so it loads at the same time as the Google Pay scripts.
  const { payments, instance } = await openGooglePay(loadBraintreeClient(page), settings.googlePayMerchantId);

  const pay = async () => {
    // Built anew on each click, with the total the page has at that moment.
    const request = instance.createPaymentDataRequest({
      transactionInfo: {
        countryCode: 'US',
        currencyCode: 'USD',
        totalPriceStatus: 'FINAL',
        totalPrice: page.total,
        totalPriceLabel: 'Total',
        checkoutOption: 'COMPLETE_IMMEDIATE_PURCHASE',
      },
      merchantInfo: { merchantName: PLATFORM, merchantId: settings.googlePayMerchantId },
    });
    // Added to the finished request, so the other parameters Braintree has set for its first
    // payment method are kept.
    Object.assign(request.allowedPaymentMethods[0].parameters, {
      billingAddressRequired: true,
      billingAddressParameters: { format: 'MIN', phoneNumberRequired: false },
    });
    payments.prefetchPaymentData(request);
    const payment = await payments.loadPaymentData(request);
    // The nonce is part of the result, so a failed parse ends pay() before anything is sent.
    page.sendResult(payment, (await instance.parseResponse(payment)).nonce);
  };
  page.showButton(
    payments.createButton({
      buttonColor: 'default',
      buttonType: 'buy',
      buttonSizeMode: 'fill',
      // After the sheet is closed, the button is there again.
      onClick: () => void pay().catch(() => undefined),
    }),
  );
};

const prepareApplePay: PrepareWallet = async (page) => {
  const Session = window.ApplePaySession;
  // Checked before anything is loaded: without Apple Pay the page shows the error, gets no button
  // and is not asked for a session.
  if (!Session?.canMakePayments()) return page.showError('Failed initiating Apple Pay payment');
  // All of the waiting is done before the button appears, because pay() has to create its session
  // within the click and cannot wait for a client then.
  const [client, { applePay }] = await Promise.all([loadBraintreeClient(page), loadBraintree('apple-pay')]);
  const instance = await applePay.create({ client });

  const pay = () => {
    // First thing in the click: later the browser refuses it.
    const session = new Session(
      3,
      instance.createPaymentRequest({
        total: { label: page.data.merchant_name, amount: page.total },
        requiredBillingContactFields: ['postalAddress'],
      }),
    );
    // Apple has the merchant confirmed before the customer can pay. Braintree fetches the
    // confirmation for the given address; if that fails, the sheet is closed and the page shows
    // the error, and another click starts a new session.
    session.onvalidatemerchant = ({ validationURL }) =>
      void instance.performValidation({ validationURL, displayName: PLATFORM }).then(
        (answer) => session.completeMerchantValidation(answer),
        () => {
          session.abort();
          page.showError('Failed initiating Apple Pay payment');
        },
      );
    // Success in the sheet means that Braintree has made a nonce of the token. If it cannot, the
    // sheet alone shows the failure and the page gets no result.
    session.onpaymentauthorized = ({ payment }) =>
      void instance.tokenize({ token: payment.token }).then(
        ({ nonce }) => {
          session.completePayment(Session.STATUS_SUCCESS);
          page.sendResult(payment, nonce);
        },
        () => session.completePayment(Session.STATUS_FAILURE),
      );
    // Comes last, since it opens the sheet and sets off the validation, for which the handlers
    // must already be in place.
    session.begin();
  };
  const button = document.createElement('button');
  button.type = 'button';
  button.className = 'apple-pay-button apple-pay-button-black apple-pay-button-with-text';
  // The button has no text of its own, so this label is what a screen reader announces.
  button.setAttribute('aria-label', 'Buy with Apple Pay');
  button.addEventListener('click', pay);
  page.showButton(button);
};

void openWalletPage({ google_pay: prepareGooglePay, apple_pay: prepareApplePay });
