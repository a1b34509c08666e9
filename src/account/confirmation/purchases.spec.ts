/*
 * Checks confirmations as the buyer reads them, from the answered request to the text in a real
 * browser. The first table runs a record of each kind through sources, mappers and page. The
 * second calls earnedCredit directly, since its wordings depend on nothing but its arguments. The
 * last test rates the shop, loses the first submission and sends it again. Small builders supply
 * the records, and the tables override just the fields that matter to a case.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { LoyaltyProgram, OrderRecord } from '../../core/rest/answers';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { ConfirmationFeedbackComponent } from './confirmation-feedback.component';
import { DynamicConfirmationPageComponent } from './dynamic-confirmation-page.component';
import { earnedCredit } from './earned-credit';
import { confirmationFromProductOrder } from './purchase-mappers';

/**
 * The same amount in both measures: 24 gives 24 units and 2400 cents.
 */
const units = (amount: number) => ({ units: amount, cents: amount * 100, currency: 'USD' });
/**
 * The sender's address differs from the one in the gift card case, which is what makes Lou a
 * recipient.
 */
const people = { receiver: { id: 4, name: 'Quay Wines' }, sender: { email: 'ann@x.test' } };
/**
 * Spread into tickets, the charge and the subscription's invoice, so these pages have a summary to
 * show.
 */
const total = { payment_details: { price_descriptors: [{ title: 'Total', value: '$24.00' }] } };
/**
 * The price goes into the subtotal and the tax is 0, so the line costs exactly the given amount. A
 * price of 0 turns the ticket into an RSVP.
 */
const ticket = (price: number) => ({
  ...{ id: '123456789', ...people, ...total },
  order_items: [{ description: 'Port night', number_of_units: 2, subtotal_amount: units(price), tax_amount: units(0) }],
});
/**
 * One row with a quantity of 2, which the page is expected to call "1 Item".
 */
const bottle = (fields = {}) => [
  { product: { id: 1, name: 'House Red' }, option: {}, price: 12, quantity: 2, ...fields },
];
/**
 * The given fields come last and replace whole values: a new payment_receiver drops the time zone
 * set here. The creation time is 10 in the morning in New York, so the day is March 2nd there as
 * well.
 */
const order = (type: string, fields = {}): OrderRecord => ({
  ...{ id: '123456789', type, single_product_orders: bottle(), price_descriptors: [], delivery_window: 'Now' },
  created_at: '2026-03-02T15:00:00Z',
  payment_receiver: { timezone: 'America/New_York' },
  ...fields,
});
/**
 * Two lines name the first invoice by its outer number, A-1, and add up to 20 + 10.5 = 30.5, which
 * differs from its total of 30. The credit's id is "constructor" because a plain object inherits a
 * property of that name, so grouping by id must not mistake it for an entry.
 */
const charge = {
  ...{ id: '123456789', ...people, ...total, payment_date: '2026-03-02', payment_scheduled_for: '2026-03-05' },
  invoices: [
    { id: 'i1', external_invoice_id: 'A-1', total_amount: 30, invoice_state: 'partially_paid' },
    { id: 'constructor', total_amount: -6, is_credit: true },
  ],
  charge_items: [
    { description: 'Deposit', originating_invoice_reference: 'lref_x_A-1', subtotal_amount: units(20) },
    { description: 'Tax', originating_invoice_reference: 'lref_x_A-1', tax_amount: units(10.5) },
    { description: 'Credit', item_reference: 'lref_constructor', subtotal_amount: units(-6) },
  ],
};
/**
 * The plan has no cycle, which has to read as "Monthly". A later case adds "quarter".
 */
const subscription = {
  ...{ id: '123456789', offerer: people.receiver, subscriber: people.sender, invoice_for_current_period: total },
  plan_details: { friendly_name: 'Red of the month', display_amount: units(24) },
};

// Each row gives the kind, its record, the main heading, the word before "Details" and a piece of
// text that has to appear. The purchase orders differ in what happens to the stored bottle and in
// whether there is a price to sum up.
it.each<[PurchaseKind, object, string, string, string]>([
  ['products', order('shipping'), "THANK YOU! WE'VE RECEIVED YOUR SHIPPING ORDER #123456789", 'Shipping', '1 Item'],
  [
    'products',
    order('purchase_order', { single_product_orders: bottle({ stored_item_action: 'release_from_storage' }) }),
    "THANK YOU! WE'VE RECEIVED YOUR PURCHASE ORDER #123456789",
    'Purchase Order',
    'Delivery scheduled to Monday, March 2nd',
  ],
  [
    'products',
    order('purchase_order', {
      single_product_orders: bottle({ stored_item_action: 'release_from_storage' }),
      price_descriptors: [{ key: 'total_amount', title: 'Total', value: '$3.00' }],
    }),
    "THANK YOU! WE'VE RECEIVED YOUR PURCHASE ORDER #123456789",
    'Purchase Order',
    'SummaryTotal$3.00',
  ],
  [
    'products',
    order('purchase_order', {
      single_product_orders: bottle({ stored_item_action: 'put_in_storage' }),
      delivery_address: { full_address: '3 Quay Row' },
      payment_receiver: { name: 'Northgate' },
    }),
    "THANK YOU! WE'VE RECEIVED YOUR PURCHASE ORDER #123456789",
    'Purchase Order',
    'From Northgate Stays in storage at Northgate',
  ],
  ['gift-card', ticket(12), "THANK YOU! WE'VE RECEIVED YOUR EGIFT CARD ORDER #123456789", 'eGift Card', '2 x $12.00'],
  [
    'gift-card',
    { ...ticket(12), order_item_metadata: { to: 'Lou', email: 'lou@x.test', note: 'Cheers!' } },
    "THANK YOU! WE'VE RECEIVED YOUR EGIFT CARD ORDER #123456789",
    'eGift Card',
    'To: Lou / lou@x.test Gift Note: Cheers!',
  ],
  [
    'event',
    { ...ticket(12), order_item_metadata: { start_time: '2027-01-08T18:00', end_time: '2027-01-08T20:00' } },
    "THANK YOU! WE'VE RECEIVED YOUR EVENT TICKET ORDER #123456789",
    'Event Ticket',
    'On Fri, Jan 8, 2027, 6:00 PM - 8:00 PM',
  ],
  ['event', ticket(12), "THANK YOU! WE'VE RECEIVED YOUR EVENT TICKET ORDER #123456789", 'Event Ticket', '2 x $12.00'],
  ['event', ticket(0), "THANK YOU! WE'VE RECEIVED YOUR EVENT RSVP ORDER #123456789", 'Event Ticket', 'For 2 people'],
  [
    'wine-club',
    subscription,
    "THANK YOU! WE'VE RECEIVED YOUR SUBSCRIPTION ORDER #123456789",
    'Subscription',
    'Monthly x $24.00',
  ],
  [
    'wine-club',
    { ...subscription, plan_details: { ...subscription.plan_details, cycle: 'quarter' } },
    "THANK YOU! WE'VE RECEIVED YOUR SUBSCRIPTION ORDER #123456789",
    'Subscription',
    'Every quarter x $24.00',
  ],
  ['invoice', charge, 'THANK YOU FOR SCHEDULING YOUR PAYMENT', 'Payment', '1 Credit | 1 Invoice'],
  ['on-account-payment', charge, 'THANK YOU FOR SCHEDULING YOUR PAYMENT', 'Payment', 'Thursday, March 5, 2026'],
])('confirms %s', async (context, record, title, header, words) => {
  // The page starts without a customer, who follows once it is shown.
  openPage({}, '/order-confirmation');
  // The answer is the same record whatever is asked, so this does not check the address of a
  // request.
  recordRequests(() => success(record));
  const { element } = show(DynamicConfirmationPageComponent, { orderId: '123456789', orderContextType: context });
  // The business with id 9 is needed by invoices and payments on account, whose charges cannot be
  // requested without it. Setting it after show also covers a customer who becomes known late.
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 1, name: 'Ann', merchant: { id: 9 } }));
  await expect.element(page.getByRole('heading', { name: title })).toBeVisible();
  await expect.element(page.getByRole('heading', { name: `${header} Details` })).toBeVisible();
  // Blanks are folded into one, because the template's line breaks would otherwise split the
  // expected words. Polling gives the record time to arrive and be drawn.
  await expect.poll(() => element.textContent.replace(/\s+/g, ' ')).toContain(words);
  expect(element.textContent).not.toContain('missing');
  // Two cases have nothing to pay: the RSVP, and the released bottle without price descriptors.
  // The other released bottle costs $3.00, begins with other words and so must show its summary.
  const isFree = title.includes('RSVP') || words.startsWith('Delivery scheduled');
  expect(element.textContent.includes('Summary')).toBe(!isFree);
  if (context !== 'invoice') return;
  // The lines of an invoice count together, also when they name it by its outer number.
  const rows = [...element.querySelectorAll('tbody tr')].map((row) => row.textContent.replace(/\s+/g, ' ').trim());
  // The first row shows the invoice's total of 30 beside the 30.5 of its two lines. The second
  // shows the credit's id cut to eight characters and a negative amount.
  expect(rows).toEqual(['#A-1 InvoiceMar 2, 2026$30.00$30.50*', '#construc CreditMar 2, 2026-$6.00-$6.00']);
});

// All cases share a balance of 5 and 1.5 earned, so the total is 6.5. A minimum of 10 dollars is
// not reached. A limit of 5 turns 6.5 points into $5 off, and a factor of 10 with a minimum of 8
// leaves 1.5 points to go for $0.65.
it.each<[what: string, program: LoyaltyProgram, earned: string, use: string]>([
  ['dollars to spend', { allow_store_credit_use: true }, '2.5% Cashback and now have a total of $6.5', ''],
  [
    'dollars below the minimum',
    { allow_store_credit_use: true, minimum_store_credit_amount: 10 },
    '2.5% Cashback',
    'Once you reach $10',
  ],
  ['dollars that only count', {}, '$1.5 in store credit*', ''],
  [
    'points with a limit',
    { store_credit_points_mode: true, allow_store_credit_use: true, max_store_credit_to_apply_on_orders: 5 },
    '1.5 points*',
    '6.5 Points = $5 off',
  ],
  [
    'points below the minimum',
    {
      ...{ store_credit_points_mode: true, allow_store_credit_use: true },
      ...{ store_credit_points_factor: 10, minimum_store_credit_amount: 8 },
    },
    '1.5 points*',
    "You're 1.5 points away of getting $0.65 off",
  ],
])('says what an order earns in %s', (_, program, earned, use) => {
  // Credit used belongs to the price: 1.5 of 10 + 50 is 2.5%, whereas 1.5 of 10 alone would be
  // 15%.
  const credit = earnedCredit({ preApprovalStoreCredit: 1.5, totalAmount: 10, storeCreditUsed: 50 }, 5, program);
  expect(credit.earned).toContain(earned);
  // Any text starts with an empty one, so the second half is what proves that no use is mentioned
  // where none is expected.
  expect(credit.useText.startsWith(use) && Boolean(credit.useText) === Boolean(use)).toBe(true);
});

it('sends an opinion, and again when it got lost', async () => {
  openPage();
  // Read anew at each request, so switching it later changes the answers without another recorder.
  let isLost = true;
  const requests = recordRequests(() => (isLost ? refusal('No') : success()));
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 1, name: 'Ann' }));
  // The details come from the real mapper, and the number in "reviewable" below is that of this
  // order.
  show(ConfirmationFeedbackComponent, { confirmationDetails: confirmationFromProductOrder(order('delivery')) });
  const submit = page.getByRole('button', { name: 'Submit' });
  const rate = (question: string, rating: string) =>
    page.getByRole('group', { name: question }).getByRole('button', { name: rating }).click();
  await rate('The website meets my needs', '4');
  // One rating is not enough. The button has to wait for the second question.
  await expect.element(submit).toBeDisabled();
  await rate('The website is easy to use', '5');
  await submit.click();
  await expect.element(page.getByText('Feedback submission failed')).toBeVisible();
  isLost = false;
  // Nothing is rated again, so the second request can only carry the ratings if they outlived the
  // failure.
  await submit.click();
  await expect.element(page.getByText('Thanks for completing the survey!')).toBeVisible();
  // Other requests may be recorded too, so the reviews are picked out by their path. Two of them
  // means that the lost one was really sent.
  const sent = requests.filter(({ path }) => path.endsWith('reviews.json'));
  expect(sent).toHaveLength(2);
  // Compares the named fields and lets others pass. The question left open is expected as null,
  // not left out.
  expect(sent[1]!.body).toMatchObject({
    ratings: { the_website_meets_my_needs: 4, the_website_is_easy_to_use: 5 },
    answers: { how_could_we_improve: null },
    reviewable: 'lref_MultipleProductOrder_123456789',
    metadata: { contact_opt_in: false },
  });
});
