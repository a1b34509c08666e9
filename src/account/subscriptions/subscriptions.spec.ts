/*
 * Runs the edit form and the list of subscriptions in a real browser page against recorded
 * requests with made-up answers. The edit tests go through one helper that opens the page, shows
 * the form and returns ways to save and to look at what was sent. The list tests write their own
 * answers, because there the server's state has to change along the way. Most of what is checked
 * is the body of the update, or that none was sent.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerModel } from '../../core/models/customer';
import type { ClubRecord, SubscriptionRecord } from '../../core/rest/answers';
import { STORE, type SentRequest, openPage, recordRequests, refusal, show, success } from '../../core/testing';
// Loaded ahead: the calls and the dialog would wait for them while they are compiled.
import '../../core/rest/calls/later-calls';
import './my-subscription-pop-up.component';
import { EditSubscriptionItemComponent } from './edit-subscription-item.component';
import { MySubscriptionsComponent } from './my-subscriptions.component';

/**
 * Overrides come last and replace whole fields: a new plan_details loses the name and cycle given
 * here. The payment token belongs to none of the customer's cards, as the customers in these tests
 * are made without any.
 */
const subscription = (fields: Partial<SubscriptionRecord> = {}): SubscriptionRecord => ({
  ...{ id: 5, is_wine_club: true, active: true, offer_type: 'pick_up', plan_id: 'six', offerer: { id: STORE } },
  ...{ plan_details: { friendly_name: 'Six', cycle: 'month' }, subscriber: { phone_number: '(914) 555-0111' } },
  payment_method: { payment_method_token: 'gone', payment_gateway: 'braintree', info: { card_type: 'Visa' } },
  ...fields,
});

/**
 * Apartment and city make the difference, while street, state and zip code stay equal. Addresses
 * are therefore told apart only if the comparison looks at all parts.
 */
const place = (apt: string, city = 'Ellery') => ({
  ...{ id: apt + city, street_address: '1 Main St', apt, city, state: 'NY', zipcode: '10001' },
  full_address: `1 Main St #${apt}, ${city}, NY 10001`,
});

async function edit(
  record: Partial<SubscriptionRecord>,
  plan: Partial<ClubRecord> = {},
  addresses = [place('3'), place('5', 'Bray')],
) {
  openPage({}, '/profile?section=edit_subscription_item&item_id=5');
  // Read anew for each request, so goTo can change where the store delivers after the form has
  // loaded.
  let offer_types: object = { delivery: true, shipping: true };
  const requests = recordRequests(({ path }) => {
    if (path.includes('preferred')) return success({ merchants: [{ merchant: { id: STORE }, offer_types }] });
    // Everything that is neither a lookup of stores nor of a plan gets the subscription, the
    // update included.
    return success(path.startsWith('wine_clubs') ? { id: 'six', ...plan } : subscription(record));
  });
  const { give } = show(EditSubscriptionItemComponent, { customer: new CustomerModel({ id: 1, addresses }) });
  await expect.element(page.getByLabelText('Order Type')).toBeVisible();
  // A function, because the requests are still growing: it has to filter them at the moment of
  // asking.
  const saved = () => requests.filter(({ method }) => method === 'PUT').map(({ body }) => body);
  const goTo = (ways: object) => (offer_types = ways);
  return { saved, save: page.getByRole('button', { name: 'Save Changes' }), give, goTo };
}

it('changes the phone number, and leaves the deliveries, the card and the end where they are', async () => {
  const { payment_method } = subscription();
  // Apartment 5 in Ellery is not saved, since the customer has 3 in Ellery and 5 in Bray. The form
  // must add it as an option of its own. The expired card likewise shows up only because it
  // already pays.
  const { saved, save } = await edit({
    ...{ offer_type: 'delivery', delivery_address: place('5') },
    payment_method: { ...payment_method!, is_expired_payment_method: true },
  });
  await expect.element(page.getByRole('option', { name: /Visa.*expired/ })).toBeDisabled();
  const phone = page.getByLabelText('Phone Number');
  // Too short to be a number. The save must stop at the phone check, before any request.
  await phone.fill('212555');
  await save.click();
  await expect.element(page.getByText('Invalid phone number')).toBeVisible();
  expect(saved()).toEqual([]);
  await phone.fill('2125550123');
  await save.click();
  await vi.waitFor(() => expect(saved()).toHaveLength(1));
  // Address, card and period were not touched, yet they are sent as they were. Since neither way
  // nor address was picked, the store is not asked about its reach.
  expect(saved()[0]).toMatchObject({
    phone_number: '+12125550123',
    offer_type: 'delivery',
    full_address: '1 Main St #5, Ellery, NY 10001',
    payment_method: 'gone',
    limited_cycles: 0,
  });
  // The plan has no addons, so there is no plan choice whose value could be sent.
  expect(saved()[0]).not.toHaveProperty('addon_ids');
});

it('moves no deliveries to where the store does not go', async () => {
  const { saved, save, goTo } = await edit({ offer_type: 'delivery', delivery_address: place('3') });
  // From now on the store only ships. The picked address is thus refused for a delivery, and the
  // same address passes below once the order type is Shipping.
  goTo({ shipping: true });
  await page.getByLabelText('Delivery Address').selectOptions('1 Main St #5, Bray, NY 10001');
  await save.click();
  await expect.element(page.getByText(/^We don’t deliver to this address/)).toBeVisible();
  expect(saved()).toEqual([]);
  await page.getByLabelText('Order Type').selectOptions('Shipping');
  await save.click();
  await vi.waitFor(() => expect(saved()).toHaveLength(1));
});

it('offers periods and plans, but no fees, says what a delivery costs, and sends no address for what is picked up', async () => {
  // Two of the four are real plans. "Packing Fee" falls out by its description and "Van" by its
  // flag, although both are marked as selectable.
  const addons = [
    { id: 1, description: 'Reds', is_selectable: true, subtotal_amount: '36.00' },
    { id: 2, description: 'Whites', is_selectable: true },
    { id: 3, description: 'Packing Fee', is_selectable: true },
    { id: 4, description: 'Van', is_selectable: true, is_delivery_fee: true, subtotal_amount: '5.00' },
  ];
  const { saved, save } = await edit(
    { limited_cycles: 3, plan_details: { addons: [addons[3]!, addons[1]!] } },
    { addons, limited_cycle_options: [3, 6], cycle: 'month', cycle_friendly_name: 'Monthly' },
  );
  const optionsOf = (label: string) =>
    Array.from((page.getByLabelText(label).element() as HTMLSelectElement).options, ({ text }) => text);
  // The first entry is the 0 that is put before the plan's own options, and "Monthly" has lost its
  // ending to give "3 Months".
  expect(optionsOf('Subscription Period')).toEqual(['Until canceled', '3 Months', '6 Months']);
  expect(optionsOf('Selected Plan')).toEqual(['Reds, $36.00 / month', 'Whites']);
  await expect.element(page.getByLabelText('Selected Plan')).toHaveDisplayValue('Whites');
  const fee = page.getByText('Costs $5.00 / month');
  await page.getByLabelText('Order Type').selectOptions('Delivery');
  await expect.element(fee).toBeVisible();
  await page.getByLabelText('Order Type').selectOptions('Pick Up');
  await expect.element(fee).not.toBeInTheDocument();
  // Picks 0 where 3 is in force, which would be lost if a falsy pick were ignored.
  await page.getByLabelText('Subscription Period').selectOptions('Until canceled');
  await save.click();
  await vi.waitFor(() => expect(saved()).toHaveLength(1));
  // The phone number was not touched and still leaves in international form. The plan's id stays a
  // number on its way through the select.
  expect(saved()[0]).toMatchObject({ phone_number: '+19145550111', limited_cycles: 0, addon_ids: [2] });
  expect(saved()[0]).not.toHaveProperty('full_address');
});

it('leads somebody without an address to one, and delivers there', async () => {
  // With pick_up nobody needs an address, so the button must not be there until the order type
  // changes.
  const { saved, save, give } = await edit({}, {}, []);
  const add = page.getByRole('button', { name: 'Add an address' });
  await expect.element(add).not.toBeInTheDocument();
  await page.getByLabelText('Order Type').selectOptions('Delivery');
  await add.click();
  await expect.element(page.getByRole('button', { name: 'Add New Address' })).toBeVisible();
  await page.getByRole('button', { name: 'customer-close-addresses-page' }).click();
  // The new customer comes in through the input, without another load, so the picked Delivery
  // survives. The only address becomes the value in force and is sent although nobody picked it.
  give({ customer: new CustomerModel({ id: 1, addresses: [place('3')] }) });
  await save.click();
  await vi.waitFor(() => expect(saved()).toHaveLength(1));
  expect(saved()[0]).toMatchObject({ offer_type: 'delivery', full_address: place('3').full_address });
});

it('never says that there are no subscriptions when it could not look', async () => {
  openPage();
  let isOpen = false;
  // The successful answer holds one subscription that is no wine club. The list must be empty
  // after filtering, while the refusal before it must not pass for an empty list.
  recordRequests(() => (isOpen ? success([subscription({ is_wine_club: false })]) : refusal('Back soon')));
  show(MySubscriptionsComponent);
  await expect.element(page.getByText('Back soon')).toBeVisible();
  await expect.element(page.getByText('You have no subscriptions')).not.toBeInTheDocument();
  isOpen = true;
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText('You have no subscriptions')).toBeVisible();
});

it('switches a subscription off when that is meant, and shows what the server made of it', async () => {
  openPage();
  let active = true;
  // Plays the server: reading shows the present state, switching on is refused, and what remains
  // is the request to unsubscribe, which turns the state off.
  const answer = ({ method }: SentRequest) => {
    if (method === 'GET') return success([subscription({ active })]);
    if (method === 'PUT') return refusal('Your card has expired');
    active = false;
    // Another seller's subscription stands first and is still active. If it got into the list
    // there would be two switches, and the locator for one would fail.
    return success([subscription({ id: 9, offerer: { id: 'another' } }), subscription({ active })]);
  };
  const requests = recordRequests(answer);
  show(MySubscriptionsComponent);
  const toggle = page.getByRole('switch');
  await toggle.click();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect.element(toggle).toBeChecked();
  // One request, the first load: saying No has sent nothing.
  expect(requests.map(({ method }) => method)).toEqual(['GET']);

  await toggle.click();
  await page.getByRole('button', { name: 'Yes, deactivate' }).click();
  await expect.element(toggle).not.toBeChecked();
  await expect.element(page.getByText('The next bill date')).not.toBeInTheDocument();
  await toggle.click();
  await page.getByRole('button', { name: 'Yes, activate' }).click();
  await expect.element(page.getByText('Your card has expired')).toBeVisible();
  // After the refusal the list is fetched again, and the switch shows what the server then says,
  // which is still off.
  await expect.element(toggle).not.toBeChecked();
});
