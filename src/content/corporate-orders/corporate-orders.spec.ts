/*
 * Runs the corporate order wizard against a small server in memory, and tests the order model and
 * the checks of its recipients directly. The wizard's tests start from a filled cart and one order
 * record, which the server's answers read and replace. They change that record or the spies for
 * saving and placing to play another window, a refusal or a lost answer. As cart, order and page
 * follow one another with a delay, they wait for a text before they act.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { Product } from '../../core/models/product';
import type { CorporateOrderRecord, CorporateRecipient } from '../../core/rest/answers';
import { type Answer, STORE, openCart, refusal, sampleProduct, show, success } from '../../core/testing';
// Loaded ahead: the calls would wait for them while they are compiled.
import '../../core/rest/calls/later-calls';
import { CorporateOrder, CorporateOrderRecipient } from './order/corporate-order';
import { newestRecipients, recipientFaults } from './review/stored-recipients';
import { CorporateOrdersComponent } from './wizard/corporate-orders.component';

const ORDERS = `merchants/${STORE}/corporate_orders`;
/**
 * The totals below rest on these prices: two Red make $21.00, and four White at 3 bring that to
 * $33.00.
 */
const red = sampleProduct('Red', { price: 10.5 });
const engraving = { id: 71, title: 'Engraving', fee: 12 };
const white = sampleProduct('White', { price: 3, product_modifiers: [engraving] });
const address = { street_address: '3 Quay Row', city: 'Ellery Harbor', state: 'NY', zipcode: '10987' };

interface SentGoods {
  readonly products: readonly { readonly product: { readonly option_id: string; readonly quantity: number } }[];
}

/** The wizard beside a server that keeps the order, for a customer whose cart has been filled on another page. */
async function openWizard(kept: Partial<CorporateOrderRecord> = {}, config: GlobalConfig = {}) {
  const { server, manager } = await openCart([red, white], config);
  server.customer = { id: 7, name: 'Nora' };
  server.carts.set(String(STORE), { id: 1, lines: [{ option_id: 'Red', quantity: 2, product_modifiers: {} }] });
  await TestBed.inject(CustomerManager).refreshCustomer();
  // Holds the wizard back until the two Red have arrived, so that it meets a cart that was full
  // before it.
  await vi.waitFor(() => expect(manager.numberOfItemsInCart({ option: { option_id: 'Red' } })).toBe(2));

  // As kept is spread last, a test can replace any of these fields. Later changes build a new
  // record in place of altering this one.
  let order: CorporateOrderRecord = {
    id: 'o1',
    state: 'draft',
    recipients: [{ id: 'r1', name: 'Ada', address }],
    ...kept,
  };
  // Placing empties the carts on the server as well, while the order keeps its gifts as lines of
  // its own.
  const place = vi.fn((): Answer | Promise<Answer> => {
    order = { ...order, state: 'pending' };
    server.carts.clear();
    return success(order);
  });
  // Plays the server's part in a save: option ids and quantities become priced lines, which
  // replace the earlier ones as a whole. Two Red become one line with price 10.5 and quantity 2,
  // hence $21.00 per recipient.
  const update = vi.fn((goods: SentGoods): Answer | Promise<Answer> => {
    const lines = goods.products.map(({ product: { option_id, quantity } }) => {
      // Only these two are sold here, so an id other than Red is taken for White.
      const product = option_id === 'Red' ? red : white;
      const [option] = product.merchants![0]!.product_options!;
      return { product, option, quantity, price: option!.price ?? undefined };
    });
    order = { ...order, single_product_orders: lines };
    return success(order);
  });
  // The answers are functions, so each request gets the order as it stands at that moment, with
  // whoever has been added since.
  server.answers[`${ORDERS}/get_or_create.json`] = () => success(order);
  server.answers[`${ORDERS}/o1.json`] = () => success(order);
  server.answers[`${ORDERS}/o1/update_products.json`] = ({ body }) => update(body!['cart_content'] as SentGoods);
  server.answers[`${ORDERS}/o1/place_order.json`] = () => place();
  server.answers[`merchants/${STORE}/web_categories.json`] = () => success({ type: 'vertical_list' });
  show(CorporateOrdersComponent, { merchantId: STORE, containerId: 'gifts' });
  /** As another window does. */
  const addRecipient = (recipient: CorporateRecipient) => {
    // Changes the server's record only, and the wizard learns of it with a later answer.
    order = { ...order, recipients: [...(order.recipients ?? []), recipient] };
  };
  return { manager, place, update, addRecipient, server };
}

const button = (name: string) => page.getByRole('button', { name });
const tab = (name: string) => page.getByRole('tab', { name });

it('takes over a cart that was full before, and shows and places what the server has', async () => {
  const { place, update, addRecipient } = await openWizard();
  await expect.element(page.getByText('$21.00 Per recipient')).toBeVisible();
  // Once and no more: the answer to the save must not set off another. The modifiers lie in the
  // cart as an object and are sent as a list.
  expect(update).toHaveBeenCalledExactlyOnceWith({
    offer_type: 'delivery',
    products: [{ product: expect.objectContaining({ option_id: 'Red', quantity: 2, product_modifiers: [] }) }],
  });
  await button('Continue').click();
  await expect.element(page.getByRole('heading', { name: 'Edit recipients' })).toHaveFocus();
  await button('Continue').click();
  await expect.element(page.getByText('Total: $21.00')).toBeVisible();

  // Ben comes when the review has already shown a total for one. Placing must therefore stop, show
  // 2 × 21 = $42.00 and leave the order unplaced.
  addRecipient({ id: 'r2', name: 'Ben', address });
  await button('Place Order').click();
  await expect.element(page.getByText('changed in another window')).toBeVisible();
  await expect.element(page.getByText('Total: $42.00')).toBeVisible();
  expect(place).not.toHaveBeenCalled();

  // It is done, but nobody hears of it.
  const done = place.getMockImplementation()!;
  // The order is placed before the error is thrown, so the server has it although the request
  // fails. The real work was taken out of the spy beforehand, as calling place() in here would
  // call this very function again.
  place.mockImplementation(async () => {
    await done();
    throw new TypeError('The line is cut.');
  });
  const placing = button('Place Order');
  // The second click must not place the order again, which the count at the end proves.
  await placing.dblClick();
  await expect.element(page.getByRole('heading', { name: 'We have received your order' })).toBeVisible();
  await expect.element(placing).not.toBeInTheDocument();
  await expect.element(page.getByText('Thank you for your order')).toBeVisible();
  expect(place).toHaveBeenCalledOnce();
});

// Both rows put one White of a second shop into the cart and differ only in the chains. With
// chains 1 and 2 just the Red is sent, with 1 and 1 both are.
it.each([
  ['stays out of it on a site of independent shops', [1, 2], ['Red']],
  ['is sent, too, where both belong to one chain', [1, 1], ['Red', 'White']],
])('what lies in the cart of another shop %s', async (_what, chains, gifts) => {
  const merchantConfigs = chains.map((id, place) => ({ merchant: { id: STORE + place, chain: { id } } }));
  const { manager, update } = await openWizard({}, { merchantConfigs });
  const [store] = white.merchants!;
  // The shop is changed on the option and on the entry around it, so that the two agree.
  const option = { ...store!.product_options![0]!, merchant_id: STORE + 1 };
  const merchants = [{ ...store!, merchant_id: STORE + 1, product_options: [option] }];
  manager.addToCart({ product: new Product({ ...white, merchants, option }), quantity: 1 });
  await vi.waitFor(() => {
    const sent = update.mock.lastCall?.[0].products.map(({ product }) => product.option_id);
    // The cart holds three items in both rows, two Red and one White. What is missing from the
    // gifts has thus been left out of the save and not lost from the cart.
    expect([sent, manager.totalNumberOfItemsInCart()]).toEqual([gifts, 3]);
  });
});

it('goes on only when the server has the latest cart', async () => {
  const { manager, update } = await openWizard();
  await expect.element(page.getByText('$21.00 Per recipient')).toBeVisible();
  // Only the next save is refused, and the one after it reaches the server again.
  update.mockImplementationOnce(() => refusal('Closed'));
  manager.addToCart({ product: new Product(white), quantity: 4 });
  await expect.element(page.getByText("could not update order's products, please try again")).toBeVisible();
  await expect.element(page.getByText('$21.00 Per recipient')).toBeVisible();
  // Continue saves once more because the last save has failed. Only then does the order come to 21
  // + 4 × 3 = $33.00.
  await button('Continue').click();
  await tab('Review').click();
  await expect.element(page.getByText('Total: $33.00')).toBeVisible();
  await expect.element(page.getByText("could not update order's products")).not.toBeInTheDocument();
});

it('leaves the gifts of a placed order alone until the shopper says otherwise', async () => {
  const { manager, place, update } = await openWizard();
  await expect.element(page.getByText('$21.00 Per recipient')).toBeVisible();
  // In another window.
  void place();
  // Two Red and two White come to 21 + 6 = $27.00 for the only recipient, against the $21.00 of
  // the placed order.
  manager.addToCart({ product: new Product(white), quantity: 2 });
  const change = button('Give everybody what is in my cart instead');
  await expect.element(change).toBeVisible();
  // Still the save from the beginning: a placed order does not follow the cart by itself, and
  // declining the change sends nothing either.
  expect(update).toHaveBeenCalledOnce();
  await change.click();
  await expect.element(page.getByText('The order then comes to $27.00 in place of $21.00.')).toBeVisible();
  await button('Keep them').click();
  expect(update).toHaveBeenCalledOnce();
  await change.click();
  await button('Change the gifts').click();
  await expect.element(page.getByText('$27.00 Per recipient')).toBeVisible();
});

it('says in the review what has come to the gifts from the cart meanwhile, and what is no part of them', async () => {
  const { manager } = await openWizard();
  await expect.element(page.getByText('$21.00 Per recipient')).toBeVisible();
  await tab('Recipients').click();
  // The extra is chosen on the option, as a shopper would have it in his cart. Its fee of 12 must
  // stay out of the total, which is 21 + 2 × 3 = $27.00.
  const option = { ...white.merchants![0]!.product_options![0]!, selected_product_modifiers: [engraving] };
  // As another window does.
  manager.addToCart({ product: new Product({ ...white, option }), quantity: 2 });
  await tab('Review').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Added for everybody: 2 × White.');
  await expect.element(page.getByText('Nobody gets: Engraving (White).')).toBeVisible();
  await expect.element(page.getByText('Total: $27.00')).toBeVisible();
  // On the second visit nothing has been added since the first, so the notice has to be gone while
  // the total stays.
  await button('Back').click();
  await tab('Review').click();
  await expect.element(page.getByText('Total: $27.00')).toBeVisible();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
});

it('forgets the recipients when their sender signs out', async () => {
  const { server } = await openWizard();
  await tab('Recipients').click();
  await expect.element(page.getByLabelText('Name')).toHaveValue('Ada');
  // The server forgets the customer first, so a request made after signing out finds nobody.
  server.customer = undefined;
  TestBed.inject(CustomerManager).afterCustomerSignOut();
  await expect.element(button('Login / Create an Account')).toBeVisible();
  // No field is left anywhere in the page, so the names are gone and not merely covered.
  expect(document.querySelector('input')).toBeNull();
});

it('reads an order with gaps, and keeps what an answer does not name', () => {
  // The cast gets a null past the types, and the order has to read as one without recipients.
  const order = new CorporateOrder({ id: 'o1', state: 'draft', recipients: null as never });
  expect([order.getPricePerRecipient(), order.getRecipients(), order.hasRecipients()]).toEqual([0, [], false]);
  // A recipient that nobody has filled in does not count as one.
  order.setRecipients([CorporateOrderRecipient.createPristine()]);
  expect(order.hasRecipients()).toBe(false);
  const lines = [
    { price: 10.5, quantity: 2 },
    { price: 3, quantity: 1 },
  ];
  // The answer names no id, so 'o1' has to survive it. The lines come to 2 × 10.5 + 3 = 24.
  order.update({ state: 'pending', single_product_orders: lines });
  expect([order.id, order.isPlaced(), order.getPricePerRecipient(), order.getRecipients()]).toEqual([
    'o1',
    true,
    24,
    [],
  ]);
});

it('names whom the store could not reach', () => {
  // The street '12' is not empty and is still reported as missing, so a bare number does not pass
  // for a street.
  const stored = [
    { id: 'r1', name: 'Ada', address },
    { id: 'r2', name: '', address: { ...address, street_address: '12', zipcode: '' } },
    { id: 'r3', name: 'Cy', address },
  ];
  const typed = [...stored, { name: 'Dee' }, { name: ' ' }].map((record) => new CorporateOrderRecipient(record));
  typed[2] = new CorporateOrderRecipient({ ...typed[2]!, name: 'Cyd' });
  expect(recipientFaults(typed, stored).map(({ place, name, words }) => `${place} ${name}: ${words}`)).toEqual([
    '1 Recipient 2: Missing: name, street address, zip code',
    '2 Cyd: Not saved yet',
    '3 Dee: Not saved yet',
  ]);
  // Another window has corrected the first one, removed the second and added a further one.
  const changed = [{ ...stored[0]!, name: 'Adah' }, stored[2]!, { id: 'r4', name: 'Ed', address }];
  // Ada was not touched here and takes the new name, while the typed Cyd wins over the stored Cy.
  // The second one is dropped with its record, Dee and the blank one stay because they were never
  // stored, and Ed joins at the end.
  expect(newestRecipients(typed, changed).map(({ name }) => name)).toEqual(['Adah', 'Cyd', 'Dee', ' ', 'Ed']);
});
