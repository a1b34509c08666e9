/*
 * Runs the whole checkout in a browser against recorded requests, for invoices and for payments on
 * account. `open` signs a customer in, answers requests from the variables above it and shows the
 * page; a test then clicks, types and compares what was sent, shown or kept in the address. The
 * answers are worked out when a request comes in, so a test can change `invoices`, `charges`,
 * `isSessionOver` or `business` midway and the next request sees it. A call of `pageExit.leave` is
 * the sign that a payment went through.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../../core/customer/customer-manager';
import type { InvoiceRecord } from '../../../core/rest/answers';
import { STORE, type SentRequest, openPage, recordRequests, refusal, show, success } from '../../../core/testing';
import { pageExit } from '../../../shared/leave-page';
import type { BillKind } from '../../../shared/purchase-kinds';
import { CheckoutComponent } from '../../page/checkout.component';
import { card } from '../../testing/open-checkout';
// Loaded ahead: the first checkout would wait for it while it is compiled, which takes its time here.
import '.';

const BUSINESS = { id: 12, name: 'Bar' };
/**
 * Floating point can leave a fraction of a cent, hence the rounding: 40.1 units become 4010 cents.
 */
const money = (units: number) => ({ cents: Math.round(units * 100), currency: 'USD', units });

const bill = (id: string, open_amount: number, more: Partial<InvoiceRecord> = {}): InvoiceRecord => ({
  id,
  invoice_state: 'open',
  total_amount: open_amount,
  open_amount,
  ...more,
});
/**
 * INV-1 is the beginning of INV-10, so a loose match of names would mix the two up. The others are
 * the special cases: one already paid, one that is unapplied cash, and one with a negative amount.
 */
const INVOICES = [
  bill('INV-1', 100),
  bill('INV-10', 40.1),
  bill('INV-2', 70, { invoice_state: 'paid' }),
  bill('INV-3', -30, { is_unapplied_cash: true }),
  bill('INV-4', -20),
];

type Amounts = Readonly<Record<string, string>>;
const amountsIn = ({ body }: SentRequest) => body!['invoices_and_amounts'] as Amounts;

/** Counts from what was sent. */
function totalOf(request: SentRequest) {
  // Amounts travel as text and are added up as numbers. Of each, 0.1 is split off as tax, so that
  // subtotal and tax still make up the amount. The total is printed without padding: 60 and 6.5
  // are shown as $66.5.
  const amounts = Object.entries(amountsIn(request)).map(([id, amount]) => [id, Number(amount)] as const);
  const total = money(amounts.reduce((sum, [, amount]) => sum + amount, 0));
  return success({
    line_items: amounts.map(([id, amount]) => ({
      number_of_units: 1,
      subtotal_amount: money(amount - 0.1),
      tax_amount: money(0.1),
      originating_invoice_reference: `lref_Invoice_${id}`,
    })),
    payment_details: { total_amount: total, price_descriptors: [{ title: 'Total', value: `$${total.units}` }] },
  });
}

/**
 * Shared by `open` and the tests. `beforeEach` resets what the answers depend on, and `open`
 * starts a new list of requests.
 */
let requests: SentRequest[];
let invoices: typeof INVOICES;
let settings: object;
/** Nothing while the list can't be had. */
let charges: object[] | undefined;
let isSessionOver: boolean;
let business: typeof BUSINESS;
beforeEach(() => {
  isSessionOver = false;
  business = BUSINESS;
  // Really leaving would take the test's own page away.
  vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  settings = { enabled: true, allow_partial_payments: true, allow_scheduled_payments: true };
  charges = [];
  invoices = INVOICES;
});

const sent = (call: string) => requests.filter(({ path }) => path.endsWith(call));
const button = (name: string | RegExp) => page.getByRole('button', { name });
/**
 * Without `exact` the field of INV-10 would match for INV-1 too.
 */
const field = (id: string) => page.getByRole('textbox', { name: `Amount to pay for #${id}`, exact: true });
const pay = button('Pay Invoice');

/**
 * `charge` runs when a payment is sent. Before it answers, refuses or throws, it may change the
 * variables, as a payment does on a real server.
 */
async function open(address: string, context: BillKind = 'invoice', charge = () => success({ id: '77' })) {
  localStorage.setItem('qz_currentEntityUserType', 'merchant_app_user');
  openPage(
    {
      portfolioMode: true,
      actualEntity: { id: 30, type: 'distributor' },
      paymentsConfig: { paymentGateway: 'braintree' },
    },
    address,
  );
  requests = recordRequests((request) => {
    const { path, query } = request;
    if (path.endsWith('current_user.json')) {
      const merchant_app_user = { id: 7, name: 'Theo', email: 'theo@bar.test', merchant: { merchant: business } };
      return success({ merchant_app_user });
    }
    if (path === 'payments/merchants/payment_methods.json') return success([card('4242', true)]);
    if (path.endsWith('entities/distributors/30.json')) {
      return success({ entity_metadata: { allowed_payment_method_types: ['card'] }, b2b_payment_settings: settings });
    }
    if (path === `merchants/${STORE}.json`) return success({ merchant: { id: STORE, display_name: 'Depot' } });
    // Has to come before the answers below, or the invoices would still be given out after the
    // session has ended.
    if (isSessionOver && path.includes('invoices')) return refusal('Please sign in.');
    if (path.endsWith('invoices/sent.json')) {
      // Gives back just the invoices that were asked for. An id that is in the address but not in
      // the list gets no answer, and no error either.
      const ids = query.filter(([key]) => key.includes('id_in')).map(([, id]) => id);
      const found = invoices.filter(({ id }) => ids.includes(id));
      return success({ invoices: found, invoice_count: found.length });
    }
    if (path.endsWith('get_total.json')) {
      // One invoice with nothing left open spoils the total for all that are asked with it. The
      // checkout has to drop it before it asks again.
      const isPaid = invoices.some(({ id, open_amount }) => !open_amount && id in amountsIn(request));
      return isPaid ? refusal('An invoice is paid already.') : totalOf(request);
    }
    if (path.endsWith('charges/sent.json')) {
      // A page of HTML with status 502 stands for a server that is down, which is something else
      // than an empty list of charges.
      return charges ? success({ charges }) : new Response('<h1>Back soon</h1>', { status: 502 });
    }
    if (/charge_invoices|on_account_payment/.test(path)) return charge();
    return success({});
  });
  // The customer has to be known before the page is shown, since the business whose invoices are
  // read comes from him.
  await TestBed.inject(CustomerManager).refreshCustomer();
  return show(CheckoutComponent, { merchantId: STORE, context });
}

// INV-1 is paid in part, 25 of 100, and 9999 for INV-10 is cut to the 40.1 that are open. The
// credit INV-4 goes along with 0 but is not counted in the heading, which says 2. `XY-9` and
// `utm_source` are read as ids like the rest, and are dropped because no invoice answers to them.
it('charges loaded invoices that can be paid, each with its own amount, and nothing else that an address names', async () => {
  await open('/checkout?checkoutType=invoices&INV-1=25&INV-10=9999&INV-2=70&INV-3=-30&INV-4=0&XY-9=5&utm_source=mail');
  await expect
    .element(page.getByText('Partially pay $25.00 towards the invoice - INV-1', { exact: true }))
    .toBeVisible();
  await expect.element(page.getByText('Pay $40.10 towards the invoice - INV-10', { exact: true })).toBeVisible();
  await expect.element(page.getByRole('heading', { name: '2 Invoices', exact: true })).toBeVisible();
  await pay.click();
  await vi.waitFor(() => expect(pageExit.leave).toHaveBeenCalledOnce());
  const [request] = sent('charge_invoices.json');
  expect(request!.body).toMatchObject({ payment_method_id: '4242', charge_at: null });
  expect(amountsIn(request!)).toEqual({ 'INV-1': '25', 'INV-10': '40.1', 'INV-4': '0' });
});

// 150 is more than the 100 that are open on INV-1, so its last good amount, 60, stays in the total
// while the button is blocked. The comma in 6,5 counts as a point, and 60 and 6.5 make $66.5.
it('pays nothing while one amount can’t be paid, whatever happens to the others', async () => {
  await open('/checkout?checkoutType=invoices&INV-1=60&INV-10=5');
  await expect.element(pay).toBeEnabled();
  await field('INV-1').fill('150');
  await field('INV-10').fill('6,5');
  await vi.waitFor(() => expect(amountsIn(sent('get_total.json').at(-1)!)).toEqual({ 'INV-1': '60', 'INV-10': '6.5' }));
  await expect.element(page.getByText('$66.5', { exact: true })).toBeVisible();
  await expect.element(pay).toBeDisabled();
  await button('Please check the amounts to pay').click();
  await expect.element(field('INV-1')).toHaveFocus();
  await field('INV-1').fill('100');
  await expect.element(pay).toBeEnabled();
  // The corrected amount has reached the address, which is where a reload would take it from.
  expect(location.search).toBe('?checkoutType=invoices&INV-1=100&INV-10=6.5');

  // Anchored at both ends, as the name of the button for INV-10 starts the same way.
  await button(/^Remove #INV-1$/).click();
  await expect.element(button('Remove #INV-10')).toHaveFocus();
  // The second half of a double click, under which the next row has come.
  document.activeElement!.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }));
  // INV-10 is still there: a click with a `detail` of 2 must not remove the row that moved up
  // under the pointer.
  expect(location.search).toBe('?checkoutType=invoices&INV-10=6.5');
});

// The list comes back empty, which gives another text than a list whose invoices can't be paid.
it('says for which business it knows no such invoice', async () => {
  await open('/checkout?checkoutType=invoices&XY-9=5');
  await expect.element(page.getByText('Invoice does not exist')).toBeVisible();
  await expect.element(page.getByText('For Bar')).toBeVisible();
});

// `someday` stays in the date field as it is and blocks the payment. Were it taken for no date,
// the customer would be charged at once although he had asked for a later day.
it('does not take a date that nobody can read for none', async () => {
  await open('/checkout?checkoutType=invoices&INV-1=100&chargeAt=someday');
  await expect.element(page.getByText('$100', { exact: true })).toBeVisible();
  await expect.element(pay).toBeDisabled();
  await button('Please check the payment date').last().click();
  await button('Pay now instead').click();
  await expect.element(pay).toBeEnabled();

  const date = page.getByLabelText('Payment date');
  await date.click();
  // A date that is only half typed blocks the payment as well.
  await userEvent.keyboard('12');
  await expect.element(pay).toBeDisabled();
  // Counted from today, so that the test does not age. `year` is next year: its first day is
  // accepted, while March of the year after is too far ahead.
  const year = new Date().getFullYear() + 1;
  await date.fill(`${year + 1}-03-05`);
  await expect.element(page.getByText(/^Please choose a day from/)).toBeVisible();
  await date.fill(`${year}-01-01`);
  await button(`Schedule payment for Jan 1, ${year}`).click();
  await vi.waitFor(() => expect(pageExit.leave).toHaveBeenCalledOnce());
  // What is sent is the start of the day in the store's time zone, written in UTC. East of
  // Greenwich that is still December 31.
  expect(sent('charge_invoices.json')[0]!.body!['charge_at']).toMatch(
    new RegExp(`^${year}-01-01T|^${year - 1}-12-31T`),
  );
});

// INV-6 has an empty amount in the address and a payment that is scheduled. It is sent with 0
// instead of its open 50, and the heading counts INV-1 alone.
it('fills in no amount that was paid or will be, and says so beside it', async () => {
  const payments = { payments_scheduled_for: ['2027-01-09'] };
  invoices = [bill('INV-1', 100), bill('INV-6', 50, { invoice_state: 'scheduled', ...payments })];
  await open('/checkout?checkoutType=invoices&INV-1=25&INV-6=');
  await expect.element(page.getByText('Payment scheduled for 01/09/2027')).toBeVisible();
  await expect.element(page.getByRole('heading', { name: '1 Invoice', exact: true })).toBeVisible();
  await pay.click();
  await vi.waitFor(() => expect(pageExit.leave).toHaveBeenCalledOnce());
  expect(amountsIn(sent('charge_invoices.json')[0]!)).toEqual({ 'INV-1': '25', 'INV-6': '0' });
  // Back leads to this address.
  expect(window.location.search).toBe('?checkoutType=invoices&INV-1=&INV-6=');
});

// Without partial payments the 25 in the address is raised to the full 100. Without scheduled
// payments `allowedDate` drops the date, and null is sent for it.
it('charges what is open, and at once, where the store allows nothing else', async () => {
  settings = { enabled: true };
  await open('/checkout?checkoutType=invoices&INV-1=25&chargeAt=2999-01-01');
  await expect.element(page.getByText('Pay $100.00 towards the invoice - INV-1')).toBeVisible();
  await pay.click();
  await vi.waitFor(() => expect(pageExit.leave).toHaveBeenCalledOnce());
  expect(sent('charge_invoices.json')[0]!.body).toMatchObject({
    invoices_and_amounts: { 'INV-1': '100' },
    charge_at: null,
  });
});

// Payment 1 was on the list before, so it can't be the one just sent, though it looks the same as
// 4. Of the new ones, 7 is scheduled, 6 has another card, 5 another amount, and 3 failed. That
// leaves 4.
it('finds a payment whose answer got lost, and takes no other one for it', async () => {
  const payment = (id: string, units: number, charge_state = 'succeeded', last_4 = '4242') => ({
    id,
    charge_state,
    payment_method: { info: { last_4 } },
    invoices: [],
    payment_details: { total_amount: money(units) },
  });
  settings = { enabled: true, allow_on_account_payment: true };
  charges = [payment('1', 20)];
  await open('/checkout?payment-id=on-account-payment', 'on-account-payment', () => {
    const others = [payment('7', 20, 'scheduled'), payment('6', 20, 'succeeded', '0054'), payment('5', 30)];
    charges = [...others, payment('4', 20), payment('3', 20, 'failed'), payment('1', 20)];
    // What `fetch` throws when the connection breaks. The payment was taken, but the page has no
    // answer.
    throw new TypeError('The line is cut.');
  });
  await page.getByRole('textbox', { name: 'Amount to pay' }).fill('20');
  await button('Place Payment').click();
  // The payment has to be looked up first, which may take longer than the usual wait of one
  // second.
  await vi.waitFor(() => expect(pageExit.leave).toHaveBeenCalledOnce(), 5_000);
  expect(vi.mocked(pageExit.leave).mock.calls[0]!.join()).toContain('order-id=4&order-context-type=on-account-payment');
  // Sending it a second time would charge the customer twice.
  expect(sent('on_account_payment.json')).toHaveLength(1);
});

// The note of the sent payment names INV-1 and the page now shows INV-10. The ids differ, so
// `beginNext` lets the customer go on instead of taking him to the result of the earlier payment.
it('says that an earlier payment was made, and goes on with the invoices that are on the page', async () => {
  const { remove } = await open('/checkout?checkoutType=invoices&INV-1=25', 'invoice', () => {
    charges = [{ id: '4', invoices: [{ id: 'INV-1' }], payment_details: { total_amount: money(25) } }];
    throw new TypeError('The line is cut.');
  });
  await pay.click();
  // The page may be removed once the payment has been taken, not before, or there would be nothing
  // to find.
  await vi.waitFor(() => expect(charges).toHaveLength(1));
  remove();
  history.replaceState(null, '', '/checkout?checkoutType=invoices&INV-10=40.1');
  show(CheckoutComponent, { merchantId: STORE, context: 'invoice' });
  await expect.element(page.getByText(/^Your earlier order has reached the store/)).toBeVisible();
  await expect.element(pay).toBeEnabled();
  expect(pageExit.leave).not.toHaveBeenCalled();
});

// The refused charge leads to a new reading of the invoices, after which the total is asked for
// INV-10 alone. The reason for the refusal has to outlast that reading.
it('goes on with the other invoices when one was paid elsewhere, and still says why nothing was charged', async () => {
  await open('/checkout?checkoutType=invoices&INV-1=100&INV-10=40.1', 'invoice', () => {
    // A new list, because `INVOICES` is shared with the other tests.
    invoices = INVOICES.map((one) => (one.id === 'INV-1' ? { ...bill('INV-1', 0), invoice_state: 'paid' } : one));
    return refusal('INV-1 can’t be paid.');
  });
  await pay.click();
  await expect.element(page.getByText('Paid already')).toBeVisible();
  await expect.element(pay).toBeEnabled();
  expect(amountsIn(sent('get_total.json').at(-1)!)).toEqual({ 'INV-10': '40.1' });
  await expect.element(page.getByText('INV-1 can’t be paid.')).toBeVisible();
});

it('goes on where it was once its reader has signed in again, but shows his invoices to no other business', async () => {
  await open('/checkout?checkoutType=invoices&INV-1=25', 'invoice', () => {
    isSessionOver = true;
    return refusal('Please sign in.');
  });
  await pay.click();
  // The second reading follows the refusal, and is refused too. What was on the page has to
  // survive that.
  await vi.waitFor(() => expect(sent('invoices/sent.json')).toHaveLength(2));
  isSessionOver = false;
  await TestBed.inject(CustomerManager).refreshCustomer();
  await expect.element(pay).toBeEnabled();
  await expect.element(field('INV-1')).toHaveValue('$25.00');

  // For another business the failed reading must not leave the invoices of Bar on the page, so the
  // failure is shown in their place.
  business = { id: 13, name: 'Pub' };
  isSessionOver = true;
  await TestBed.inject(CustomerManager).refreshCustomer();
  await expect.element(page.getByText('We couldn’t load your invoices.')).toBeVisible();
});

// The list of charges is read before a payment is sent. While it can't be had, a lost answer could
// not be cleared up later, so nothing is sent. Once the list is back, the same button works.
it('sends no payment that it could not find again', async () => {
  charges = undefined;
  await open('/checkout?checkoutType=invoices&INV-1=25');
  await pay.click();
  await expect.element(page.getByText(/nothing was charged/)).toBeVisible();
  expect(sent('charge_invoices.json')).toEqual([]);
  charges = [];
  await pay.click();
  await vi.waitFor(() => expect(pageExit.leave).toHaveBeenCalledOnce());
});
