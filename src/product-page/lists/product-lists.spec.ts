/*
 * Tests the panel that puts a product on lists, in a browser and against a fake server. That
 * server reads the shared lists and objection at each request, so a test can change its answers
 * midway. Both are set anew before each test, while the record of requests begins in open, which
 * therefore has to come before changes is called.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { Product } from '../../core/models/product';
import type { ProductListStatus } from '../../core/rest/answers';
import { openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ProductItemListsComponent } from './product-item-lists.component';

const LISTS = 'merchants/412/product_list';

let lists: readonly ProductListStatus[];
/** Why the server refuses; the empty text takes everything. */
let objection: string;
let requests: ReturnType<typeof recordRequests>;

/**
 * Locators look for their element when they are used, so they can be made before a page exists.
 */
const pin = page.getByRole('button', { name: 'Manage product list' });
const row = (name: string) => page.getByRole('button', { name });
/**
 * Reading the lists is not a POST, so what remains is what the customer changed.
 */
const changes = () => requests.filter(({ method }) => method === 'POST').map(({ path, body }) => [path, body]);

/**
 * The heart starts as a known false. The component carries a heart over only when it differs from
 * an earlier known one, so an undefined start would hide the change.
 */
const open = (product = new Product(sampleProduct('Red', {}, { customer_favorite: false })), isSignedIn = true) => {
  openPage();
  requests = recordRequests(({ path }) => {
    if (objection) return refusal(objection);
    return success(path.endsWith('product_status_in_lists.json') ? lists : []);
  });
  // Without this step the customer is not merely signed out but still unknown, and whatever waits
  // for whenKnown goes on waiting.
  if (isSignedIn) TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 9 }));
  return show(ProductItemListsComponent, { product });
};

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
  objection = '';
  // The records are built anew because the component may change them. The two that are read-only
  // differ in in_list: the one holding the product is shown, the other is left out.
  lists = [
    { list_name: 'favorites', in_list: false },
    { list_name: 'purchased', in_list: true, read_only: true },
    { list_name: 'stored_items', in_list: false, read_only: true },
  ];
});

it('pins a product to a list and takes it off, once for each click', async () => {
  const product = new Product(sampleProduct('Red'));
  open(product);
  await pin.click();
  await expect.element(page.getByText('Purchased')).toBeVisible();
  await expect.element(page.getByText('Stored Items')).not.toBeInTheDocument();
  // The second click arrives while the first change is still under way and is ignored. Had it
  // counted, a second request would show up below.
  await row('Add to Favorites').dblClick();
  await expect.element(row('Remove from Favorites')).toBeVisible();
  expect(product.customer_favorite).toBe(true);
  expect(changes()).toEqual([[`${LISTS}/add_product`, { list_name: 'favorites', product_id: 'Red' }]].map(matching));

  // From here on each request is refused. The row keeps its name, and the reason has to reach the
  // customer as a message.
  objection = 'This list is full';
  const told = vi.spyOn(TestBed.inject(ElementActionsService), 'showMessage').mockReturnValue(undefined);
  await row('Remove from Favorites').click();
  await vi.waitFor(() => expect(told).toHaveBeenCalledWith('Error', 'This list is full'));
  // Escape closes the panel and hands the focus back to the pin, so that keyboard users don't lose
  // their place.
  await userEvent.keyboard('{Escape}');
  await expect.element(pin).toHaveFocus();
});

/**
 * The path must be equal, but the body may hold more fields than those named.
 */
const matching = ([path, body]: unknown[]) => [path, expect.objectContaining(body as object) as unknown];

it('begins a list of the customer with the product', async () => {
  const { element } = open();
  await pin.click();
  await row('Create a list').click();
  const name = page.getByRole('textbox', { name: 'Name of the list' });
  await expect.element(name).toHaveFocus();
  // None of these signs is a Latin letter or a digit, so the key would consist of underscores
  // alone and the name is turned down.
  await name.fill('¡¿!?');
  await expect.element(row('Create List')).toBeDisabled();
  // The space and the exclamation mark each become an underscore and the letters become small,
  // which gives my_products_ below.
  await name.fill('My Products!');
  await userEvent.keyboard('{Enter}');
  await expect.element(row('Remove from My Products')).toBeVisible();
  // The dialog has closed by now, and the focus must be back inside the component instead of lost
  // on the page.
  expect(element.contains(document.activeElement)).toBe(true);
  expect(changes()).toEqual([matching([`${LISTS}/add_product`, { list_name: 'my_products_' }])]);
});

it('follows the heart that a page hands over anew', async () => {
  const { give } = open();
  await pin.click();
  await expect.element(row('Add to Favorites')).toBeVisible();
  // A bare record with the same id arrives, now with its heart set. Only the row follows; the
  // empty list of changes shows that nothing is sent to the server.
  give({ product: sampleProduct('Red', {}, { customer_favorite: true }) });
  await expect.element(row('Remove from Favorites')).toBeVisible();
  expect(changes()).toEqual([]);
});

it('is for customers who are signed in, and closes when they leave', async () => {
  // Passing undefined picks the default product, so that only the second argument differs.
  open(undefined, false);
  const told = vi.spyOn(TestBed.inject(ElementActionsService), 'showMessage').mockReturnValue(undefined);
  const customers = TestBed.inject(CustomerManager);
  await pin.click();
  await expect.element(page.getByRole('status', { name: 'Loading' })).toBeVisible();
  // The panel opens before anybody knows the customer, and the message has to wait until that is
  // settled.
  expect(told).not.toHaveBeenCalled();
  // This settles the question with nobody signed in: the waiting click now closes the panel and
  // tells why.
  customers.updateCustomer();
  await vi.waitFor(() => expect(told).toHaveBeenCalledWith('Error', 'You must be logged in to perform this action.'));
  await expect.element(row('Create a list')).not.toBeInTheDocument();
  expect(requests).toEqual([]);

  customers.updateCustomer(new CustomerModel({ id: 9 }));
  await pin.click();
  await expect.element(row('Add to Favorites')).toBeVisible();
  // Here the panel is closed by the effect on the customer's id, not by a click, so no second
  // message is needed.
  customers.updateCustomer(new CustomerModel());
  await expect.element(row('Create a list')).not.toBeInTheDocument();
});

it('opens for a customer who has pressed it before anybody knew him', async () => {
  open(undefined, false);
  await pin.click();
  // The click has already opened the panel. Signing in resolves the wait, the panel stays, and the
  // same effect loads the lists.
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 9 }));
  await expect.element(row('Add to Favorites')).toBeVisible();
});

it('says when the lists cannot be read, and tries again', async () => {
  objection = 'The lists are being sorted';
  open();
  await pin.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('The lists are being sorted');
  // The server reads the objection at the next request, so trying again succeeds without a new
  // page.
  objection = '';
  await row('Try again').click();
  await expect.element(row('Add to Favorites')).toBeVisible();
});
