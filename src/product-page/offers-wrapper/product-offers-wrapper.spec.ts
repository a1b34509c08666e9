/*
 * Drives the offers view in a browser against a scripted server, from an address being given to an
 * option landing in the cart. Each test calls `open` first, because the sample addresses, the cart
 * and the server's answers have to stand before the view sends its first request. The view is then
 * shown on its own or through the dialog, and the test acts on the address field, the store radios
 * and the buttons. What it checks is the text on the page and the searches that the server has
 * recorded.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { ProductOptionRecord } from '../../core/models/product';
import {
  type Answer,
  type SentRequest,
  STORE,
  openCart,
  refusal,
  sampleProduct,
  show,
  success,
} from '../../core/testing';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import { openProductOffers } from './open-product-offers';
import { ProductOffersWrapperComponent } from './product-offers-wrapper.component';

const HOME = '27 Quay Row, Ellery, NY 10987';
const WORK = '90 Foundry Street, Ellery, NY 10988';
const SEARCH = 'merchants/preferred_merchants.json';
/**
 * As remembered, the address is searched for as it stands. One that is picked from the suggestions
 * is sent with ", USA" behind it, as the first test expects.
 */
const LAST_ADDRESS = { formatted_address: HOME, zipcode: '10987', skipFormatting: true };

const button = (name: string | RegExp) => page.getByRole('button', { name });
const store = (name: string | RegExp) => page.getByRole('radio', { name });
const address = page.getByRole('combobox', { name: 'Address', exact: true });
const fulfilledBy = (name: string) => page.getByText(new RegExp(`fulfilled by\\s+${name}`));
const unavailable = page.getByText('currently not available to be shipped to your address');
/**
 * The query is a list of pairs, so a repeated key yields several values, and both `name` and
 * `name[]` count. A key that was not sent gives an empty list, whose first element is undefined.
 */
const valuesOf = ({ query }: SentRequest, name: string) =>
  query.filter(([key]) => key === name || key === `${name}[]`).map(([, value]) => value);

/**
 * The price rises by one for each further 750 ml: from 31, the 750 size costs 31 + 1 - 1 = 31 and
 * the 1500 size 31 + 2 - 1 = 32. The option id carries size and store, such as "1500 at 8", so
 * that a cart line tells both.
 */
const sizes = (merchant_id: number, price: number, ...quantities: number[]): ProductOptionRecord[] =>
  quantities.map((quantity) => ({
    merchant_id,
    option_id: `${quantity} at ${merchant_id}`,
    product_id: 'Syrah',
    price: price + quantity / 750 - 1,
    option_params: { size: { quantity, measure: 'ml', unit: 'bottle' } },
  }));

/** The page's own store has none of it. */
const wine = sampleProduct('Syrah', [...sizes(7, 30, 750, 1500), ...sizes(8, 31, 750, 1500), ...sizes(9, 32, 750)]);
/**
 * Without ids this is still a successful answer, with an empty list of stores, and so a different
 * case from a refusal.
 */
const found = (...ids: number[]) =>
  success({ merchants: ids.map((id) => ({ merchant: { id, name: `Store ${id}` }, offer_types: { delivery: true } })) });

/** @param answer what a search for stores finds */
async function open(answer: (request: SentRequest) => Answer | Promise<Answer>, config: GlobalConfig = {}) {
  sampleMaps(HOME, WORK);
  // `config` is spread last, so a test can override the store settings given here.
  const { server } = await openCart([wine], { merchantId: STORE, merchantIds: [STORE, 7, 8, 9], ...config });
  // Only the stores named in the request come back, compared as strings because query values are
  // text. When none of them carries the wine the list of products is empty, which is what a
  // request for the page's own store gets.
  server.answers['products/search.json'] = (request) => {
    const stores = valuesOf(request, 'merchant_ids');
    const merchants = wine.merchants!.filter(({ merchant_id }) => stores.includes(String(merchant_id)));
    return success({ products: merchants.length ? [{ ...wine, merchants }] : [] });
  };
  // The caller's function runs anew for each search, so an answer may depend on the request or
  // change during a test.
  server.answers[SEARCH] = answer;
  for (const id of [7, 8, 9]) server.answers[`merchants/${id}/product/Syrah/offers.json`] = () => success([]);
  // With this refused, no address can come from the server, and a test that remembers none starts
  // with an empty field.
  server.answers['users/location_data.json'] = () => refusal('Nobody knows');
  // Filters the recorded requests at each call, so a later call also sees later searches.
  const searches = () => server.requests.filter(({ path }) => path.endsWith(SEARCH));
  return { server, searches };
}

const showWine = () => show(ProductOffersWrapperComponent, { entityId: STORE, productId: 'Syrah' });
const remember = () => {
  localStorage.setItem('lastKnownLocation', HOME);
  localStorage.setItem('lastKnownLocationObj', JSON.stringify(LAST_ADDRESS));
};

beforeEach(() => {
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
});

it('sells what only other stores have to whoever gives his address, by key alone', async () => {
  const { server, searches } = await open(() => found(7, 8));
  showWine();
  await expect.element(page.getByRole('heading', { name: 'Syrah' })).toBeVisible();
  await expect.element(button('Continue')).toBeDisabled();
  await address.fill('27');
  await expect.element(page.getByRole('option')).toBeVisible();
  await userEvent.keyboard('{ArrowDown}{Enter}');
  await expect.element(button('Continue')).toBeEnabled();
  // The focus is still in the address field after the choice, and two steps of Tab lead to
  // Continue. Another focusable element in between would make Enter hit the wrong one.
  await userEvent.keyboard('{Tab}{Tab}{Enter}');
  await expect.element(fulfilledBy('Store 7')).toBeVisible();
  // One inner list means one search: neither the typing of "27" nor the choice of a suggestion
  // adds another.
  expect(searches().map((request) => valuesOf(request, 'address'))).toEqual([[`${HOME}, USA`]]);

  // The quantity is raised while Store 7 is chosen, and the cart must later hold 2 of "750 at 8".
  // So the quantity has to outlast the change of store, while the option becomes that of the new
  // store.
  await button('Increase quantity').click();
  await store('Store 8').click();
  await expect.element(fulfilledBy('Store 8')).toBeVisible();
  await button(/Add To Cart/).click();
  await expect.poll(() => server.quantities('8')).toEqual({ '750 at 8': 2 });
});

it('goes on with an address that was typed, in one press and with one question', async () => {
  const { searches } = await open(() => found(7));
  showWine();
  await address.fill(HOME);
  await expect.element(page.getByRole('option')).toBeVisible();
  // Closes the suggestions without taking one, so that only the typed text is left to go on with.
  await userEvent.keyboard('{Escape}');
  await button('Continue').click();
  await expect.element(fulfilledBy('Store 7')).toBeVisible();
  // Leaving the field and pressing the button must together lead to a single search.
  expect(searches()).toHaveLength(1);
});

describe('with a known address', () => {
  beforeEach(remember);

  it('searches once for each new address, and ignores what comes late for the old one', async () => {
    // Holds the resolver of the first search, which lets the test decide when the old answer
    // arrives.
    let answerOld: (answer: Answer) => void = () => undefined;
    // The search for the remembered address stays pending, while the one for any other address is
    // answered at once with Store 8.
    const { searches } = await open((request) =>
      valuesOf(request, 'address')[0] === HOME ? new Promise((answer) => (answerOld = answer)) : found(8),
    );
    showWine();
    await address.fill('90');
    await page.getByRole('option').click();
    await expect.element(fulfilledBy('Store 8')).toBeVisible();
    answerOld(found(7));
    // That nothing changes cannot be polled for: the next check would pass before the late answer
    // had been handled. The pause gives it time to do harm.
    await new Promise((later) => setTimeout(later, 100));
    await expect.element(fulfilledBy('Store 8')).toBeVisible();
    expect(searches()).toHaveLength(2);
    await expect.element(address).toHaveFocus();
  });

  it('tells a broken line from stores that do not deliver, and gets over both', async () => {
    let answer = refusal('Closed for tonight');
    // The closure reads `answer` at each search, so assigning to the variable is enough to change
    // what the next one gets.
    await open(() => answer);
    showWine();
    await expect.element(page.getByText('Closed for tonight')).toBeVisible();
    await expect.element(unavailable).not.toBeInTheDocument();
    // From here on the search succeeds but finds no store, which must show the notice on shipping
    // instead of the reason for a failure.
    answer = found();
    await button('Try again').click();
    await expect.element(unavailable).toBeVisible();
    await expect.element(button('Notify Me')).toBeVisible();
    answer = found(7);
    await address.fill('90');
    await page.getByRole('option').click();
    await expect.element(fulfilledBy('Store 7')).toBeVisible();
    await expect.element(unavailable).not.toBeInTheDocument();
  });

  it('asks again what the product is when the line was down', async () => {
    const { server } = await open(() => found(7));
    // Kept so that it can be put back before the retry. It has to be read after `open`, which
    // installs it.
    const answer = server.answers['products/search.json']!;
    server.answers['products/search.json'] = () => refusal('The cellar is flooded');
    showWine();
    await expect.element(page.getByText('The cellar is flooded')).toBeVisible();
    // The search for stores asks for it once more.
    await server.calm();
    // `elements()` looks once and does not wait, hence the pause until the server is calm.
    expect(page.getByText('Based on address:').elements()).toHaveLength(0);
    server.answers['products/search.json'] = answer;
    await button('Try again').click();
    await expect.element(page.getByRole('heading', { name: 'Syrah' })).toBeVisible();
    await expect.element(fulfilledBy('Store 7')).toBeVisible();
  });

  it('keeps the wanted size, and passes over stores that lack it', async () => {
    const { searches } = await open(() => found(9, 8));
    // Skips the 750 size and takes the 1500 one. Only its parameters go into the wanted option,
    // whose id "x" belongs to no store, so the match has to come from the size.
    const [, magnum] = sizes(7, 30, 750, 1500);
    const option = { option_id: 'x', option_params: magnum!.option_params!, query: [], product_id: [], images: null };
    // Not awaited, as the test has to work in the dialog while it is open.
    void openProductOffers(TestBed.inject(DialogOpener), {
      productId: 'Syrah',
      option,
      passedAddressObject: { full_address: WORK },
    });
    await expect.element(fulfilledBy('Store 8')).toBeVisible();
    // The address that is passed in wins over the remembered one.
    expect(valuesOf(searches()[0]!, 'address')).toEqual([WORK]);
    // Store 9 comes first in the answer but has no 1500 size, so Store 8 is taken, at 31 + 1500 /
    // 750 - 1 = 32.
    await expect.element(page.getByRole('note', { name: 'Product price $32.00' })).toBeVisible();
    await expect.element(store('Store 9')).toBeDisabled();
    await button(/^750 mL/).click();
    // Both stores have the 750 size, and the choice goes to Store 9, the first in the answer.
    await expect.element(fulfilledBy('Store 9')).toBeVisible();
    await button('Close').click();
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  });

  it('goes on at the store of a marketplace where one has bought, and keeps the stores when there are no more', async () => {
    const { searches } = await open(
      (request) => (valuesOf(request, 'limit')[0] ? refusal('No more today') : found(9, 8, 7)),
      { currentMerchant: { id: STORE, is_marketplace: true } },
    );
    // Store 8 is second in the answer, so seeing it chosen proves that this entry counts and not
    // the order.
    localStorage.setItem('qz_currentMerchantId', '8');
    showWine();
    await expect.element(fulfilledBy('Store 8')).toBeVisible();
    await store('Store 9').click();
    await expect.element(fulfilledBy('Store 9')).toBeVisible();
    await button('Show more').click();
    await expect.element(page.getByText('No more today')).toBeVisible();
    await expect.element(fulfilledBy('Store 9')).toBeVisible();
    const more = searches().at(-1)!;
    // Twelve stores are wanted in all and three are there, so 12 - 3 = 9 are asked for, and the
    // three are named as exempt.
    expect([valuesOf(more, 'limit'), valuesOf(more, 'exempted_merchant_ids')]).toEqual([['9'], ['9', '8', '7']]);
  });
});
