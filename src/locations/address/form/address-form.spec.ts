/*
 * Works the address form in a real browser as a customer would: pick or type an address, complete
 * the fields, save. Each test first sets up the sample maps and the answers to requests, then
 * opens the form, since the form turns to both as soon as it is used. What counts is what the form
 * sends, what it says beside a field or in the alert, and what it hands to onComplete. A save runs
 * asynchronously, so the tests wait for one of these signs before they go on.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { CustomerModel } from '../../../core/models/customer';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import { recordRequests, refusal, show, success } from '../../../core/testing';
import { sampleMaps } from '../../../kit/maps/testing/sample-maps';
import { AddressFormComponent, type SavedAddresses } from './address-form.component';

const HOME = '27 Quay Row, Ellery, NY 10987';
/**
 * Locators look for their element at each use, so they can be made before any form is shown.
 */
const search = page.getByLabelText("Enter recipient's address");
const field = (name: string) => page.getByRole('textbox', { name });
const button = (name: string | RegExp) => page.getByRole('button', { name });

function open(inputs: object = {}) {
  const completed = vi.fn<(saved: SavedAddresses | void) => void>();
  const shown = show(AddressFormComponent, { ...inputs, onComplete: completed });
  return { ...shown, completed };
}

/**
 * What is typed has to bring up a single suggestion, because a click on several matches fails. The
 * focus on the apartment tells that the place was read and the fields are open.
 */
async function pick(typed = '27') {
  await search.fill(typed);
  await page.getByRole('option').click();
  await expect.element(field('APT/Suite (optional)')).toHaveFocus();
}

// The texts still equal the picked place when the form is saved, as the apartment is not among the
// checked fields. So isVerified ends before checkAddress, and the one geocode call is that of the
// pick.
it('saves a picked place with what the customer adds, and asks the map no second time', async () => {
  const { geocode } = sampleMaps(`27 Quay Row #9, Ellery, NY 10987`);
  const tracked = vi.spyOn(TestBed.inject(AnalyticsManager), 'trackEvent');
  // Echoes the address that was sent as the whole book, from which the customer gets his one
  // address below.
  const requests = recordRequests(({ body }) => success({ addresses: [body!['address']], new_address: { id: 5 } }));
  const { completed } = open();
  await pick();
  // Replaces the "9" that came with the place: the customer's text wins over that of the map.
  await userEvent.fill(field('APT/Suite (optional)'), '4C');
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(completed).toHaveBeenCalledOnce());
  expect(requests).toHaveLength(1);
  // The title was left empty, so it is made of street and city.
  expect(requests[0]!.body!['address']).toMatchObject({
    street_address: '27 Quay Row',
    apt: '4C',
    zipcode: '10987',
    title: '27 Quay Row - Ellery',
  });
  expect(geocode).toHaveBeenCalledOnce();
  expect(TestBed.inject(CustomerManager).getCustomer().addresses).toHaveLength(1);
  expect(tracked).toHaveBeenCalledWith({ category: 'Customer', action: 'addDeliveryAddress', label: 'NY' });
});

// The second sample is the street without a house number, so the map does know "Quay Row" and
// finds nothing wrong with it. It is isExact that turns it down.
it('sends no apartment that was cleared, and nothing to a street as a whole', async () => {
  sampleMaps('27 Quay Row #9, Ellery, NY 10987', 'Quay Row, Ellery, NY 10987');
  const requests = recordRequests(() => success({ addresses: [] }));
  const { completed } = open();
  await pick();
  await expect.element(field('APT/Suite (optional)')).toHaveValue('9');
  // Has to arrive as null: an empty apartment that was left out would not be sent, and the old one
  // would stay.
  await field('APT/Suite (optional)').fill('');
  await field('Address').fill('Quay Row');
  await button('Save Address').click();
  await expect.element(field('Address')).toHaveAccessibleDescription('Please Enter: Street Number');
  // The refused save must not have reached the server.
  expect(requests).toEqual([]);
  await field('Address').fill('27 Quay Row');
  await button('Save Address').click();
  await vi.waitFor(() => expect(completed).toHaveBeenCalledOnce());
  expect(requests[0]!.body!['address']).toMatchObject({ street_address: '27 Quay Row', apt: null });
});

// The map knows number 27 only. An unknown address can be vouched for if it has a number, so "Quay
// Row" is refused both times, while "31 Quay Row" passes at the second save.
it('takes what the map does not know at the second try, but for a picked house that has lost its number', async () => {
  sampleMaps(HOME);
  const requests = recordRequests(() => success({ addresses: [] }));
  const { completed } = open({ entry: { isByHand: true } });
  await pick();
  // Waits for the alert before it clicks again, because submit ignores a click while a save is
  // running. What the second click leads to is for the caller to check.
  const saveTwice = async (words: string) => {
    await button('Save Address').click();
    await expect.element(page.getByRole('alert')).toHaveTextContent(words);
    await button('Save Address').click();
  };
  await field('Address').fill('Quay Row');
  await saveTwice('Please Enter: Street Number');
  // A number without a street gets past the test for a digit, but not past isComplete. As the
  // field is not blank, missingText asks for the street name instead of calling it empty.
  await field('Address').fill('31');
  await button('Save Address').click();
  await expect.element(field('Address')).toHaveAccessibleDescription('Please Enter: Street Name');
  await field('Address').fill('31 Quay Row');
  expect(requests).toEqual([]);
  // The first save remembers the texts and warns. The second finds the same texts and goes
  // through; a change in between would bring the warning again.
  await saveTwice('save it once more');
  await vi.waitFor(() => expect(completed).toHaveBeenCalledOnce());
});

// Neither sample has a zip code, so the one that is sent can only be what the customer typed.
it('saves no town without a street, and takes the zip code of the customer where the map has none', async () => {
  sampleMaps('Ellery, NY', '27 Quay Row, Ellery, NY');
  const requests = recordRequests(() => success({ addresses: [] }));
  const { completed } = open();
  // The picked town matches its own place, with an empty street on both sides. Only the check for
  // completeness keeps it from being saved.
  await pick('Ellery');
  await button('Save Address').click();
  await expect.element(field('Address')).toHaveAccessibleDescription("Street address can't be empty");
  await field('Address').fill('27 Quay Row');
  // Typing in a field removes its own error at once, without another save.
  await expect.element(page.getByText("Street address can't be empty")).not.toBeInTheDocument();
  await field('Zip Code').fill('10987');
  expect(requests).toEqual([]);
  await button('Save Address').click();
  await vi.waitFor(() => expect(completed).toHaveBeenCalledOnce());
  expect(requests[0]!.body!['address']).toMatchObject({ street_address: '27 Quay Row', zipcode: '10987' });
});

it('says what the map has in place of a wrong zip code, and takes it at a click', async () => {
  sampleMaps(HOME);
  const requests = recordRequests(() => success({ addresses: [] }));
  const { completed } = open();
  await pick();
  // One field is wrong and one is empty, which are offered differently: a wrong text is answered
  // with a question, an empty one with the plain error. Both offers are buttons that fill in what
  // the map has.
  await field('Zip Code').fill('02134');
  await field('City').fill('');
  await button('Save Address').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('We could not verify this address.');
  // The focus goes to the first invalid field on the page, and the city stands before the zip
  // code.
  await expect.element(field('City')).toHaveFocus();
  await button("City can't be empty").click();
  await button('is it "10987"?').click();
  await expect.element(field('Zip Code')).toHaveValue('10987');
  expect(requests).toEqual([]);
  // With both offers taken, the texts equal the place that the check has found, so this save needs
  // no further look at the map.
  await button('Save Address').click();
  await vi.waitFor(() => expect(completed).toHaveBeenCalledOnce());
});

it('edits a copy: who goes back has changed nothing, and a saved change reaches the customer', async () => {
  sampleMaps(HOME);
  const address = {
    id: 7,
    street_address: '27 Quay Row',
    city: 'Ellery',
    state: 'NY',
    zipcode: '10987',
    title: 'Home',
  };
  // The customer has the address in his book too, so a change that leaked out of the form's copy
  // would show in the titles.
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 9, addresses: [address] }));
  const titles = () =>
    TestBed.inject(CustomerManager)
      .getCustomer()
      .addresses.map(({ title }) => title);
  // An update sends the address itself as the body, where a new one is sent under "address".
  const requests = recordRequests(({ body }) => success({ addresses: [body] }));
  const left = open({ address });
  await field('Title (Optional)').fill('Work');
  await button('Back').click();
  // Leaving completes once, without a value, which is how the caller tells it from a save.
  expect(left.completed.mock.calls).toEqual([[undefined]]);
  expect([titles(), requests]).toEqual([['Home'], []]);
  // Two open forms would give each locator two matches.
  left.remove();

  const { completed } = open({ address });
  await field('Title (Optional)').fill('Work');
  await button('Update Address').click();
  await vi.waitFor(() => expect(completed).toHaveBeenCalledOnce());
  // The id is kept through the edit and decides for an update of address 7 instead of a new
  // address.
  expect(requests.map(({ path }) => path)).toEqual(['users/customer/address/7.json']);
  expect(titles()).toEqual(['Work']);
});

// Both services refuse: without suggestions the search gives way to the fields, and without an
// answer to the check the customer has to vouch for the address.
it('works by hand while the map is missing: it goes on with what was typed, warns once and then saves', async () => {
  const { geocode, predict } = sampleMaps();
  predict.mockImplementation((_, done) => done(null, 'REQUEST_DENIED'));
  geocode.mockImplementation((_, done) => done(null, 'REQUEST_DENIED'));
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  recordRequests(() => success({ addresses: [] }));
  const { completed } = open();
  await search.fill('27 Q');
  await expect.element(field('Address')).toHaveFocus();
  // Goes on typing where the search left off: "27 Q" was carried over, and with "uay Row" it makes
  // "27 Quay Row". Enter then saves too early, with the town still empty.
  await userEvent.keyboard('uay Row{Enter}');
  await expect.element(page.getByText("City can't be empty")).toBeVisible();
  for (const [name, text] of [
    ['City', 'Ellery'],
    ['State', 'NY'],
    ['Zip Code', '10987'],
  ] as const) {
    await field(name).fill(text);
  }
  // The street has outlived the failed save and the changes to the other fields.
  await expect.element(field('Address')).toHaveValue('27 Quay Row');
  await button('Save Address').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent("We can't check this address right now.");
  // Nothing was changed since the warning, so this click confirms the address as it was typed.
  await button('Save Address').click();
  await vi.waitFor(() => expect(completed).toHaveBeenCalledOnce());
});

// First the server refuses the address, then it stores it but the answer is lost. In the second
// case the form has to complete with what the server has, and not send the address again.
it('keeps the fields when a save fails, and saves no address twice after a lost answer', async () => {
  sampleMaps(HOME);
  const saved: object[] = [];
  let line: 'refused' | 'lost' = 'refused';
  const requests = recordRequests(({ path, body }) => {
    // Tells which addresses the server really has, so a lost save can be found there.
    if (path.endsWith('full_info.json'))
      return success({ customer_user: { customer_info: { id: 9, addresses: saved } } });
    if (!path.endsWith('address.json')) return success({});
    if (line === 'refused') return refusal('We know this address already');
    // Stored before the error is thrown: the server has the address with id 1, though the form
    // gets no answer.
    saved.push({ ...(body!['address'] as object), id: saved.length + 1 });
    throw new Error('No line');
  });
  const { completed } = open();
  await pick();
  await button('Save Address').click();
  await expect.element(page.getByText('We know this address already')).toBeVisible();
  // No field is at fault, so the focus returns to the button, which makes another try easy.
  await expect.element(button('Save Address')).toHaveFocus();
  line = 'lost';
  await button('Save Address').click();
  await vi.waitFor(() => expect(completed).toHaveBeenCalledOnce());
  expect(completed.mock.lastCall![0]).toMatchObject({ new_address: { id: 1, zipcode: '10987' } });
  // One request was refused and one was lost. A third would mean that the address was sent again
  // after the lost answer.
  expect(requests.filter(({ path }) => path.endsWith('address.json'))).toHaveLength(2);
});
