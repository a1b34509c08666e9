import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CustomerManager } from '../../core/customer/customer-manager';
import { type SentRequest, STORE, refusal, show, success } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { CheckoutComponent } from './checkout.component';
import { card, openCheckout, openStore, orderIn, totalOf } from '../testing/open-checkout';

const button = (name: string | RegExp) => page.getByRole('button', { name });
const pay = page.getByRole('button', { name: 'Pay', exact: true });
const total = page.getByRole('definition').last();

const isOrder = ({ path }: SentRequest) => path === 'transactions';
const isTotal = ({ path }: SentRequest) => path.includes('get_total');

let leave: ReturnType<typeof vi.spyOn>;
beforeEach(() => {
  leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
});

it('places no order while its total is open, and charges what it shows', async () => {
  const { server } = await openCheckout();
  await button(/^Deliver it/).click();
  await expect.element(total).toHaveTextContent('$44.00');

  const totals: (() => void)[] = [];
  server.answers['transactions/get_total.json'] = async (request) => {
    await new Promise<void>((answer) => totals.push(answer));
    return totalOf(request);
  };
  await button(/^Tip/).click();
  await button(/^20%/).click();
  await expect.element(pay).toBeDisabled();
  await vi.waitFor(() => expect(totals).toHaveLength(1));
  await button(/^Tip/).click();
  await page.getByLabelText('Custom tip').fill('2,50');
  await vi.waitFor(() => expect(totals).toHaveLength(2));
  // The older answer comes last, and counts no more.
  totals[1]!();
  await expect.element(total).toHaveTextContent('$42.50');
  totals[0]!();
  await expect.element(page.getByLabelText('Custom tip')).toHaveValue('2,50');
  await expect.element(pay).toBeEnabled();
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  expect(orderIn(server.requests.find(isOrder)!)).toMatchObject({ tip: 2.5, offer_type: 'delivery' });
});

it('may be left before the code of the purchase has come', async () => {
  const { remove } = await openCheckout();
  remove();
  const lost = vi.fn();
  window.addEventListener('unhandledrejection', lost);
  const { element, remove: leaveAgain } = show(CheckoutComponent, { merchantId: STORE, context: 'products' });
  // As soon as it has begun.
  await new Promise((begun) => new MutationObserver(begun).observe(element, { childList: true }));
  leaveAgain();
  await new Promise((over) => setTimeout(over, 200));
  window.removeEventListener('unhandledrejection', lost);
  expect(lost).not.toHaveBeenCalled();
});

it.each([
  ['was placed', success({ order: { id: '501' } }), /^Your earlier order has reached the store/, 1],
  ['was turned down', refusal('No wine on Sundays.'), 'Your order was not placed. No wine on Sundays.', 0],
])('tells whoever has left it that his order %s, and leaves him where he is', async (_what, answer, words, sales) => {
  const { server, remove } = await openCheckout();
  server.answers[`merchants/${STORE}/order_history/501.json`] = () => success({ id: '501' });
  const counted = vi.spyOn(TestBed.inject(AnalyticsManager), 'purchase');
  await button(/^I'll pick it up/).click();
  let reply!: () => void;
  server.answers['transactions'] = () => new Promise((resolve) => (reply = () => resolve(answer)));
  await pay.click();
  await vi.waitFor(() => expect(reply).toBeDefined());
  remove();
  reply();
  await expect.element(page.getByText(words)).toBeVisible();
  await vi.waitFor(() => expect(counted).toHaveBeenCalledTimes(sales));
  expect(leave).not.toHaveBeenCalled();
});

it("shows on a merchant's page what was bought there, and has the carts of all its windows read anew", async () => {
  const { server, manager } = await openCheckout();
  const latestChange = () => localStorage.getItem('qz_cartChange');
  const before = latestChange();
  window.ostrelWidget = { hostName: 'https://shop.test' };
  server.answers['transactions'] = () => {
    server.carts.clear();
    return success({ order: { id: '501' } });
  };
  await button(/^I'll pick it up/).click();
  await pay.click();
  await expect.element(page.getByText('Your order is placed. One moment…')).toBeVisible();
  expect(document.querySelector('qz-elements\\.checkout-confirmation')).toMatchObject({ orderId: '501' });
  await vi.waitFor(() => expect(manager.totalNumberOfItemsInCart()).toBe(0));
  expect(latestChange()).not.toBe(before);
  expect(leave).not.toHaveBeenCalled();
});

it('sells nothing for a week in which the store is closed, and takes no gift card where there is no credit', async () => {
  const { server } = await openCheckout();
  server.answers['transactions/pickup_days.json'] = () => success([]);
  await button(/^I'll pick it up/).click();
  await expect.element(page.getByText('No times are open right now.')).toBeVisible();
  await expect.element(pay).toBeDisabled();
  await expect.element(page.getByPlaceholder(/promo code/i)).toBeVisible();
  await expect.element(page.getByPlaceholder(/gift card/i)).not.toBeInTheDocument();
});

it('says that it is on its way while the phone app still asks who is signed in', async () => {
  await openStore();
  window.qzGlobalConfig!.isMobileApp = true;
  vi.spyOn(TestBed.inject(CustomerManager), 'refreshCustomer').mockReturnValue(new Promise(() => undefined));
  show(CheckoutComponent, { merchantId: STORE });
  await expect.element(page.getByRole('status')).toHaveTextContent('Getting your checkout ready…');
});

it('has terms of the platform alone, as long as nobody says what the store is called', async () => {
  await openCheckout();
  await expect.element(page.getByText('I agree to the Ostrel Inc. terms and conditions')).toBeVisible();
});

it('opens on a page that learns late for which store it stands', async () => {
  const { server, remove } = await openCheckout();
  remove();
  const { actualEntity } = window.qzGlobalConfig!;
  window.qzGlobalConfig!.actualEntity = undefined;
  show(CheckoutComponent, { merchantId: STORE });
  await server.calm();
  await expect.element(page.getByText('Something went wrong')).not.toBeInTheDocument();
  window.qzGlobalConfig!.actualEntity = actualEntity;
  await expect.element(button(/^Deliver it/)).toBeVisible();
});

it('asks for one total, and for no further one because of what it brings along', async () => {
  const { server, remove } = await openCheckout();
  server.answers['merchants/preferred_merchants.json'] = () =>
    success({ merchants: [{ merchant: { id: STORE }, offer_types: { shipping: true } }] });
  await button(/^Deliver it/).click();
  await button(/^Shipping with Ground/).click();
  await expect.element(total).toHaveTextContent('$50.00');
  // The carts are read again.
  window.dispatchEvent(new Event('online'));
  await server.calm();
  await expect.element(page.getByText('Available for shipping')).toBeVisible();
  await new Promise((over) => setTimeout(over, 800));
  expect(server.requests.filter(isTotal)).toHaveLength(1);

  await page.getByPlaceholder(/^Order notes/).fill('<b>Ring</b> twice');
  await button(/^Air/).click();
  await expect.element(total).toHaveTextContent('$65.00');
  await expect.element(page.getByPlaceholder(/^Order notes/)).toHaveValue('<b>Ring</b> twice');
  await expect.element(button(/^Air/)).toHaveFocus();

  // After a reload the shopper finds his choice, and its price.
  remove();
  server.requests.length = 0;
  show(CheckoutComponent, { merchantId: STORE, context: 'products' });
  await expect.element(button(/^Shipping with Air/)).toBeVisible();
  await expect.element(total).toHaveTextContent('$65.00');
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  const sent = server.requests.filter((request) => isTotal(request) || isOrder(request));
  expect(sent.map((request) => orderIn(request).shipping_option)).toEqual(['air', 'air']);
});

it('keeps the chosen card through changes of the cart and the customer, and pays with it', async () => {
  const { server } = await openCheckout([card('4242', true), card('0054')]);
  await button(/^I'll pick it up/).click();
  await button(/^Payment: Visa \*\*\*\* 4242/).click();
  await button(/ending in 0054/).click();
  await button('Save').click();
  await button('Increase quantity').click();
  await expect.element(total).toHaveTextContent('$60.00');
  TestBed.inject(CustomerManager).updateCustomer();
  await server.calm();
  await expect.element(button(/^Payment: Visa \*\*\*\* 0054/)).toBeVisible();
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  const { customer } = server.requests.find(isOrder)!.body as { customer: object };
  expect(customer).toMatchObject({ payment_method: { payment_method_token: 'card-0054' } });
});

it('does not ask for the card again behind the phone number, once it was chosen', async () => {
  await openCheckout([card('4242'), card('0054')]);
  await button(/^Deliver it/).click();
  await button(/payment method/)
    .first()
    .click();
  await button(/ending in 0054/).click();
  await button('Save').click();
  await button(/^Phone number/).click();
  await button('Next').click();
  await expect.element(button(/^10%/)).toBeVisible();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

it('orders nothing once the last product is taken out', async () => {
  const { server } = await openCheckout();
  await button(/^I'll pick it up/).click();
  await expect.element(pay).toBeEnabled();
  await button('Delete item from the cart').click();
  await expect.element(page.getByText('Please add products to your cart')).toBeVisible();
  await expect.element(pay).not.toBeInTheDocument();
  expect(server.requests.some(isOrder)).toBe(false);
});

it('says that there is nothing to buy where an old address names a cart that is gone', async () => {
  await openStore();
  window.qzGlobalConfig!.behaviorConfig = { multiple_carts: true };
  show(CheckoutComponent, { merchantId: STORE, context: 'products', cartId: 99 });
  await expect.element(page.getByText('Please add products to your cart')).toBeVisible();
});

it('reads the cart anew when the store turns an order down: it may have changed on another device', async () => {
  const { server } = await openCheckout();
  await button(/^I'll pick it up/).click();
  await expect.element(total).toHaveTextContent('$40.00');
  server.answers['transactions'] = () => refusal('Red is not in your cart any more.');
  const cart = server.carts.get(String(STORE))!;
  server.carts.set(String(STORE), { ...cart, lines: cart.lines.map((line) => ({ ...line, quantity: 3 })) });
  await pay.click();
  await expect.element(total).toHaveTextContent('$60.00');
  // He pays the new total only once he has been told, and that stays until he does something himself.
  await expect.element(pay).toBeEnabled();
  const answer = page.getByText('Red is not in your cart any more.');
  await expect.element(answer).toBeVisible();
  await button('Increase quantity').click();
  await expect.element(answer).not.toBeInTheDocument();
});

it('says what the store turned down, leads to its step until that has changed, and begins the next order afresh', async () => {
  const { server, element } = await openCheckout([card('4242', true), card('0054')]);
  await button(/^I'll pick it up/).click();
  await button(/^Add note to the store/).click();
  await page.getByPlaceholder(/^Order notes/).fill('<img src=x onerror=alert(1)>');
  await expect.element(button('Add note to the store <img src=x onerror=alert(1)>')).toBeVisible();
  await page.getByPlaceholder('Add promo code').fill('NOPE');
  await button('Apply coupon').click();
  await expect.element(page.getByText("The coupon code NOPE isn't valid.")).toBeVisible();
  await expect.element(page.getByLabelText('Add promo code')).toHaveAccessibleDescription(/NOPE isn't valid/);
  await expect.element(pay).toBeDisabled();
  await button('Go on without it').click();
  await expect.element(total).toHaveTextContent('$40.00');

  server.answers['transactions'] = () => ({ ...refusal('No'), errors: ['payment_token is gone'] });
  await pay.click();
  const way = button('Please enter a valid payment method');
  await expect.element(way).toBeVisible();
  const title = element.querySelector('[data-hook=step-header-title-credit_card]')!;
  expect(title.className).toContain('faulty');
  // The total was asked for again: whoever pays by key is still there.
  await expect.element(pay).toHaveFocus();
  await way.click();
  await button(/ending in 0054/).click();
  await button('Save').click();
  await expect.element(way).not.toBeInTheDocument();
  expect(title.className).not.toContain('faulty');

  server.answers['transactions'] = () => success({ order: { id: '502' } });
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  expect(orderIn(server.requests.findLast(isOrder)!)).toMatchObject({ order_note: '<img src=x onerror=alert(1)>' });
  expect(sessionStorage.getItem('qz_checkoutChoices')).toBeNull();
});

it('shows an address that the store does not serve, and keeps the one that was chosen meanwhile', async () => {
  const { server } = await openCheckout();
  const answers: Record<string, () => void> = {};
  server.answers['merchants/preferred_merchants.json'] = async ({ query }) => {
    const id = query.find(([key]) => key === 'address[id]')![1];
    await new Promise<void>((answer) => (answers[id] = answer));
    return success({ merchants: id === '1' ? [] : [{ merchant: { id: STORE }, offer_types: { delivery: true } }] });
  };
  await button(/^Deliver it/).click();
  await vi.waitFor(() => expect(answers).toHaveProperty('1'));
  await button(/^To Home/).click();
  await button('2 Work Street').click();
  await vi.waitFor(() => expect(answers).toHaveProperty('2'));
  answers['2']!();
  answers['1']!();
  await expect.element(total).toHaveTextContent('$44.00');
  await expect.element(button(/^To Work/)).toBeVisible();
  await expect.element(button('1 Home Street')).toBeDisabled();
});

it.each([
  ['goes on by parcel where the store sends one', {}, '$50.00'],
  ['does not where only another store would', { shipping: false }, undefined],
])('%s, when nobody delivers there', async (_case, seller, price) => {
  const { server } = await openCheckout(undefined, false, seller);
  const offer_types = { delivery: true, shipping: true };
  server.answers['merchants/preferred_merchants.json'] = () =>
    success({ merchants: [{ merchant: { id: price ? STORE : 'another' }, offer_types }] });
  server.answers['transactions/get_total.json'] = (request) =>
    orderIn(request).offer_type === 'delivery' ? refusal('We do not deliver there.', 13) : totalOf(request);
  await button(/^Deliver it/).click();
  if (price) {
    await expect.element(total).toHaveTextContent(price);
    await pay.click();
    await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
    expect(orderIn(server.requests.find(isOrder)!)).toMatchObject({ offer_type: 'shipping' });
  } else {
    await expect.element(page.getByText('We do not deliver there.').first()).toBeVisible();
    await expect.element(pay).toBeDisabled();
  }
});

it('brings the focus back to an address that turns out to be too far away, once the next step is gone', async () => {
  const { server } = await openCheckout();
  let answer!: () => void;
  server.answers['merchants/preferred_merchants.json'] = async () => {
    await new Promise<void>((resolve) => (answer = resolve));
    return success({ merchants: [] });
  };
  await button(/^Deliver it/).click();
  await vi.waitFor(() => expect(answer).toBeDefined());
  await expect.element(button('Schedule Delivery')).toHaveFocus();
  answer();
  await expect.element(button('Choose a Delivery Address').first()).toHaveFocus();
});

it('names the missing address beside the button that pays, and leads to it', async () => {
  const { server } = await openCheckout();
  server.answers['merchants/preferred_merchants.json'] = () => success({ merchants: [] });
  await button(/^Deliver it/).click();
  const [step, hint] = [button('Choose a Delivery Address').first(), button('Choose a Delivery Address').nth(1)];
  await hint.click();
  await expect.element(step).toHaveAttribute('aria-expanded', 'true');
  await expect.element(step).toHaveFocus();
});

it('asks for the number and the birthday without which the store takes no order', async () => {
  const { server } = await openCheckout(undefined, false, { validate_date_of_birth_on_checkout: true });
  server.customer = { ...server.customer, phone_number: null };
  await TestBed.inject(CustomerManager).refreshCustomer();
  await button(/^I'll pick it up/).click();
  await expect.element(total).toHaveTextContent('$40.00');
  await expect.element(pay).toBeDisabled();
  await button('Add your phone number').nth(1).click();
  await page.getByLabelText('Phone number').fill('2125550123');
  await button('Add your birthday (required)').nth(1).click();
  await expect.element(pay).toBeDisabled();
  await page.getByLabelText('Please enter your birthday').fill('1988-04-12');
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  const { customer } = server.requests.find(isOrder)!.body as { customer: object };
  expect(customer).toMatchObject({ phone_number: '+12125550123', date_of_birth: '1988-04-12' });
});

it('takes no order that has become smaller than the store wants', async () => {
  await openCheckout();
  window.qzGlobalConfig!.minOrderItemQty = 2;
  await button(/^I'll pick it up/).click();
  await expect.element(pay).toBeEnabled();
  await button('Decrease quantity').click();
  await expect.element(page.getByText('Please add 1 more to checkout!')).toBeVisible();
  await expect.element(total).toHaveTextContent('$20.00');
  await expect.element(pay).toBeDisabled();
  await button('Increase quantity').click();
  await expect.element(pay).toBeEnabled();
});

it('takes no order of a guest whom the store could not reach', async () => {
  const { server } = await openCheckout([], true);
  server.answers['transactions/guest_customer_session.json'] = () =>
    success({ valid_token: true, guest_customer_token: 'g1' });
  await page.getByLabelText('Email Address').fill('zed@shop.test');
  await page.getByRole('button', { name: 'Pay With Google Pay', exact: true }).click();
  await expect.element(page.getByLabelText('Phone Number')).toHaveAccessibleDescription('Invalid phone number');
  const [way, message] = [
    button('Please fill in all required information'),
    page.getByText(/^Please fill in all/).last(),
  ];
  await expect.element(message).not.toHaveRole('button');
  await way.click();
  await expect.element(page.getByLabelText('Phone Number')).toHaveFocus();
  expect(server.requests.some(isOrder)).toBe(false);
});

it.each(['leaves', 'comes Back'])('orders nothing for a guest who %s while his address is checked', async (way) => {
  const { server, remove } = await openCheckout([], true);
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  server.answers['transactions/guest_customer_session.json'] = () =>
    success({ valid_token: true, guest_customer_token: 'g1' });
  await page.getByLabelText('Email Address').fill('zed@shop.test');
  await page.getByLabelText('Phone Number').fill('2125550123');
  await button(/^Deliver it/).click();
  const address = { Address: '27 Quay Row', City: 'Ellery', State: 'NY', 'Zip Code': '10987' };
  for (const [field, text] of Object.entries(address)) await page.getByLabelText(field, { exact: true }).fill(text);
  const wallet = page.getByRole('button', { name: 'Pay With Google Pay', exact: true });
  await expect.element(wallet).toBeEnabled();
  await page.getByLabelText('Address', { exact: true }).fill('28 Quay Row');
  // At once: the check takes a moment only.
  wallet.element().dispatchEvent(new MouseEvent('click', { bubbles: true }));
  if (way === 'leaves') remove();
  else window.dispatchEvent(new PageTransitionEvent('pagehide', { persisted: true }));
  await expect.element(page.getByText(/^Your order was not placed\. You left/)).toBeVisible();
  expect([open.mock.calls, server.requests.some(isOrder)]).toEqual([[], false]);
});

it('calls nothing missing that the store still looks at', async () => {
  const { server } = await openCheckout([], true);
  let answer!: () => void;
  server.answers['transactions/guest_customer_session.json'] = async () => {
    await new Promise<void>((resolve) => (answer = resolve));
    return success({ valid_token: false });
  };
  const missing = button('Add your contact details');
  await expect.element(missing).toBeVisible();
  await page.getByLabelText('Email Address').fill('zed@shop.test');
  await expect.element(missing).not.toBeInTheDocument();
  await vi.waitFor(() => expect(answer).toBeDefined());
  await expect.element(missing).not.toBeInTheDocument();
  answer();
  await expect.element(missing).toBeVisible();
});
