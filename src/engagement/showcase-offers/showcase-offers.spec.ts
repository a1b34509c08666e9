/*
 * Runs the whole product page in a browser against a simulated server and checks which stores it
 * lists, in what order and with which links. Each test passes open the answers to its searches,
 * one per search, then renders the page with showGin. What open returns reads the recorded
 * requests back as pairs of limit and exempted store ids, so the tests can tell how often and with
 * what the page searched.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import '../../styles/elements.css';
import { type Answer, openPage, refusal, sampleProduct, show, success } from '../../core/testing';
import { sampleMaps } from '../../kit/maps/testing/sample-maps';
import { recordAll } from '../testing/record-all';
import { ShowcaseProductOffersComponent } from './showcase-product-offers.component';

const HOME = '27 Quay Row, Ellery, NY 10987';
const SEARCH = 'merchants/preferred_merchants.json';

/** A store sells the gin under an address with its number; an odd one has no query of its own. */
const address = (id: number) => `https://store-${id}.test/${id === 3 ? 'gin' : 'shop/gin'}${id % 2 ? '' : '?size=1'}`;
/**
 * Each store has its own id as quantity, except store 5, which has none left. Even ids get a link
 * with a query, such as size=1 for store 2, so that joining further parameters is tested both with
 * and without one.
 */
const gin = (ids: readonly number[]) =>
  sampleProduct(
    'Gin',
    ids.map((id) => ({ merchant_id: id, product_id: 'Gin', product_url: address(id), quantity: id === 5 ? 0 : id })),
  );

/**
 * The first file maps store keys to links, the second describes the stores. Good is the one entry
 * that the first test expects in the list: trick has a script as its link, plain lacks https, west
 * does not serve NY, and unknown is missing from the references.
 */
const FILES: Readonly<Record<string, unknown>> = {
  '/destinations-external-stores/Gin.json': {
    trick: 'javascript:steal()',
    plain: 'http://plain.test/gin',
    sold: '',
    west: 'https://west.test/gin',
    unknown: 'https://unknown.test/gin',
    good: 'https://good.test/gin',
  },
  '/destinations-external-stores/references.json': {
    ...Object.fromEntries(['trick', 'plain', 'sold'].map((name) => [name, { name }])),
    west: { name: 'west', unavailable_states: ['NY'] },
    good: { name: 'Good', logo: 'javascript:steal()', merchantColorBackground: 'red; position: fixed' },
  },
};

/** @param stores whom each search finds, in turn */
function open(stores: (readonly number[] | Answer)[], files = FILES) {
  vi.spyOn(console, 'warn').mockReturnValue();
  openPage();
  sampleMaps(HOME);
  localStorage.setItem('lastKnownLocation', HOME);
  // The state matters: NY is what west names as unavailable.
  localStorage.setItem('lastKnownLocationObj', JSON.stringify({ state: 'NY', zipcode: '10987' }));
  const requests = recordAll(({ path, query }) => {
    if (path === SEARCH) {
      // Takes the next answer off the caller's array, so a test has to give as many entries as the
      // page makes searches.
      const found = stores.shift()!;
      // An entry that is no list of ids is a ready answer, such as a refusal, and goes out
      // unchanged.
      if (!Array.isArray(found)) return found as Answer;
      const merchants = (found as number[]).map((id) => ({
        merchant: {
          id,
          display_name: `Store ${id}`,
          storefront_info: { colors: { alt_color: id === 2 ? '#aa0000' : '' } },
        },
      }));
      return success({ merchants });
    }
    if (path === 'products/search.json') {
      // The product is offered by just those stores that the page asks about, so the links follow
      // from the search before.
      const ids = query.filter(([key]) => key.startsWith('merchant_ids')).map(([, id]) => Number(id));
      return success({ products: [gin(ids)] });
    }
    if (path.startsWith('/dest')) {
      // Without a file of that name the host answers 404, which is how a test with empty files has
      // no external stores.
      return Object.hasOwn(files, path) ? new Response(JSON.stringify(files[path])) : new Response('', { status: 404 });
    }
    return success();
  });
  // Reads the requests when it is called, so it has to be called after the page has done its
  // searches.
  return () =>
    requests
      .filter(({ path }) => path === SEARCH)
      .map(({ query }) => [
        query.find(([key]) => key === 'limit')?.[1],
        query.filter(([key, id]) => key.startsWith('exempted') && id).map(([, id]) => id),
      ]);
}

const showGin = (customOfferRedirector?: string) =>
  show(ShowcaseProductOffersComponent, { productId: 'Gin', supplierId: 7, product: gin([1]), customOfferRedirector });
const store = (name: string) => page.getByRole('link', { name: `Single offered store: ${name}`, exact: true });
const tags = (id: number) => `utm_source=ostrel&utm_medium=destinations&merchant-id=${id}`;

it('lists who sells the product to the address, and of a list written by others only what is sound', async () => {
  // Five stores are fewer than six, so the page reads the files, too, and Good follows those of
  // the platform.
  const searches = open([[1, 2, 4, 5, 6]]);
  showGin();
  await expect.element(store('Good')).toHaveAttribute('href', 'https://good.test/gin');
  await expect.element(store('Store 1')).toHaveAttribute('href', `https://store-1.test/shop/gin?${tags(1)}`);
  await expect.element(store('Store 2')).toHaveAttribute('href', `https://store-2.test/shop/gin?size=1&${tags(2)}`);
  const names = page
    .getByRole('link')
    .elements()
    .map((link) => link.textContent.trim());
  // What has colours comes first, and who has run out of it does not show.
  expect(names).toEqual(['Store 2', 'Store 1', 'Store 4', 'Store 6', 'Good']);
  // The colour that Good brings along holds a second style declaration; nothing of it may reach
  // the element.
  expect(store('Good').element().getAttribute('style')).toBeFalsy();
  expect(searches()).toEqual([['6', []]]);
});

it('shows more stores beside the first six, and leads to another place of those that have it', async () => {
  const searches = open([
    [1, 2, 3, 4, 6, 7],
    [8, 9],
  ]);
  // The redirector replaces what follows "/shop/", query included. Store 3 has no such part in its
  // link, so it keeps its own.
  showGin('r?y=2');
  await expect.element(store('Store 1')).toHaveAttribute('href', `https://store-1.test/shop/r?y=2&${tags(1)}`);
  await expect.element(store('Store 3')).toHaveAttribute('href', `https://store-3.test/gin?${tags(3)}`);
  await page.getByRole('button', { name: 'Show More Stores' }).click();
  await expect.element(store('Store 9')).toBeVisible();
  await expect.element(store('Good')).toBeVisible();
  await page.getByRole('button', { name: 'Show Less Stores' }).click();
  await expect.element(store('Store 9')).not.toBeInTheDocument();
  // Nine offers are loaded by now, so unfolding again needs no third search; the expected list
  // below has just two.
  await page.getByRole('button', { name: 'Show More Stores' }).click();
  await expect.element(store('Store 9')).toBeVisible();
  // One external store leaves room for 12 - 1 = 11 in the second search. The exempted ids stand in
  // the order shown, with the coloured store 2 first.
  expect(searches()).toEqual([
    ['6', []],
    ['11', ['2', '1', '3', '4', '6', '7']],
  ]);
});

it('leads to the product from each store on the map, too', async () => {
  open([[1]]);
  const { element } = showGin();
  await page.getByRole('tab', { name: 'Find Nearby' }).click();
  // The dot belongs to the name of the element; unescaped, the selector would look for a class.
  const map = () => element.querySelector('qz-elements\\.connected-store-map');
  await expect.poll(map).toMatchObject({ isDestinationsMode: true, entityId: 7, productParams: '{"ids":["Gin"]}' });
});

it('tells a failed search from one that found nobody', async () => {
  // The refusal answers the first search and the empty list the one after "Try again", so a
  // failure and an empty result appear in turn.
  open([refusal('We are counting'), []], {});
  showGin();
  await expect.element(page.getByRole('alert').getByText('We are counting')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByText(`No results for ${HOME}`)).toBeVisible();
});
