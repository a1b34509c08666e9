/*
 * Mounts the price rules of a product page in a real browser against a sample cart server and
 * checks prices, cart lines and notes. The open helper builds the server and the cart, installs
 * the price answers, signs a merchant in when one is given, and then shows the component. Those
 * answers are looked up in the shared months table when a request arrives, so a test can change
 * the table before or after opening. Most checks end at the server's carts, which count in
 * bottles, and server.calm() goes before a direct look at them.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CartRefill } from '../../core/cart/contents/cart-refill';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { ProductRecord } from '../../core/models/product';
import type { PriceRuleRecord } from '../../core/rest/answers';
import { type SampleCartServer, openCart, refusal, sampleProduct, show, stockUnit, success } from '../../core/testing';
import { Product } from '../../core/models/product';
import { NextMonthPricingPipe } from './next-month-pricing.pipe';
import { ProductPriceRulesComponent } from './product-price-rules.component';

const BOTTLE = stockUnit('Bottle', 1);
const CASE = stockUnit('Case', 12);
/**
 * Both products come in bottles and in cases of 12, so one purchase can be checked in either unit.
 */
const counted = { units_of_measure: [BOTTLE, CASE], quantity: 500 };
/**
 * Red alone has prices for next month; without that flag choosePeriod returns before it loads
 * anything.
 */
const red = sampleProduct('Red', { ...counted, available_price_periods: { next: true } });
const white = sampleProduct('White', counted);

type Params = Readonly<Record<string, unknown>>;

/**
 * The last argument is spread last and so overrides the defaults. The name goes into the corner as
 * well as into the button title, where the bold markup has to be rendered for the button to be
 * found as "Take 6 bottles".
 */
const rule = (name: string, position: number, params: Params = {}, more: Partial<PriceRuleRecord> = {}) =>
  ({
    grouping_name: 'By quantity',
    grouping_position: 1,
    sorting_position: position,
    available: true,
    display_elements: { top_left: name },
    app_actions: [{ type: 'addToCart', title: `Take <b>${name}</b>`, params }],
    ...more,
  }) satisfies PriceRuleRecord;

/**
 * The size replaces the quantity of the case unit, while the step becomes the assortment quantity
 * in bottles. A step of 24 with cases of 12 therefore moves the counter by two cases at a time.
 */
const mixed = (assortment: string, position: number, product: ProductRecord, size: number, step = 12) =>
  rule(
    `${product.name} in ${assortment}`,
    position,
    { product, stock_unit: { ...CASE, quantity: size }, quantity: 12, assortment_quantity: step },
    { grouping_name: 'Mixed', grouping_position: 2, grouping_assortment_name: assortment },
  );

/** What the server has for each month; a text is why it refuses. */
let months: Record<string, readonly PriceRuleRecord[] | string>;
let server: SampleCartServer;
let manager: Awaited<ReturnType<typeof openCart>>['manager'];

/**
 * Price requests alone, so that a test can count how often the page has asked.
 */
const asked = () => server.requests.filter(({ path }) => path.endsWith('/prices.json'));
/**
 * The exact match matters for the assortment named 6: a search for a part of the name would also
 * find "Take 6 bottles".
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const text = (shown: string | RegExp) => expect.element(page.getByText(shown));
/**
 * The filter finds a status that still asks for more. Once nothing is missing it has no match, so
 * that case is checked by its text instead.
 */
const status = () => expect.element(page.getByRole('status').filter({ hasText: 'more' }));

const open = async (config: GlobalConfig = {}, merchant?: number) => {
  ({ server, manager } = await openCart([red, white], config));
  // A month without an entry answers with an empty list, which is a success and not a refusal.
  const prices = ({ query }: { query: [string, string][] }) => {
    const answer = months[Object.fromEntries(query)['pricing_period']!] ?? [];
    return typeof answer === 'string' ? refusal(answer) : success(answer);
  };
  for (const id of ['Red', 'White']) server.answers[`merchants/412/product_option/${id}/prices.json`] = prices;
  if (merchant) signIn(merchant);
  // Another customer has other carts.
  await server.calm();
  const product = new Product(red);
  return show(ProductPriceRulesComponent, { product, option: product.option });
};

/**
 * Without a number the customer has no merchant. In portfolio mode the component then has no buyer
 * and sends no question.
 */
const signIn = (merchant?: number) =>
  TestBed.inject(CustomerManager).updateCustomer(
    new CustomerModel(merchant ? { id: merchant, merchant: { id: merchant } } : {}),
  );

/**
 * The month buttons need portfolioMode and showNextMonthPricing together, and portfolioMode also
 * makes the counter start in cases.
 */
const trade: GlobalConfig = {
  portfolioMode: true,
  currentEntityUserType: 'merchant_app_user',
  displayOnlyPriceRules: true,
  productPageDisplayConfig: { showNextMonthPricing: true },
};

// The table is made anew for each test, so replacing a month in one does not reach the next.
beforeEach(() => {
  vi.spyOn(console, 'debug').mockReturnValue();
  months = {
    current: [
      rule('24 bottles', 3, { quantity: 24, stock_unit: CASE, assortment_quantity: 24 }),
      rule('6 bottles', 1, { quantity: 6, stock_unit: BOTTLE, assortment_quantity: 6 }),
      rule('12 bottles', 2, { quantity: 12, stock_unit: CASE, assortment_quantity: 12 }),
    ],
  };
});

describe('prices by quantity', () => {
  it('stand in their order, put their quantity into the cart, and tell what is missing for the next', async () => {
    await open();
    await expect.element(button(/^Take/).first()).toHaveAccessibleName('Take 6 bottles');
    // 6 in the cart and the next rule at 12 leave 6 missing; then 18 against 24 leave 6 again; the
    // last press reaches 24, above which there is no rule.
    await button('Take 6 bottles').click();
    await status().toHaveTextContent('Add 6 more bottles for additional discount');
    await button('Take 12 bottles').click();
    // 18 now: half a case is no case.
    await status().toHaveTextContent('Add 6 more bottles');
    await button('Take 6 bottles').click();
    await expect.element(page.getByText('for additional discount')).not.toBeInTheDocument();
    await server.calm();
    // The two presses on 6 bottles share a line counted in bottles, and the 12 taken as a case
    // have a line of their own.
    expect(server.carts.get('412')?.lines.map(({ quantity }) => quantity)).toEqual([12, 12]);
  });

  it('are taken once by somebody who presses again before the page knows the cart', async () => {
    await open();
    // A loading cart keeps the first press waiting in act(), so the second one falls into the time
    // when the button is busy and must add nothing.
    manager.notifyLoading();
    await button('Take 6 bottles').click();
    await expect.element(button('Take 6 bottles')).toHaveAttribute('aria-busy', 'true');
    await button('Take 6 bottles').click();
    manager.notifyReady();
    await expect.element(button('Take 6 bottles')).toHaveAttribute('aria-busy', 'false');
    await server.calm();
    expect(server.quantities('412')).toEqual({ Red: 6 });
  });

  it('cannot be had when the rule is not available or nobody knows whether there is any', async () => {
    months['current'] = [
      rule('gone', 1, {}, { available: false }),
      rule('on call', 2, { product: sampleProduct('Rare', { max_purchase_quantity: 0 }) }),
    ];
    await open();
    // Forcing skips the wait for an enabled button, so the click really lands on one that is
    // disabled and must leave the cart empty.
    await button('Take gone').click({ force: true });
    await expect.element(page.getByRole('tooltip', { name: 'Not Available' })).toBeVisible();
    await server.calm();
    expect(server.carts.size).toBe(0);
  });

  it('keep the drawings of the store and lose its scripts', async () => {
    const corner = '<svg viewBox="0 0 1 1"><title>Star</title></svg><img src="x:" onerror="window.hacked = true">';
    months['current'] = [rule(corner, 1)];
    const { element } = await open();
    // Two drawings, because the rule helper puts the name into the corner and into the button
    // title.
    await vi.waitFor(() => expect(element.querySelectorAll('svg title')).toHaveLength(2));
    expect(element.querySelector('[onerror]')).toBeNull();
  });
});

describe('assortments', () => {
  // Runs after the outer beforeEach and replaces its current month. White stands in two
  // assortments, so a single purchase counts towards both.
  beforeEach(() => {
    months['current'] = [
      mixed('Any 12', 3, red, 12, 24),
      mixed('Any 4', 1, red, 4),
      mixed('Any 4', 2, white, 4),
      mixed('6', 4, white, 6),
      rule('6 bottles', 1, { quantity: 6, stock_unit: BOTTLE }),
    ];
  });

  // Counts the plus buttons on the page from zero: with Any 4 open, 1 is the line of White.
  const plus = (place: number) => page.getByRole('button', { name: 'Increase quantity' }).nth(place);

  it('follow the cart, and the shopper in between', async () => {
    await open({ portfolioMode: true }, 17);
    await button('Mixed').click();
    // One that a number names comes first.
    await expect.element(button('6')).toHaveAttribute('aria-pressed', 'true');
    // A click on a tab holds as long as the cart stays the same.
    await button('Any 4').click();
    await expect.element(button('Any 4')).toHaveAttribute('aria-pressed', 'true');
    await text('White in Any 4').toBeVisible();
    await plus(1).click();
    // The case of White counts in assortment 6 too: 1 of 6 is there, 5 are missing, and the
    // changed cart has turned the tab away from Any 4.
    await status().toHaveTextContent('Total 1 case Add 5 more cases for additional discount');
    await expect.element(button('6')).toHaveAttribute('aria-pressed', 'true');
    // Added through the manager and not on the page, because the tab has to follow a cart that
    // changes elsewhere as well.
    manager.addToCart({ product: new Product({ ...white, stock_unit: CASE }), quantity: 72 });
    await status().toHaveTextContent('Total 0 cases Add 12 more cases');
    await expect.element(button('Any 4')).toHaveAttribute('aria-pressed', 'true');
  });

  it('take what is missing in the first line from those that follow, and leave stored goods alone', async () => {
    await open({ portfolioMode: true }, 17);
    // Goods to be released from storage go into a cart of their own, which the counter must not
    // touch.
    const stored = new Product({ ...red, stored_item_action: 'release_from_storage' });
    manager.addToCart({ product: stored, quantity: 24 });
    manager.addToCart({ product: new Product(red), quantity: 5 });
    manager.addToCart({ product: new Product({ ...red, stock_unit: CASE }), quantity: 20 });
    await button('Mixed').click();
    await button('Any 4').click();
    // One step down is 12 bottles. The first line gives its 5 and disappears, the second gives the
    // other 7 and goes from 20 to 13.
    await page.getByRole('button', { name: 'Decrease quantity' }).first().click();
    await vi.waitFor(() => expect(manager.numberOfItemsInCart(new Product(red))).toBe(13));
    await server.calm();
    expect(server.carts.get('412')?.lines.map(({ quantity }) => quantity)).toEqual([13]);
    expect(server.quantities('412-release_from_storage')).toEqual({ Red: 24 });
  });
});

describe('a business', () => {
  // A locator looks for its element at each use, so one made before the page is open serves all
  // tests of the group.
  const quantity = page.getByRole('spinbutton', { name: 'Quantity' });

  it('sees the prices of its own for each month', async () => {
    months['next'] = [rule('next month', 1, { stock_unit: CASE })];
    await open(trade, 17);
    await expect.element(button('Take 6 bottles')).toBeVisible();
    // The merchant number 17 reaches the server as 17_merchant, which is how it knows whose prices
    // to give.
    expect(Object.fromEntries(asked()[0]!.query)).toMatchObject({ acting_as_entity: '17_merchant' });
    await button(/^Next month/).click();
    await expect.element(button('Take next month')).toBeVisible();
    // Prices of another month can be read but not bought: the rule's button and the counter are
    // both disabled.
    await expect.element(button('Take next month')).toHaveAttribute('aria-disabled', 'true');
    await expect.element(button('Increase quantity')).toBeDisabled();
    await button(/^Last month/).click();
    await text('No previous month pricing currently available').toBeVisible();
    // Changed before the click, because each choice of a month loads anew. The refusal then shows
    // its text, and the next choice must work again after it.
    months['current'] = 'The list is being printed';
    await button(/^Current month/).click();
    await text('The list is being printed').toBeVisible();
    await button(/^Next month/).click();
    await expect.element(button('Take next month')).toBeVisible();
  });

  it('counts in the unit that it likes', async () => {
    await open(trade, 17);
    // A business starts with the largest unit, so this adds a case, which is 12 bottles.
    await button('Increase quantity').click();
    await expect.element(quantity).toHaveValue(1);
    await button('Cases').click();
    await button('Bottles').click();
    // The 12 bottles taken as a case do not count here: in bottles the buyer starts from zero.
    await expect.element(quantity).toHaveValue(0);
    // As many as a case holds are still bottles for who counts bottles.
    await quantity.fill('12');
    // Leaving the field hands over the typed number.
    await userEvent.tab();
    await expect.element(quantity).toHaveValue(12);
    await button('Increase quantity').click();
    await expect.element(quantity).toHaveValue(13);
    await server.calm();
    // The first line is the case from the beginning, the second the bottles: 12 typed and one
    // added.
    expect(server.carts.get('412')?.lines.map((line) => line.quantity)).toEqual([12, 13]);
  });

  it('goes on with the bottles that came from elsewhere when they make up whole cases', async () => {
    await open(trade, 17);
    // Added without a case as its unit, yet 24 bottles are shown as 2 cases.
    manager.addToCart({ product: new Product(red), quantity: 24 });
    await expect.element(quantity).toHaveValue(2);
    await button('Increase quantity').click();
    await expect.element(quantity).toHaveValue(3);
    await button('Take 12 bottles').click();
    await expect.element(quantity).toHaveValue(4);
    await server.calm();
    // 24 bottles, one case by the counter and one by the rule make 48, all in the same line.
    expect(server.carts.get('412')?.lines.map((line) => line.quantity)).toEqual([48]);
  });

  it('finds its cases in one line when more come from a shelf or an order, and loose bottles in another', async () => {
    await open(trade, 17);
    const bottles = new Product({ ...red, quantity: 12 });
    await button('Take 12 bottles').click();
    manager.addOrRemoveProduct(bottles, 12);
    await TestBed.inject(CartRefill).fill([bottles]);
    await expect.element(quantity).toHaveValue(2);
    // Five bottles do not fill a case, so they get a second line beside the 24.
    manager.increaseQuantityBy(bottles, 5);
    await server.calm();
    expect(server.carts.get('412')?.lines.map((line) => line.quantity)).toEqual([24, 5]);
    // Seven more, and what was loose is a case, too.
    manager.increaseQuantityBy(bottles, 7);
    await expect.element(quantity).toHaveValue(3);
    // The cart holds 36 bottles. Going from 3 cases to 1 takes 24 of them out and leaves a single
    // line of 12.
    await quantity.fill('1');
    await userEvent.tab();
    await server.calm();
    expect(server.carts.get('412')?.lines.map((line) => line.quantity)).toEqual([12]);
  });

  it('takes its prices along when it signs out, and nobody waits for those of nobody', async () => {
    const { element, settled } = await open(trade, 17);
    await expect.element(button('Take 6 bottles')).toBeVisible();
    // If the page asked again after the sign-out, this refusal would appear in its text and the
    // count of requests would be 2.
    months['current'] = 'No';
    signIn();
    await expect.element(button('Take 6 bottles')).not.toBeInTheDocument();
    await settled();
    expect([element.textContent, asked().length]).toEqual(['', 1]);
  });
});

it.each([
  ['a business, by the case', trade, 17, 'Increase quantity', 12],
  ['a shopper', { displayOnlyPriceRules: true }, undefined, /Add To Cart$/, 1],
])('sells at the plain price to %s when the month has no rules', async (_, config, merchant, press, bottles) => {
  // An empty answer is still an answer. The business then gets the counter, where one press is 12
  // bottles, and the shopper the usual cart button, where it is 1.
  months['current'] = [];
  await open(config, merchant);
  await text('$20.00').toBeVisible();
  await text('per bottle').toBeVisible();
  await page.getByRole('button', { name: press }).last().click();
  await vi.waitFor(() => expect(server.quantities('412')).toEqual({ Red: bottles }));
});

it.each([
  ['a business, and says why', trade, 17],
  ['a shopper', {}, undefined],
])('shows nothing of the option before to %s', async (_, config, merchant) => {
  const { element, give, settled } = await open(config, merchant);
  await expect.element(button('Take 6 bottles')).toBeVisible();
  // Set before the option changes, so that the question for White is the one refused while the
  // prices of Red are already gone.
  months['current'] = 'The line is busy';
  const other = new Product(white);
  give({ option: other.option, product: other });
  await expect.element(button('Take 6 bottles')).not.toBeInTheDocument();
  // A business could not buy without these prices and gets the reason and a way to try again; a
  // shopper sees nothing at all.
  if (merchant) {
    await text('The line is busy').toBeVisible();
    months['current'] = [rule('once again', 1)];
    await button('Try again').click();
    await expect.element(button('Take once again')).toBeVisible();
  } else {
    await server.calm();
    await settled();
    expect(element.textContent).toBe('');
  }
  // The same option in a new record is no news.
  const before = asked().length;
  // The component compares store, option and buyer by their values, so a copy with the same ones
  // starts no new request.
  give({ option: { ...other.option } });
  await settled();
  expect(asked()).toHaveLength(before);
});

it('names the months around a date that the next month lacks', () => {
  // 31 January has no counterpart in February: moving just the month of that date would land in
  // March. The month before lies in another year, and a period that is not known gives an empty
  // text.
  const name = (period: string) => new NextMonthPricingPipe().transform(new Date(2026, 0, 31), period);
  const month = (place: number) => new Date(2026, place, 1).toLocaleString(undefined, { month: 'long' });
  expect(['previous', 'current', 'next', 'later'].map(name)).toEqual([month(11), month(0), month(1), '']);
});
