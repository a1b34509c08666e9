/*
 * Runs the store picker in a browser with four configured stores, and checks the list, the search
 * by address, the choice of a store and links that name one. Each test calls `open` before `show`,
 * because the component reads the configured stores and the path as soon as it is created. The
 * remembered store lives in localStorage and is 12 unless a test writes another id. Leaving and
 * reloading the page are spied on, so the tests can count them and stay where they are.
 */
import { beforeEach, describe, expect, it, vi, type MockInstance } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import { ChainStorePickerComponent } from './chain-store-picker.component';

/**
 * Longitude comes first, as in GeoJSON.
 */
const at = (lng: number, lat: number) => ({ location: { coordinates: [lng, lat] } });
/**
 * Mill Park has two spaces and a "#" to try the writing of paths. The two Hilltops share a name,
 * so a link to "hilltop" fits both 14 and 15. Store 15 has no address and so no place on the map.
 */
const merchants = [
  { id: 12, name: 'Harbor Street', pickup: true, delivery: true, address: at(-73.87, 41.03) },
  { id: 13, name: 'Mill  Park #2', pickup: true, address: at(-73.85, 41.04) },
  { id: 14, name: 'Hilltop', shipping: true, address: at(-73.89, 41.05) },
  { id: 15, name: 'Hilltop', shipping: true },
];

let leave: MockInstance<typeof pageExit.leave>;
let reload: MockInstance<typeof pageExit.reload>;
/**
 * Storage holds text, so ids are compared as '12' and not as 12.
 */
const stored = () => localStorage['qz_currentMerchantId'] as string | undefined;
/**
 * The labels come in page order, so one comparison checks the order, the number of cards and
 * repeated names.
 */
const names = () =>
  page
    .getByRole('article')
    .elements()
    .map((card) => card.getAttribute('aria-label'));
const button = (name: string) => page.getByRole('button', { name, exact: true });

function open(path = '/stores') {
  openPage({ merchantConfigs: merchants.map((merchant) => ({ merchant })) }, path);
}

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
  leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  reload = vi.spyOn(pageExit, 'reload').mockReturnValue();
  localStorage['qz_currentMerchantId'] = '12';
});

describe('the list of a chain', () => {
  it('has the current store on top and the others below, by what they offer', async () => {
    open();
    show(ChainStorePickerComponent);
    // Without a filter the remembered store, 12, leads and the others keep the order of the
    // configuration.
    await expect.poll(names).toEqual(['Harbor Street', 'Mill  Park #2', 'Hilltop', 'Hilltop']);
    await expect.element(page.getByText('SHOPPING FROM:')).toBeVisible();
    expect(
      page
        .getByRole('button', { name: /^\d show/ })
        .elements()
        .map(({ textContent }) => textContent!.trim()[0]),
    ).toEqual(['1', '2', '3', '4']);
    // Store 12 alone delivers, and it already stands on top as the current store, so nothing is
    // left for the list below.
    await button('Delivery').click();
    await expect.element(page.getByText('No results for the selected filters')).toBeVisible();
    await button('Shipping').click();
    // Harbor Street does not ship, yet stays: the filter spares the current store.
    await expect.poll(names).toEqual(['Harbor Street', 'Hilltop', 'Hilltop']);
  });

  it('shows those near a zip code, and keeps what was there when they can’t be found', async () => {
    open();
    let answer = () => refusal('The map is folded wrongly.');
    // The arrow looks up `answer` at each request, so assigning a new function below changes the
    // next reply.
    const requests = recordRequests(() => answer());
    // The offer types arrive as JSON text, as an attribute in markup would give them.
    show(ChainStorePickerComponent, { selectedOfferTypes: '["shipping"]' });
    await page.getByRole('textbox', { name: 'Zip code' }).fill('02134');
    await expect.element(page.getByText('The map is folded wrongly.')).toBeVisible();
    // No search has succeeded yet, so the list still comes from the configuration, filtered by
    // shipping.
    expect(names()).toEqual(['Harbor Street', 'Hilltop', 'Hilltop']);
    answer = () =>
      success({
        merchants: [{ merchant: merchants[2], offer_types: { shipping: true, pick_up: false } }],
        location: at(-71.13, 42.35),
      });
    await button('Try again').click();
    // One Hilltop instead of two shows that the list now comes from the answer, which holds store
    // 14 but not 15. The current store is on top although the answer lacks it.
    await expect.poll(names).toEqual(['Harbor Street', 'Hilltop']);
    await expect.element(page.getByText(/^\d+\.\d\d mi$/).first()).toBeVisible();
    // The last request is the repeated one. Values of a query are text, hence '12' and '15'.
    const sent = Object.fromEntries(requests.at(-1)!.query);
    expect(sent).toMatchObject({
      address: '02134, US',
      current_merchant_id: '12',
      limit: '15',
      'offer_types[]': 'shipping',
    });
    // The message needs three things: a finished load, no known location, and an address other
    // than the one the page gave. Typing 99999 meets the last one.
    answer = () => success({ merchants: [], location: null });
    await page.getByRole('textbox', { name: 'Zip code' }).fill('99999');
    await expect.element(page.getByText('We could not find this zip code.')).toBeVisible();
  });

  it.each([
    ['{"zipcode":"02134"}', 'address[zipcode]', '02134'],
    ['02134, US', 'address', '02134, US'],
  ])('looks around the address %s of the page’s markup', async (address, key, sent) => {
    open();
    const requests = recordRequests(() => success({ merchants: [] }));
    show(ChainStorePickerComponent, { address });
    // Before the first request the query is undefined, which makes an empty Map, so the poll goes
    // on instead of throwing.
    await expect.poll(() => new Map(requests.at(-1)?.query).get(key)).toBe(sent);
  });

  it('marks in the app the store that the app shows, whatever the browser remembers', async () => {
    open();
    // The id is text here and a number in the configuration; both must count as the same store. In
    // app mode the remembered 12 is not looked at.
    show(ChainStorePickerComponent, { appMode: true, appStoreId: '14' });
    await expect.element(page.getByRole('article').first()).toHaveAccessibleName('Hilltop');
    await expect.element(page.getByText('SHOPPING FROM:')).toBeVisible();
    // Four cards but three buttons: the current store does not offer itself.
    expect(button('Shop this Store').elements()).toHaveLength(3);
  });

  it('shows all stores in the app rather than none, and hands the choice on', async () => {
    open();
    const onSelect = vi.fn();
    // No store offers "courier", so the filter finds nothing and the app falls back to the whole
    // list. 'TRUE' shows that the case of the attribute does not matter.
    show(ChainStorePickerComponent, { appMode: true, selectedOfferTypes: ['courier'], onSelect, showMap: 'TRUE' });
    await expect.element(page.getByRole('heading', { name: 'No Matches: Try Another Location' })).toBeVisible();
    await button('Shop this Store').first().click();
    // Also the one that the page has kept: the app may have another store, or none yet.
    expect(onSelect).toHaveBeenCalledWith(12);
    expect([stored(), reload.mock.calls.length]).toEqual(['12', 0]);
  });
});

describe('a picked store', () => {
  it('is the current one on the next page, under its name', async () => {
    open();
    show(ChainStorePickerComponent);
    // The first button belongs to store 13, as the card of the current store has none.
    await button('Shop this Store').first().click();
    await vi.waitFor(() => expect(reload).toHaveBeenCalled());
    expect([stored(), localStorage['qz_currentMerchantName']]).toEqual(['13', 'Mill  Park #2']);
    expect(document.cookie).toContain('qz_currentMerchantId=13');
  });

  it('takes the place of the one that the address names', async () => {
    open('/store-locator/harbor-street');
    show(ChainStorePickerComponent);
    await button('Shop this Store').first().click();
    // A reload would keep the path, and the path would pick Harbor Street again, so the page is
    // left for the path of the chosen store. Both spaces become hyphens, and "#" is written as %23
    // because it would otherwise start a fragment.
    await vi.waitFor(() => expect(leave).toHaveBeenCalledWith('/store-locator/mill--park-%232'));
  });
});

describe('a link to a store', () => {
  // The columns are the title, the path, the remembered id before and after, and the number of
  // reloads. For "hilltop" the last match would be 15, but 14 is among the matches and remembered,
  // so it stays. The last path is a broken percent escape, which must not stop the page.
  it.each([
    ['picks it', '/store-locator/mill--park-%232', '12', '13', 1],
    ['is content when it is the current one', '/store-locator/mill--park-%232', '13', '13', 0],
    ['leaves the shopper at his own of two with one name', '/store-locator/hilltop', '14', '14', 0],
    ['picks nothing by a name that no store has', '/store-locator/%E0%A4%A', '12', '12', 0],
  ])('%s', async (_, path, before, after, reloads) => {
    localStorage['qz_currentMerchantId'] = before;
    open(path);
    // Where the id does not change, the poll below passes at once, so the count of reloads means
    // little unless the component has settled first.
    await show(ChainStorePickerComponent).settled();
    await expect.poll(stored).toBe(after);
    expect(reload).toHaveBeenCalledTimes(reloads);
  });

  it('does not load the page again and again where nothing is remembered', async () => {
    // Browsers throw such an error when storage is blocked. The choice then can't outlast a
    // reload, and the link would pick the store anew on each page.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('Blocked', 'SecurityError');
    });
    open('/store-locator/hilltop');
    show(ChainStorePickerComponent);
    // The named store is on top even though it could not be stored.
    await expect.poll(() => names()[0]).toBe('Hilltop');
    expect(reload).not.toHaveBeenCalled();
  });
});
