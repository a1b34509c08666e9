/*
 * Drives the address page in a browser and checks both what it shows and which requests leave it.
 * The tests let `open` set up merchant, map, answers and customer, then work the page by its
 * visible labels and read the recorded requests. The purpose given to `open` and the current
 * screen decide between choosing for goods, choosing for bills and managing the book.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { type Answer, openPage, recordRequests, refusal, success } from '../../core/testing';
import { ToastService } from '../../core/toasts/toast.service';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import { States, screen } from '../../screens';
// Loaded ahead: the first question would wait for it while it is compiled.
import './address-page.component';
import { CustomerService } from './customer.service';

const place = { city: 'Ellery', state: 'NY', zipcode: '10987' };
const home = { ...place, id: 3, title: 'Home', street_address: '1 Harbor St', default: true };
const work = { ...place, id: 4, title: 'Work', street_address: '2 Mill Rd' };
const office = { ...place, id: 8, title: 'Office', street_address: 'PO Box 12' };
const button = (name: string) => page.getByRole('button', { name, exact: true });
const field = (name: string) => page.getByRole('textbox', { name });

/**
 * Opens the page for one purpose. `answers` maps a request path to a function that is called per
 * request, so a test can change its answer between two saves; other paths get an empty address
 * book. The returned list goes on filling as requests are made.
 */
function open(modalState?: string, answers: Readonly<Record<string, () => Answer>> = {}) {
  // Typing by hand is off for 'Payment' alone. A new billing address could be typed even without
  // this permission.
  openPage({ merchantId: 9, currentMerchant: { id: 9, allow_manual_address: modalState !== 'Payment' } });
  sampleMaps('27 Quay Row, Ellery, NY 10987');
  const requests = recordRequests(({ path }) => (answers[path] ?? (() => success({ addresses: [] })))());
  const record = { id: 1, name: 'Ann Lee', addresses: [home, work], billingAddresses: [office] };
  TestBed.inject(CustomerManager).updateCustomer(
    new CustomerModel({ ...record, default_address: home, billing_address: office }),
  );
  void TestBed.inject(CustomerService).showAddress(modalState);
  return requests;
}

/**
 * Labels in the order of the page, so that a test can check the sorting too.
 */
const titles = () =>
  page
    .getByRole('article')
    .all()
    .map((row) => row.element().getAttribute('aria-label'));

beforeEach(() => vi.spyOn(console, 'error').mockImplementation(() => undefined));

it('keeps what was typed while an address is refused, saves it once for two taps, and then goes', async () => {
  let answer: Answer = refusal('We do not know that town');
  const requests = open('Payment', { 'users/customer/address.json': () => answer });
  await expect.element(page.getByRole('heading', { name: 'Select an Address' })).toBeVisible();
  await button('Add New Address').click();
  await page.getByLabelText("Enter recipient's address").fill('27');
  await page.getByRole('option').click();
  await field('Title (Optional)').fill('Boat');
  await field('Zip Code').fill('10988');
  await button('Save Address').click();
  // Waiting for the question comes first: an empty request list proves nothing before the form has
  // reacted. The typed 10988 differs from the map's 10987, and nothing may be sent until that is
  // settled.
  await expect.element(button('is it "10987"?')).toBeVisible();
  expect(requests).toEqual([]);
  await button('is it "10987"?').click();
  // What went wrong before does not hide what is wrong now.
  TestBed.inject(ToastService).error('No position', { autoClose: false });
  // `CustomerAddresses` shares a save under way between calls with the same action and address, so
  // two clicks make one request. It is counted after the refusal shows, when the first has been
  // answered.
  await button('Save Address').dblClick();
  await expect.element(page.getByText('We do not know that town')).toBeVisible();
  await expect.element(field('Title (Optional)')).toHaveValue('Boat');
  expect(requests).toHaveLength(1);

  // The mocked path reads this variable at each request, so the same form now succeeds on its
  // second try. Boat comes back as the default, with id 5.
  answer = success({
    addresses: [
      { ...home, default: false },
      { ...place, id: 5, title: 'Boat', default: true },
    ],
  });
  await button('Save Address').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  expect(TestBed.inject(CustomerManager).getCustomer().default_address).toMatchObject({ id: 5 });
});

it('sends bills to any address, and each change to the list that knows the address', async () => {
  const requests = open('Billing');
  // The list starts as Home, Work, Office. Office is the current billing address and moves to the
  // front; the stable sort leaves the other two in their order.
  await vi.waitFor(() => expect(titles()).toEqual(['Office', 'Home', 'Work']));
  await button('Edit Work').click();
  await field('Title (Optional)').fill('Studio');
  await button('Update Address').click();
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  // Work has id 4 in the delivery list, so its change goes to the delivery path although the page
  // is open for bills. `toMatchObject` lets extra keys pass, hence the separate check for
  // defaults.
  expect(requests[0]).toMatchObject({ path: 'users/customer/address/4.json', body: { title: 'Studio' } });
  // To correct an address sends neither goods nor bills there.
  expect(Object.keys(requests[0]!.body!).filter((key) => key.includes('default'))).toEqual([]);

  await button('Add New Address').click();
  await button('click here').click();
  for (const [name, text] of Object.entries({ Address: 'PO Box 7', City: 'Ellery', State: 'NY' })) {
    await field(name).fill(text);
  }
  // This save lacks the zip code and must send nothing: the edit of Work and one new address make
  // the two requests expected below.
  await button('Save Address').click();
  await field('Zip Code').fill('10987');
  await button('Save Address').click();
  await vi.waitFor(() => expect(requests).toHaveLength(2));
  expect(requests[1]).toMatchObject({
    path: 'users/customer/billing_address.json',
    body: { default: true, address: { street_address: 'PO Box 7' } },
  });
  // Unlike the delivery address in the next test, a billing address typed by hand must not carry
  // this mark.
  expect(requests[1]!.body!['address']).not.toHaveProperty('manual_address');
});

it('manages the book from the profile, where it asks before it deletes, and marks what no map has seen', async () => {
  const states = TestBed.inject(States);
  // The page reads the screen's name when it is created, so this must come before `open`. Only the
  // name matters here; the screen's loader just rejects.
  states.register({ name: 'profile', url: '/', screen: screen(() => Promise.reject(new Error('Not shown'))) });
  states.go('profile');
  const requests = open();
  await button('Delete Work').click();
  await expect.element(page.getByText(/^Are you sure you want to delete "Work - /)).toBeVisible();
  await button('Cancel').click();
  await button('Add New Address').click();
  await page.getByLabelText("Enter recipient's address").fill('5 New Pier');
  await button('click here').click();
  await expect.element(field('Address')).toHaveValue('5 New Pier');
  for (const [name, text] of Object.entries({ City: 'Ellery', State: 'NY', 'Zip Code': '10987' })) {
    await field(name).fill(text);
  }
  await button('Save Address').click();
  // One request in all also shows that the cancelled deletion sent none.
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  expect(requests[0]!.body).toMatchObject({ address: { street_address: '5 New Pier', manual_address: true } });
  await expect.element(button('Add New Address')).toBeVisible();
});
