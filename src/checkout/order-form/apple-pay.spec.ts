/*
 * Runs the order form in a browser against a faked server and a faked Apple Pay plugin, and checks
 * what reaches each of them. openOnPhone puts the plugin on the window, opens the form, waits
 * until ordering is possible and opens the payment row; chooseApplePay then picks and saves the
 * method. The tests differ in how the plugin answers, and judge by the recorded requests as well
 * as by the page.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type SentRequest, success } from '../../core/testing';
import type { ApplePayPlugin } from '../../shared/native-bridge';
import { card } from '../testing/open-checkout';
import { openForm } from '../testing/open-form';

const button = (name: string | RegExp) => page.getByRole('button', { name });
const payment = button(/^Payment/);
const placeOrder = button('Place Order');
const isOrder = ({ path }: SentRequest) => path === 'transactions';
/**
 * The saved methods are listed and added under the same path, so only the method tells the two
 * apart.
 */
const isStored = ({ path, method }: SentRequest) => path.endsWith('/payment_methods.json') && method === 'POST';

/**
 * The server gives this card only in its answer to the storing request. An order that pays with it
 * shows that the sheet's nonce was stored first.
 */
const fromSheet = { ...card('1881'), info: { card_type: 'ApplePay', last_4: '1881' } };

/** The form on a phone with this plugin, for an order whose total has a comma. */
async function openOnPhone(applePay?: ApplePayPlugin) {
  window.ostrelNativeBridge = { applePay };
  const opened = await openForm(
    {},
    {
      'transactions/get_total.json': () =>
        success({ price_descriptors: [{ key: 'total_amount', title: 'Total', value: '$1,234.50' }] }),
      'payments/customers/payment_methods.json': (request: SentRequest) =>
        success([card('4242', true), ...(isStored(request) ? [fromSheet] : [])]),
      'payments/customers/payment_methods/session_params.json': () =>
        success({ braintree_session_params: { client_token: 'fresh' } }),
    },
  );
  window.qzGlobalConfig!.paymentsConfig = { paymentGateway: 'braintree' };
  await expect.element(placeOrder).toBeEnabled();
  await payment.click();
  return opened;
}

async function chooseApplePay() {
  await button('Pay with ApplePay').click();
  await button('Save').click();
  await expect.element(payment).toHaveTextContent('Apple Pay');
}

// The bridge hangs on the window, which outlives a test; left there, one test's plugin would still
// be found in the next.
afterEach(() => delete window.ostrelNativeBridge);

it('asks for the total on the screen, and orders once with what the sheet gave, or not at all when it is closed', async () => {
  const paymentRequest = vi.fn<ApplePayPlugin['paymentRequest']>();
  const { server, isPlaced } = await openOnPhone({ initialize: (_token, success) => success('ready'), paymentRequest });
  await chooseApplePay();

  // Closing the sheet is no error to the shopper: the button works again, no alert appears, and
  // neither a payment method nor an order is sent.
  paymentRequest.mockImplementationOnce((_options, _success, failure) => failure({ cancelled: true }));
  await placeOrder.click();
  await vi.waitFor(() => expect(paymentRequest).toHaveBeenCalledOnce());
  await expect.element(placeOrder).toBeEnabled();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  expect(server.requests.some((request) => isOrder(request) || isStored(request))).toBe(false);

  paymentRequest.mockImplementationOnce((_options, success) => success('from-the-sheet'));
  // The second tap of the double click must change nothing: with the closed sheet from before,
  // that makes two sheets in all, then one stored method and one order.
  await placeOrder.dblClick();
  await isPlaced();
  expect(paymentRequest).toHaveBeenCalledTimes(2);
  // '$1,234.50' on the screen has to reach the sheet as '1234.50', without the sign and the comma.
  expect(paymentRequest.mock.lastCall![0]).toMatchObject({ itemName: 'Total', amount: '1234.50', currency: 'USD' });
  expect(server.requests.filter(isStored).map(({ body }) => body)).toMatchObject([
    { payment_gateway: 'braintree', payment_method_nonce: 'from-the-sheet' },
  ]);
  expect(server.requests.filter(isOrder).map(({ body }) => body)).toMatchObject([
    { customer: { payment_method: { payment_method_token: 'card-1881' } } },
  ]);
});

it('opens no sheet on a phone where Apple Pay does not start, and says so', async () => {
  const paymentRequest = vi.fn<ApplePayPlugin['paymentRequest']>();
  const { server } = await openOnPhone({ initialize: (_token, _success, failure) => failure('No'), paymentRequest });
  await chooseApplePay();
  await placeOrder.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('This device cannot make apple pay payments.');
  expect(paymentRequest).not.toHaveBeenCalled();
  expect(server.requests.some(isOrder)).toBe(false);
});

it('offers only cards on a phone without Apple Pay', async () => {
  await openOnPhone();
  // Waiting for the saved card first makes sure that the list is there; otherwise the missing
  // button would prove nothing.
  await expect.element(button(/4242/).last()).toBeVisible();
  await expect.element(button('Pay with ApplePay')).not.toBeInTheDocument();
});
