/*
 * Runs the list service and the hearts of OwnMarks against recorded requests with fixed answers. A
 * test starts with a new injector, and announcing a signed-in customer sets off the loading of his
 * lists. Calling openNextPage in mid-test builds the services anew, so a heart they still know has
 * come through the browser's storage.
 */
import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { ElementActionsService } from '../actions/element-actions.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel, type CustomerSource } from '../../core/models/customer';
import { Product } from '../../core/models/product';
import { openPage, recordRequests, refusal, sampleProduct, type SentRequest, success } from '../../core/testing';
import { OwnMarks } from './own-marks';
import { ProductListsService } from './product-lists.service';

const showMessage = vi.fn();
let lists: ProductListsService;
let requests: SentRequest[];

const tellCustomer = (customer: CustomerSource) =>
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel(customer));
/**
 * Compares the end of the path, so a count of remove_product leaves remove_product_list.json out.
 */
const requestsOf = (call: string) => requests.filter(({ path }) => path.endsWith(call)).length;

/**
 * Keyed by the last part of the path. A call without an entry, such as add_product, still
 * succeeds.
 */
const answers: Record<string, unknown> = {
  'available_lists.json': [{ list_name: 'favorites' }, { list_name: 'Party' }],
  'product_status_in_lists.json': [
    { list_name: 'favorites', in_list: false },
    { list_name: 'Party', in_list: true },
  ],
  'remove_product_list.json': [{ list_name: 'favorites' }],
};

const openNextPage = () => {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({ providers: [{ provide: ElementActionsService, useValue: { showMessage } }] });
  lists = TestBed.inject(ProductListsService);
};

beforeEach(() => {
  showMessage.mockClear();
  openPage();
  requests = recordRequests(({ path, body }) =>
    body?.['list_name'] === 'full' ? refusal('The list is full') : success(answers[path.split('/').at(-1)!]),
  );
  openNextPage();
});

// The second announcement is held back by isLoading, the third by initialLoad, which is false by
// then. A second empty entry would mean that the first sign-in had cleared the lists.
it('publishes the lists of whoever is signed in, and loads them once', async () => {
  const published: string[] = [];
  lists.getListsObservable().subscribe((all) => published.push(all.map(({ list_name }) => list_name).join()));
  tellCustomer({ id: 1 });
  tellCustomer({ id: 1 });
  await expect.poll(() => published).toEqual(['', 'favorites,Party']);
  tellCustomer({ id: 1 });
  expect(requestsOf('available_lists.json')).toBe(1);

  // The last two differ only in their merchant, and that alone must empty the lists, before any
  // new answer arrives.
  const others = [{}, { id: 2 }, { id: 3, merchant: { id: 7 } }, { id: 3, merchant: { id: 8 } }];
  for (const other of others) {
    tellCustomer(other);
    expect(lists.lists).toEqual([]);
    expect(published.at(-1)).toBe('');
    if (other.id) await expect.poll(() => lists.lists).toHaveLength(2);
  }
});

// The heart is stored without a buyer until claimHearts writes him in. The next page compares him,
// merchant included, with the current one; for visitors that is undefined, so a claimed heart does
// not match.
it.each([
  ['him', { id: 1, merchant: { id: 7 } }, true],
  ['the next bar', { id: 1, merchant: { id: 8 } }, false],
  ['somebody else', { id: 2 }, false],
  ['visitors', {}, false],
])('shows a heart that was pressed before anybody was known to %s, on a page from before', async (_, next, isShown) => {
  const isFavorite = () => TestBed.inject(OwnMarks).isFavorite(new Product(sampleProduct('Red')));
  await lists.updateProductListItem({ id: 'Red' }, true, 'favorites');
  tellCustomer({ id: 1, merchant: { id: 7 } });
  await expect.poll(isFavorite).toBe(true);
  openNextPage();
  tellCustomer(next);
  expect(isFavorite()).toBe(isShown);
});

it('keeps a heart for whoever leaves the page before the answer', async () => {
  const isFavorite = () => TestBed.inject(OwnMarks).isFavorite(new Product(sampleProduct('Red')));
  // Not awaited: the heart is in storage before the request goes out, and the next page reads it
  // there.
  const answer = lists.updateProductListItem({ id: 'Red' }, true, 'favorites');
  openNextPage();
  tellCustomer({ id: 1 });
  await expect.poll(isFavorite).toBe(true);
  await answer;
});

it('sends a heart again that Safari cut off as its page was left, once Back brings it up, as it is wanted by then', async () => {
  // Only the first fetch fails, and it bypasses the recorder, so the lost add_product is not
  // counted. The repeat reads the last heart from storage, finds false and sends remove_product
  // instead.
  vi.mocked(window.fetch).mockRejectedValueOnce(new TypeError('Load failed'));
  const answer = lists.updateProductListItem({ id: 'Red' }, true, 'favorites');
  // On the page that he went to.
  TestBed.inject(OwnMarks).noteFavorite('Red', false);
  window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  await answer;
  expect([requestsOf('add_product'), requestsOf('remove_product')]).toEqual([0, 1]);
});

it('shows every later change in the statuses that a screen got', async () => {
  const statuses = (await lists.productListsStatus('p1'))!;
  // A computed value is kept until a signal it read changes, so this also proves that the records
  // and their array report changes.
  const shown = computed(() => statuses.map(({ list_name, in_list }) => `${list_name} ${in_list}`).join());
  expect(shown()).toBe('favorites false,Party true');

  const product = { id: 'p1', customer_favorite: false };
  await lists.updateProductListItem(product, true, 'favorites');
  await lists.updateProductListItem(product, true, 'Gifts');
  expect(shown()).toBe('favorites true,Party true,Gifts true');
  expect(product.customer_favorite).toBe(true);
  // Gifts is new and gets published; favorites is a default list and never is by a status change.
  expect(lists.lists).toEqual([{ list_name: 'Gifts' }]);
  expect(await lists.productListsStatus('p1')).toBe(statuses);
  expect(requestsOf('product_status_in_lists.json')).toBe(1);
});

it('knows a first favourite at once, and the other lists when asked', async () => {
  await lists.updateProductListItem({ id: 'p1' }, true, 'favorites');
  expect(lists.productStatus.get('p1')).toEqual([{ list_name: 'favorites', in_list: true }]);
  expect(lists.lists).toEqual([]);
  // The answer says false for favorites, but the status noted earlier wins, and only Party is
  // added from it.
  expect(await lists.productListsStatus('p1')).toEqual([
    { list_name: 'favorites', in_list: true },
    { list_name: 'Party', in_list: true },
  ]);
});

it('forgets the statuses of a customer who signs out, and asks nothing without an entity', async () => {
  tellCustomer({ id: 1 });
  await lists.productListsStatus('p1');
  tellCustomer({});
  // Signing out starts a new turn with empty maps, so p1 is asked for again and the count becomes
  // 2.
  await lists.productListsStatus('p1');
  expect(requestsOf('product_status_in_lists.json')).toBe(2);

  openPage({ actualEntity: undefined });
  expect(await lists.productListsStatus('p2')).toBeUndefined();
  expect(requestsOf('product_status_in_lists.json')).toBe(2);
});

it('tells the customer why a product could not be added', async () => {
  await expect(lists.updateProductListItem({ id: 'p1' }, true, 'full')).rejects.toBe('The list is full');
  expect(showMessage).toHaveBeenCalledWith('Error', 'The list is full');
  // The failure is thrown on before updateListStatus runs, so the refused name does not become a
  // list.
  expect(lists.lists).toEqual([]);
});

it('takes a deleted list from the lists and from its products', async () => {
  const statuses = await lists.productListsStatus('p1');
  await lists.deleteProductList('Party');
  expect(lists.lists).toEqual([{ list_name: 'favorites' }]);
  // The entry for Party stays in the array that the screen holds, with in_list set to false.
  expect(lists.isProductInLists(statuses)).toBe(false);
});
