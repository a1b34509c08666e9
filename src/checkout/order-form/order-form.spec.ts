/*
 * Drives the checkout form through the browser against a test server, and checks both what the
 * page shows and which requests went out. Each test first opens the form with openForm, which
 * takes customer fields and answers keyed by path; a test may also swap an answer later through
 * server.answers. The sums on the page follow from a cart that comes to $40 before tip and
 * shipping. Where the content of an order matters, isPlaced is awaited before the recorded request
 * is read.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { OrderState } from '../../core/cart/order/order-state';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { STORE, type SentRequest, refusal, success } from '../../core/testing';
import { laterDay, storeDay, storeTime } from '../../shared/store-time';
import { orderIn, totalOf } from '../testing/open-checkout';
import { openForm } from '../testing/open-form';

const button = (name: string | RegExp) => page.getByRole('button', { name });
const costs = page.getByRole('region', { name: 'What it costs' });
const placeOrder = page.getByRole('button', { name: 'Place Order' });
const isTotal = ({ path }: SentRequest) => path.includes('get_total');
/**
 * The whole path has to match, since requests such as transactions/get_total.json begin with the
 * same word and order nothing.
 */
const isOrder = ({ path }: SentRequest) => path === 'transactions';
/** A time of the coming days, on the clock that the page shows. */
const windowIn = (days: number, time: string) => {
  // Windows of one day differ by their start alone: windowIn(2, '14:30') runs from 14:30 to 17:00
  // on the day after tomorrow.
  const day = laterDay(storeDay(new Date()), days);
  return { start: storeTime(day, time), end: storeTime(day, '17:00') };
};

it('orders exactly what is on the screen, whatever was chosen before', async () => {
  const { server, isPlaced } = await openForm();
  await expect.element(costs).toHaveTextContent(/Total ?\$44\.00/);
  // The tip in force at first is $4, hence $44. A share of 20% on $40 makes it $8, hence $48.
  await button(/^20%/).click();
  await expect.element(costs).toHaveTextContent(/Total ?\$48\.00/);
  // Nobody tips who brings nothing, and the tip is still there for the next one who does.
  await button(/Pickup$/).click();
  await expect.element(costs).toHaveTextContent(/Total ?\$40\.00/);
  // A parcel takes no tip either, so $50 is the cart and $10 for shipping. Air puts $25 in place
  // of the $10, which gives $65.
  await button(/Shipping$/).click();
  await expect.element(costs).toHaveTextContent(/Total ?\$50\.00/);
  await button(/^Shipping Method/).click();
  await button('Air - $25.00').click();
  await expect.element(costs).toHaveTextContent(/Total ?\$65\.00/);
  // Tips are kept by offer type, so the $8 chosen for a delivery counts again, while the $25 for
  // the parcel is gone.
  await button(/Delivery$/).click();
  await expect.element(costs).toHaveTextContent(/Total ?\$48\.00/);

  // Filling the field does not put the code into the cart yet, and an order now would silently go
  // out without the discount.
  await page.getByLabelText('Promo Code').fill('NOPE');
  await placeOrder.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('You have an unapplied Promo Code.');
  // Once applied, the code is part of what the server counts. Its refusal keeps the button
  // disabled until the code is cleared.
  await button('Apply').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('The coupon NOPE is not valid.');
  await expect.element(placeOrder).toBeDisabled();
  await button('Clear').click();
  await expect.element(placeOrder).toBeEnabled();
  expect(server.requests.some(isOrder)).toBe(false);

  // The spy has to be in place before the click, or the event of the order would go by unseen.
  const track = vi.spyOn(TestBed.inject(AnalyticsManager), 'trackEvent');
  // A double click must still leave one order, which the length below proves.
  await placeOrder.dblClick();
  await isPlaced();
  expect(track).toHaveBeenCalledWith(expect.objectContaining({ category: 'Confirmation', action: 'success' }));
  const orders = server.requests.filter(isOrder);
  expect(orders).toHaveLength(1);
  // The order has to carry the same terms as the last total that was asked for, so the price on
  // the screen belongs to what is bought.
  expect(orderIn(orders[0]!)).toEqual(orderIn(server.requests.findLast(isTotal)!));
  expect(orderIn(orders[0]!)).toMatchObject({ offer_type: 'delivery', tip: 8, order_note: 'Please knock' });
  expect(orders[0]!.body).toMatchObject({ customer: { payment_method: { payment_method_token: 'card-4242' } } });
});

it('orders nothing while it costs something else than the screen says', async () => {
  // Each request for a total parks its resolver here, so the test decides when and in which order
  // the answers arrive.
  const held: (() => void)[] = [];
  const lines = ['down', 'up'];
  const { server } = await openForm(
    {},
    {
      'transactions/order_options.json': () => {
        // The first request for the options fails and takes 'down' off the list. The second finds
        // 'up', and later ones an empty list, so they succeed.
        if (lines.shift() === 'down') throw new Error('No line');
        return success({ order_options: [] });
      },
      'transactions/get_total.json': async (request: SentRequest) => {
        // The request is held together with its answer: the first would come to $44 with the old
        // tip, the second to $48 with the new one.
        await new Promise<void>((answer) => held.push(answer));
        return totalOf(request);
      },
    },
  );
  await expect.element(page.getByRole('alert')).toHaveTextContent('Failed retrieving checkout options');
  await button('Try again').click();
  await vi.waitFor(() => expect(held).toHaveLength(1));
  await expect.element(placeOrder).toBeDisabled();
  await button(/^20%/).click();
  await vi.waitFor(() => expect(held).toHaveLength(2));
  // The newer question is answered first, and its $48 may be shown at once although the older one
  // is still open.
  held[1]!();
  await expect.element(costs).toHaveTextContent(/Total ?\$48\.00/);
  // The older answer comes last, and counts no more.
  held[0]!();
  // The late answer needs time to arrive, or the check below would pass before it could have
  // overwritten anything.
  await server.calm();
  await expect.element(costs).toHaveTextContent(/Total ?\$48\.00/);
  await expect.element(placeOrder).toBeEnabled();
});

it('asks for a time where nothing can come at once, and sends it back as the store gave it', async () => {
  const windows = ['14:00', '14:30'].map((time) => windowIn(2, time));
  const { server, isPlaced } = await openForm({}, { 'transactions/delivery_times.json': () => success(windows) });
  await expect.element(page.getByRole('dialog')).toHaveTextContent('Schedule Delivery');
  // Closing the dialog without a choice leaves the order without a time, so the page has to say so
  // and keep the button disabled.
  await button('close-minimum-warning').click();
  await expect.element(page.getByText('Please choose the time.')).toBeVisible();
  await expect.element(placeOrder).toBeDisabled();
  await button(/^Schedule/).click();
  // Of the two windows only the one from 14:30 has a label with :30 before the dash, so this picks
  // windows[1].
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /:30 [AP]M - / })
    .click();
  await expect.element(placeOrder).toBeEnabled();
  await placeOrder.click();
  await isPlaced();
  expect(orderIn(server.requests.find(isOrder)!)).toMatchObject({ delivery_window: windows[1] });
});

it('asks for no time of a delivery once the customer has chosen to pick it up', async () => {
  const hour = new Date(Date.now() + 2 * 86_400_000).toISOString();
  const answer = () => success([{ start: hour, end: hour }]);
  await openForm({}, { 'transactions/delivery_times.json': answer });
  await expect.element(button(/Pickup$/)).toBeVisible();
  // The element is fetched before the dialog opens and clicked directly in the DOM, since a click
  // through the page would have to get past the dialog lying over it.
  const pickUp = button(/Pickup$/).element() as HTMLElement;
  await expect.element(page.getByRole('dialog')).toHaveTextContent('Schedule Delivery');
  // His tap came while the question was loading.
  pickUp.click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  await expect.element(costs).toHaveTextContent(/Total ?\$40\.00/);
  await expect.element(placeOrder).toBeEnabled();
});

it('asks for no time of a delivery that has just given way to a pick-up', async () => {
  // Only the interval functions are faked. Promises and timeouts go on as usual, so the form can
  // still load and the page can still be awaited.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  await openForm({}, { 'transactions/delivery_times.json': () => success([windowIn(2, '14:00')]) });
  const open = vi.spyOn(TestBed.inject(DialogOpener), 'open');
  await expect.element(costs).toHaveTextContent(/Total ?\$44\.00/);
  // Nothing is awaited between this click and the tick of one second, so the tick meets a form
  // that had no chance to settle asynchronously on the pick-up.
  (button(/Pickup$/).element() as HTMLElement).click();
  vi.advanceTimersByTime(1000);
  await expect.element(costs).toHaveTextContent(/Total ?\$40\.00/);
  expect(open).not.toHaveBeenCalled();
});

it('says which rows are missing, and takes away a coupon that the order is too small for', async () => {
  // The refusal also carries its text in a list of errors, and it is given only while a coupon is
  // in the request. Without the coupon the total is $44 again.
  const tooSmall = { ...refusal('This coupon works from $50.', 9), errors: ['This coupon works from $50.'] };
  const { server } = await openForm(
    { phone_number: '', billing_address: {} },
    {
      'transactions/get_total.json': (request: SentRequest) => (orderIn(request).coupon ? tooSmall : totalOf(request)),
    },
  );
  // Missing rows don't disable the button. The click leads to the first of them instead, and the
  // phone comes before the billing address in the form's list.
  await expect.element(placeOrder).toBeEnabled();
  await placeOrder.click();
  await expect.element(page.getByLabelText('Phone')).toHaveFocus();
  expect(server.requests.some(isOrder)).toBe(false);
  await page.getByLabelText('Promo Code').fill('BIG');
  await button('Apply').click();
  await expect.element(page.getByRole('dialog')).toHaveTextContent('This coupon works from $50.');
  await button('Remove the coupon').click();
  await expect.element(costs).toHaveTextContent(/Total ?\$44\.00/);
});

it('asks for the birthday that the store wants, and keeps it for the next order', async () => {
  const store = { id: STORE, pickup: true, validate_date_of_birth_on_checkout: true };
  const { server, isPlaced } = await openForm(
    {},
    {
      [`merchants/${STORE}.json`]: () => success({ merchant: store }),
      'users/customer.json': ({ body }: SentRequest) => success(body),
    },
  );
  await expect.element(placeOrder).toBeEnabled();
  await placeOrder.click();
  expect(server.requests.some(isOrder)).toBe(false);
  await button(/Birthday .*Add Birthday/).click();
  for (const [part, choice] of Object.entries({ Year: '1988', Month: 'April', Day: '12' })) {
    await page.getByRole('combobox', { name: part }).selectOptions(choice);
  }
  await button('Save').click();
  await expect.element(button(/Birthday .*1988/)).toBeVisible();
  await placeOrder.click();
  await isPlaced();
});

it('says why an order was turned down until the customer does something, whatever the cart has become meanwhile', async () => {
  const { server } = await openForm();
  await button(/Pickup$/).click();
  await expect.element(costs).toHaveTextContent(/Total ?\$40\.00/);
  server.answers['transactions'] = () => refusal('Red is not in your cart any more.');
  const cart = server.carts.get(String(STORE))!;
  // The cart changes on the server only, behind the back of the open form. With a quantity of 3
  // the pick-up goes from $40 to $60.
  server.carts.set(String(STORE), { ...cart, lines: cart.lines.map((line) => ({ ...line, quantity: 3 })) });
  await placeOrder.click();
  await expect.element(costs).toHaveTextContent(/Total ?\$60\.00/);
  await expect.element(placeOrder).toBeEnabled();
  // The new total must not wipe out the reason for the refusal; only the next choice of the
  // customer does.
  await expect.element(page.getByRole('alert')).toHaveTextContent('Red is not in your cart any more.');
  await button(/Delivery$/).click();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
});

it('orders for no other time than the one that was read', async () => {
  const windows = [1, 2].map((days) => windowIn(days, '14:00'));
  // The answer copies this list at each request, so taking a window off later changes what the
  // store offers, while windows stays whole for the last check.
  const offered = [...windows];
  // A delivery comes now, which says nothing of the time of a pick-up.
  const { server, isPlaced } = await openForm({}, { 'transactions/pickup_days.json': () => success([...offered]) });
  await expect.element(placeOrder).toBeEnabled();
  await button(/Pickup$/).click();
  // The button waits for the pick-up days, and then comes back without any dialog, with the first
  // window in force.
  await expect.element(placeOrder).toBeDisabled();
  await expect.element(placeOrder).toBeEnabled();
  // The store turns the order down, since its time has passed.
  offered.shift();
  server.answers['transactions'] = () => refusal('This time has passed.');
  await placeOrder.click();
  await expect.element(page.getByText(/is no longer available. Please choose another time.$/)).toBeVisible();
  await expect.element(placeOrder).toBeDisabled();
  server.answers['transactions'] = () => success({ order: { id: '502' } });
  await button(/^Pickup Date/).click();
  await page.getByRole('dialog').getByRole('button', { name: / PM$/ }).click();
  await placeOrder.click();
  await isPlaced();
  // The refused order was recorded too, so the last one has to be looked at.
  expect(orderIn(server.requests.findLast(isOrder)!)).toMatchObject({ pickup_window: windows[1] });
});

/**
 * A store gets just the fields named here besides its id and name, so without delivery or pickup
 * it offers no way to get an order.
 */
const storeWith = (fields: object) => ({
  [`merchants/${STORE}.json`]: () => success({ merchant: { id: STORE, name: 'Corner Wines', ...fields } }),
});

it('sells no pick-up that the store does not offer, whatever the app brings along', async () => {
  const { server, isPlaced } = await openForm({}, storeWith({ delivery: true }));
  await expect.element(placeOrder).toBeEnabled();
  // The form puts its own offer type back into the cart when the chosen one is not on offer, here
  // delivery for pick_up.
  TestBed.inject(OrderState).fields.offer_type = 'pick_up';
  await expect.element(page.getByText("Let's complete your delivery order")).toBeVisible();
  await placeOrder.click();
  await isPlaced();
  expect(orderIn(server.requests.find(isOrder)!)).toMatchObject({ offer_type: 'delivery' });
});

it('asks for no way of shipping where a delivery was refused', async () => {
  // Only the delivery is refused, so the shipping methods of the parcel are the latest good answer
  // when the customer goes back to delivery.
  const answer = (request: SentRequest) =>
    orderIn(request).offer_type === 'delivery' ? refusal('We do not go there.') : totalOf(request);
  await openForm({}, { 'transactions/get_total.json': answer });
  await button(/Shipping$/).click();
  await expect.element(button(/^Shipping Method/)).toBeVisible();
  await button(/Delivery$/).click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('We do not go there.');
  await expect.element(button(/^Shipping Method/)).not.toBeInTheDocument();
});

it('names the telephone of a store that hands over nothing', async () => {
  await openForm({}, storeWith({ phone_number: '914 555 0100' }));
  await expect.element(page.getByRole('link', { name: 'Call 914 555 0100' })).toBeVisible();
  await expect.element(placeOrder).not.toBeInTheDocument();
});
