/*
 * Offers Google Pay and Apple Pay on a wallet page through Adyen's web library. Both go through
 * mountWallet(), which asks the page for a session, starts a checkout with it, then creates and
 * mounts the component; the wallets differ only in the options they add. Once the customer
 * authorizes the payment, the wallet's token and Adyen's data on the browser go to the page
 * through sendResult().
 */
import { type AdyenComponent, type AdyenSessionParams, loadAdyen } from '../gateways/adyen';
import { inCents } from '../wallets/wallet-protocol';
import { type PrepareWallet, type WalletPage, openWalletPage } from './wallet-page';

const TEST_MERCHANT = { gatewayMerchantId: 'NmpskaGbi_GTAPZmmevad_FYTL', merchantId: '50' };

/**
 * options gets a function that returns the component, not the component itself. It is called while
 * the arguments of checkout.create() are still being put together, when the constant has no value
 * yet and reading it would throw. The callbacks ask for it only after an authorization, when it is
 * there.
 */
async function mountWallet(
  page: WalletPage,
  type: 'googlepay' | 'applepay',
  options: (session: AdyenSessionParams, component: () => AdyenComponent) => object,
): Promise<void> {
  const session = (await page.askSession()) as AdyenSessionParams;
  // Has to wait for the session, which names the environment to load the library for.
  const createCheckout = await loadAdyen(session.environment);
  const checkout = await createCheckout({
    locale: 'en_US',
    environment: session.environment,
    clientKey: session.client_key,
    publicKey: session.public_key,
    session: { id: session.session_id, sessionData: session.session_data },
  });
  // Adyen counts in the smallest unit, so a total of 12.00 dollars is 1200 here, while Google
  // Pay's totalPrice below keeps the decimal form.
  const component: AdyenComponent = checkout.create(type, {
    amount: { value: inCents(page.total), currency: 'USD' },
    // With a session and no word of ours, the library would charge by itself, and the order once more.
    onSubmit: () => undefined,
    ...options(session, () => component),
  });
  // Only an explicit false is turned into this error; a rejection of isAvailable() passes to the
  // caller as it is.
  if ((await component.isAvailable()) === false) throw new Error('This wallet can’t pay here.');
  const place = document.createElement('div');
  page.showButton(place);
  component.mount(place);
}

/**
 * Builds a new object, so the wallet's payment is left unchanged. A component without state gives
 * an undefined riskData and no error.
 */
const withBrowser = (payload: object, { browserInfo, state }: AdyenComponent) => ({
  ...payload,
  browserInfo,
  riskData: state?.data?.riskData,
});

const prepareGooglePay: PrepareWallet = (page) =>
  mountWallet(page, 'googlepay', (session, component) => {
    // Decides two things that must agree: Google's environment and the merchant identifiers. Any
    // value other than 'test' counts as production and takes the identifiers from the session.
    const isTest = session.environment === 'test';
    const { google_pay_gateway_merchant_id: gatewayMerchantId, google_pay_merchant_id: merchantId } = session;
    return {
      environment: isTest ? 'TEST' : 'PRODUCTION',
      countryCode: 'US',
      apiVersion: 2,
      apiVersionMinor: 0,
      currencyCode: 'USD',
      totalPriceStatus: 'FINAL',
      totalPrice: page.total,
      totalPriceLabel: 'Total',
      assuranceDetailsRequired: true,
      allowedAuthMethods: ['PAN_ONLY', 'CRYPTOGRAM_3DS'],
      buttonColor: 'default',
      buttonType: 'buy',
      buttonSizeMode: 'fill',
      billingAddressRequired: true,
      billingAddressParameters: { format: 'FULL' },
      emailRequired: true,
      configuration: {
        merchantName: page.data.merchant_name,
        ...(isTest ? TEST_MERCHANT : { gatewayMerchantId, merchantId }),
      },
      // Google's token is already a string and goes out as it is; Apple's has to be encoded first.
      onAuthorized(payment: { readonly paymentMethodData: { readonly tokenizationData: { readonly token: string } } }) {
        page.sendResult(withBrowser(payment, component()), payment.paymentMethodData.tokenizationData.token);
      },
    };
  });

const prepareApplePay: PrepareWallet = (page) =>
  mountWallet(page, 'applepay', (session, component) => ({
    buttonType: 'buy',
    configuration: { merchantId: session.apple_pay_merchant_id, merchantName: page.data.merchant_name },
    requiredBillingContactFields: ['postalAddress'],
    // Apple's sheet waits for an answer, which succeed() gives as soon as sendResult() has
    // returned.
    onAuthorized(
      succeed: () => void,
      _fail: () => void,
      { payment }: { readonly payment: { readonly token: { readonly paymentData: unknown } } },
    ) {
      // paymentData is an object, so it is written as JSON and then as Base64, to give
      // sendResult() a single string as Google Pay does.
      page.sendResult(withBrowser(payment, component()), btoa(JSON.stringify(payment.token.paymentData)));
      succeed();
    },
  }));

void openWalletPage({ google_pay: prepareGooglePay, apple_pay: prepareApplePay });
