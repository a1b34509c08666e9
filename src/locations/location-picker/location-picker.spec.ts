/*
 * Tests how a shopper's address is asked for, guessed, typed and kept, first in the dialog of a
 * marketplace and then in the address bar over offers. Maps, requests and the device's position
 * are replaced, so each test decides what they answer and when. Components that are shown again
 * within a test share its services, which is how remembering and following are checked. Most steps
 * wait for the page to show a result before the next key or click, since lookups answer later.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { ToastService } from '../../core/toasts/toast.service';
import { STORE, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { samplePlace, sampleMaps } from '../../kit/maps/testing/sample-maps';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { pageExit } from '../../shared/leave-page';
import { AddressManager } from '../address/address-manager';
import { type ChosenAddress, addressText } from '../address/address-text';
import { GlobalLocationPickerComponent } from './global-location-picker.component';
import { ProductOffersAddressComponent } from './product-offers-address.component';

/**
 * The two addresses begin with different digits, so `27` suggests one and `90` the other. An
 * expected value that ends in `, USA` has come from the sample maps; the bare text was taken as
 * typed, or from the customer.
 */
const HOME = '27 Quay Row, Ellery, NY 10987';
const WORK = '90 Foundry Street, Ellery, NY 10988';
const TOWN = 'Ellery, NY';
/**
 * Locators search anew at each use, so they can be made here, before anything is shown.
 */
const dialog = page.getByRole('dialog', { name: 'Recipient Location' });
/**
 * With two bars on the page this matches twice, and a test must then say `first()` or `nth(1)`.
 */
const field = page.getByRole('combobox');
const button = (name: string | RegExp) => page.getByRole('button', { name });
const notFound = /could not find this address/;

describe('in a marketplace', () => {
  const openMarketplace = () => openPage({ currentMerchant: { id: STORE, is_marketplace: true } });
  // A real reload would take the running test with it.
  const reload = () => vi.spyOn(pageExit, 'reload').mockImplementation(() => undefined);

  it('asks for the place first, by key alone, and shops there from then on', async () => {
    sampleMaps(HOME, TOWN);
    openMarketplace();
    const reloaded = reload();
    // The ids come unsorted on purpose: 7 before 3 must be kept in that order below.
    const requests = recordRequests(() => success({ merchants: [{ merchant: { id: 7 } }, { merchant: { id: 3 } }] }));
    const { remove } = show(GlobalLocationPickerComponent);
    await expect.element(dialog).toBeVisible();
    // No place is known yet, so neither Escape nor Cancel may close the dialog.
    await userEvent.keyboard('{Escape}');
    await expect.element(button('Cancel')).toBeDisabled();

    // A town says too little.
    await field.fill('Ellery');
    await expect.element(button('Apply')).toBeEnabled();
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByRole('alert')).toHaveTextContent('Please enter full address');
    // The town was turned down before any store was asked for.
    expect(requests).toEqual([]);

    await field.fill('27');
    await expect.element(page.getByRole('option', { name: HOME })).toBeVisible();
    // This Enter only takes the suggestion into the field. The next one applies it, and must wait
    // until the field holds the full address.
    await userEvent.keyboard('{ArrowDown}{Enter}');
    await expect.element(field).toHaveValue(`${HOME}, USA`);
    await userEvent.keyboard('{Enter}');
    await vi.waitFor(() => expect(reloaded).toHaveBeenCalledOnce());
    expect(Object.fromEntries(requests[0]!.query)).toMatchObject({ address: `${HOME}, USA`, limit: '30' });
    expect(TestBed.inject(MarketplaceService).marketplaceMerchantIds).toEqual([7, 3]);
    expect(document.cookie).toContain('qz_userSetLocation=1');

    // The reload did nothing, so a fresh component stands for the page after it. It finds the
    // place stored and has no reason to ask.
    remove();
    show(GlobalLocationPickerComponent);
    await expect.element(button(/10987/)).toBeVisible();
    await expect.element(dialog).not.toBeInTheDocument();
  });

  it('lets nobody be stuck: without maps, without an answer, and where no store delivers', async () => {
    const { geocode, predict } = sampleMaps();
    // Suggestions and lookups both fail at once, which leaves only the typed text to go by.
    predict.mockImplementation((_, done) => done(null, 'REQUEST_DENIED'));
    geocode.mockImplementation((_, done) => done(null, 'REQUEST_DENIED'));
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    openMarketplace();
    reload();
    // Read again at each request, so that turning it over later changes the answer without a new
    // recorder.
    let isDown = true;
    recordRequests(() => (isDown ? refusal('Closed for tonight') : success({ merchants: [] })));
    const { remove } = show(GlobalLocationPickerComponent);
    await field.fill('27 Quay Row');
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByText(notFound)).toBeVisible();
    // Unlike the street alone, this text carries a zip code and is accepted without maps. The next
    // obstacle is the refused request.
    await field.fill(HOME);
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByText('Closed for tonight')).toBeVisible();
    // In the first test Cancel was disabled; after a failed request it must let the shopper out.
    await expect.element(button('Cancel')).toBeEnabled();

    isDown = false;
    // The same text is sent again. An empty list is an answer, too, so the dialog closes, and the
    // next one to open explains it.
    await button('Apply').click();
    await expect.element(dialog).not.toBeInTheDocument();
    remove();
    const { remove: again } = show(GlobalLocationPickerComponent);
    await expect.element(page.getByText(`No store delivers to ${HOME} yet.`)).toBeVisible();
    await button('Cancel').click();
    await expect.element(dialog).not.toBeInTheDocument();
    // He has read it, and looks around.
    again();
    show(GlobalLocationPickerComponent);
    await expect.element(button(/10987/)).toBeVisible();
    await expect.element(dialog).not.toBeInTheDocument();
  });
});

describe('address bar', () => {
  // Both outputs write to this one list, so it shows their order as well. A selection without a
  // value is noted as `undefined`, one that others have stored as `false`.
  const told: string[] = [];
  const open = (inputs: object = {}) => {
    // Emptied in place, because the callbacks hold on to this array. Opening a second bar
    // therefore also drops what the first has told.
    told.length = 0;
    return show(ProductOffersAddressComponent, {
      ...inputs,
      addressChanged: (address: ChosenAddress) => told.push(addressText(address)),
      addressSelected: (flag: boolean | void) => told.push(String(flag)),
    });
  };
  // Calls differ in the phone number alone: the customer changes, while his address stays the
  // same.
  const announce = (phone_number: string) => {
    const default_address = { full_address: HOME };
    TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 9, default_address, phone_number }));
  };

  it('guesses where the shopper is, and remembers it', async () => {
    recordRequests(() => success({ city: 'New York', zip: '10001', country_code: 'US', lat: 40.7, lng: -74 }));
    const { remove } = open();
    await expect.element(field).toHaveValue('New York 10001 US');
    // The bar settles on its guess before it reports the selection, hence the address first.
    expect(told).toEqual(['New York 10001 US', 'undefined']);
    remove();
    // With the network refusing, the address can only come from what was stored. A remembered one
    // is told without a selection, so the list below has one entry.
    recordRequests(() => refusal('Not again'));
    open();
    await expect.element(field).toHaveValue('New York 10001 US');
    expect(told).toEqual(['New York 10001 US']);
  });

  it("takes the customer's own address, until he wants another or types", async () => {
    sampleMaps(WORK);
    recordRequests(() => refusal('Unknown'));
    announce('1');
    open();
    await expect.element(field).toHaveValue(HOME);
    await button('Change address').click();
    await userEvent.keyboard('90 F');
    // The customer changes in the middle of typing, and his own address must not replace `90 F`.
    announce('2');
    await expect.element(page.getByRole('option')).toBeVisible();
    await expect.element(field).toHaveValue('90 F');
    await page.getByRole('option').click();
    await expect.element(field).toHaveValue(`${WORK}, USA`);
    // Typing is over now. What holds the default back this time is that the shopper has picked an
    // address.
    announce('3');
    open();
    await expect.element(field.nth(1)).toHaveValue(`${WORK}, USA`);
    await expect.element(field.first()).toHaveValue(`${WORK}, USA`);
    // Stored past the bars, as another part of the page would do it. They follow because the
    // shopper has already picked.
    TestBed.inject(AddressManager).storeAddress(samplePlace(HOME));
    await expect.element(field.first()).toHaveValue(`${HOME}, USA`);
  });

  it('keeps an address that is typed while the device is still looking, and is silent once he has left', async () => {
    sampleMaps(HOME, WORK);
    recordRequests(() => refusal('Unknown'));
    const noted = vi.spyOn(console, 'error').mockReturnValue();
    const complain = vi.spyOn(TestBed.inject(ToastService), 'error');
    // The device stays silent until the test calls one of the callbacks itself: the first for a
    // position, the second for a failure.
    const locate = vi.spyOn(navigator.geolocation, 'getCurrentPosition').mockReturnValue();
    const { remove } = open();
    await button('Use my current location').click();
    await field.fill(WORK);
    // The position arrives after the typing, which has ended the search, and must be dropped.
    locate.mock.lastCall![0]({ coords: { latitude: 41, longitude: -74 } } as GeolocationPosition);
    await userEvent.keyboard('{Enter}');
    await expect.element(field).toHaveValue(`${WORK}, USA`);
    expect(told).not.toContain(`${HOME}, USA`);

    await button('Use my current location').click();
    remove();
    locate.mock.lastCall![1]!({ code: 1, message: 'denied' } as GeolocationPositionError);
    // The failure is logged before the toast would be shown, in the same run. Once the log has it,
    // a missing toast is proof and not just a matter of time.
    await vi.waitFor(() =>
      expect(noted).toHaveBeenCalledWith(expect.stringContaining('could not be found'), expect.anything()),
    );
    expect(complain).not.toHaveBeenCalled();
  });

  it('takes what was typed at Enter, whatever is suggested, and says what holds while nobody knows it', async () => {
    sampleMaps(HOME, WORK);
    recordRequests(() => refusal('Unknown'));
    open();
    await field.fill('90');
    await expect.element(page.getByRole('option')).toBeVisible();
    await userEvent.keyboard('{Enter}');
    await expect.element(field).toHaveValue(`${WORK}, USA`);
    // No sample address has this zip code. The bar must say so and name the address that still
    // holds, without telling anything new.
    await field.fill('99999');
    await userEvent.keyboard('{Enter}');
    await expect
      .element(page.getByRole('alert'))
      .toHaveTextContent(/^We could not find this zip code.*90 Foundry Street/);
    expect(told).toEqual([`${WORK}, USA`]);
  });

  it('takes a typed address while maps are down, and asks for the zip code that it needs', async () => {
    const { geocode, predict } = sampleMaps();
    predict.mockImplementation((_, done) => done(null, 'REQUEST_DENIED'));
    geocode.mockImplementation((_, done) => done(null, 'REQUEST_DENIED'));
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    recordRequests(() => refusal('Unknown'));
    open();
    await field.fill('27 Quay Row');
    await userEvent.keyboard('{Enter}');
    await expect.element(page.getByText(notFound)).toBeVisible();
    await field.fill(HOME);
    await userEvent.keyboard('{Enter}');
    // Exactly the typed text, without `, USA`, since no map has answered.
    await vi.waitFor(() => expect(told).toEqual([HOME]));
    await expect.element(page.getByText(notFound)).not.toBeInTheDocument();
  });

  it('follows the place of a marketplace, and changes it in the dialog', async () => {
    sampleMaps(HOME, WORK);
    openPage({ currentMerchant: { id: STORE, is_marketplace: true } });
    recordRequests(() => success({ merchants: [] }));
    // An initial address keeps the bar from looking for one, but not from following a place that
    // is stored later.
    open({ initialAddress: 'Somewhere' });
    await expect.element(page.getByText('Somewhere')).toBeVisible();
    TestBed.inject(AddressManager).storeAddress(samplePlace(HOME));
    await expect.element(page.getByText(HOME)).toBeVisible();
    // `splice(0)` hands over the entries and empties the list, so the next expectation starts from
    // nothing.
    expect(told.splice(0)).toEqual([`${HOME}, USA`, 'false']);

    await button('Change').click();
    await field.fill('90');
    await page.getByRole('option').click();
    await button('Apply').click();
    await expect.element(page.getByText(WORK)).toBeVisible();
    // Storing the place reaches the bar through its subscription, as the address and `false`. Then
    // the bar settles on the dialog's answer itself and reports a selection without a value.
    expect(told).toEqual([`${WORK}, USA`, 'false', `${WORK}, USA`, 'undefined']);
  });
});
