/*
 * Pins down how the product model, the carts and the e-mail gift card check behave, by building
 * them from small plain records. A record goes into a `Product`, which settles on an option, and
 * the cases then read the prices, units, addresses and carts that follow from it. Several cases
 * change a live field afterwards and read again, since the derived values have to follow. Those
 * that depend on settings of the page or on its store call `openPage` before they build anything.
 */
import { computed } from '@angular/core';
import { describe, expect, it } from 'vitest';
import { openPage, sampleProduct, stockUnit } from '../testing';
import { Carts } from './carts';
import { chooseModifiers } from './chosen-modifiers';
import { isEGiftCard } from './gift-card';
import { Product, ProductOptionRecord, ProductRecord } from './product';
import { ProductList } from './product-list';

/**
 * One store holds all the options, and the record names neither a store nor an option, so the
 * constructor has to choose among them. The record's own name and price are there to be told apart
 * from those of an option.
 */
const withOptions = (...product_options: ProductOptionRecord[]): ProductRecord => ({
  id: 'p1',
  name: 'Red',
  description: 'A wine',
  price: 9,
  merchants: [{ merchant_id: 412, product_options }],
});
const inStorage = (quantity: number) => ({ stored_items: { quantity } });

describe('option', () => {
  // None of these options has a price or stock, so none can be bought and the choice falls back to
  // the default one. Ids match across text and number, but the chosen id keeps the type that it
  // has in the record, hence the '3' as text.
  it.each([
    ['the wanted one, as text or number', 2, 2],
    ['the default one when the wanted one is not sold', 9, '3'],
    ['the default one', undefined, '3'],
  ])('is %s', (_, wanted, chosen) => {
    const product = new Product(
      withOptions({ option_id: 1 }, { option_id: 2 }, { option_id: '3', default_option: true }),
      wanted,
    );
    expect(product.currentOptionId).toBe(chosen);
  });

  it.each([
    ['sold out', { price: 9, quantity: 0 }],
    ['sold out by more than there was', { price: 9, quantity: -2 }],
    ['without a price', { price: 0, quantity: 5 }],
    ['sold by phone alone', { price: 9, quantity: 5, max_purchase_quantity: 0 }],
  ])('is the first that can be bought where the default one is %s', (_, usual) => {
    const first = { option_id: 'bottle', default_option: true, ...usual };
    const magnum = { option_id: 'magnum', price: 20, quantity: 5 };
    // The half bottle has a price but no stock, so the search has to pass over it too and not
    // simply take the option after the default one.
    const record = withOptions(first, { option_id: 'half', price: 5, quantity: 0 }, magnum);
    const product = new Product({ ...record, product_url_path: '/red' });
    expect(product.currentOptionId).toBe('magnum');
    // The platform draws the page of an address without an option for the default one.
    expect(product.url).toMatch(/option-id=magnum$/);
    // An option that is asked for by its id wins even if it cannot be bought. With no other option
    // to turn to, the default one stays as well.
    expect(new Product(record, 'bottle').currentOptionId).toBe('bottle');
    expect(new Product(withOptions(first)).currentOptionId).toBe('bottle');
  });

  it('of which more was sold than there was is sold out', () => {
    const product = new Product(withOptions({ option_id: 1, price: 9, quantity: -2 }));
    // The constructor raises the stock of -2 to 0. Without that the check for sold out stores
    // would answer false, because it compares the quantity with exactly 0.
    expect([product.option?.quantity, product.allMerchantsAllOptionsOutOfStock()]).toEqual([0, true]);
    // An option that stands directly on the record, outside any store, gets the same correction.
    expect(new Product({ option: { quantity: -1 } }).maxPurchaseQuantity).toBe(0);
  });

  it('stays when the store has none, and comes from the row when there is no store', () => {
    const product = new Product({ ...withOptions(), option: { option_id: 5 } });
    // The store's list is empty, so neither option 7 nor a default one is found, and the current
    // option is the last resort.
    product.loadProductOption(7);
    expect(product.currentOptionId).toBe(5);
    expect(new Product(withOptions()).canAddToCart()).toBe(false);
    const stored = Product.fromSpo({ product: { id: 1 }, option: { option_id: 8 }, price: 3, quantity: 2 });
    expect([stored.currentOptionId, stored.price, stored.quantity, stored.cartType]).toEqual([8, 3, 2, 'invalid']);
  });

  it('follows the store, and so does the cart', () => {
    const stores = [412, 413].map((merchant_id) => ({
      merchant_id,
      product_options: [{ option_id: `o${merchant_id}`, merchant_id }],
    }));
    // No `merchant_id` is given, so the first store counts and the product starts with o412. The
    // `cart_type` of 412 has to be dropped on the change of store, or the product would still
    // point to the former cart.
    const product = new Product({ id: 1, merchants: stores, cart_type: '412' });
    product.setMerchantId('413');
    expect([product.currentOptionId, product.cartType]).toEqual(['o413', '413']);
    product.stored_item_action = 'put_in_storage';
    expect(product.cartType).toBe('413-put_in_storage');
  });
});

it('has no extras of today where an order lists it', () => {
  openPage({ productPageDisplayConfig: { showModifiers: true } });
  const option = { option_id: 8, product_modifiers: [{ id: 1, title: 'Wax seal', fee: 2.5, is_default: true }] };
  const product = { id: 1, option };
  // The default extra counts for a product made directly. This shows that the empty list for the
  // row comes from `fromSpo` and not from the page's settings.
  expect(new Product(product).selectedModifiers).toHaveLength(1);
  expect(Product.fromSpo({ product, option, price: 3, quantity: 2 }).selectedModifiers).toEqual([]);
});

describe('as plain data', () => {
  it('keeps every field in a copy, a spread, JSON and a message to another window', () => {
    const product = new Product({
      ...withOptions({ option_id: 1, option_display_data: { name: 'Red 2020' } }, { option_id: 2 }),
      quantity: 3,
    });
    // Option 2 is chosen after the product was made, and a fresh choice would give option 1. A
    // copy that lost the live fields would therefore be noticed.
    product.loadProductOption(2);
    product.shipping_availability = 'Available for shipping';
    const copies = [
      new Product(product),
      { ...product },
      JSON.parse(JSON.stringify(product)),
      structuredClone(product),
    ];
    for (const copy of copies) {
      const again = new Product(copy as ProductRecord);
      expect([again.currentOptionId, again.quantity, again.shipping_availability]).toEqual([
        2,
        3,
        'Available for shipping',
      ]);
      // Going back to option 1 needs the stores to have come along in the copy. The option's name
      // then covers the product's own, which has to survive under `_name`.
      again.loadProductOption(1);
      expect([again.name, again._name, again._description, again._price]).toEqual(['Red 2020', 'Red', 'A wine', 9]);
    }
  });

  it('is made anew with its record only, not when the model that it copies or its own store changes', () => {
    const source = new Product(withOptions({ option_id: 1 }, { option_id: 2 }));
    let made = 0;
    // The constructor reads its source untracked, so the computed value does not depend on it.
    // Otherwise the new quantity of the source would build a second product, `made` would be 2 and
    // the choice of option 2 would be lost.
    const copy = computed(() => (made++, new Product(source)));
    copy().setMerchantId(412);
    source.quantity = 2;
    copy().loadProductOption(2);
    expect([copy().currentOptionId, made]).toEqual([2, 1]);
  });

  it('lets templates follow what is assigned, and ignores assignments to what it works out', () => {
    const product = new Product(withOptions({ option_id: 1, price: 4 }, { option_id: 2, price: 6 }));
    const price = computed(() => product.price);
    expect(price()).toBe(4);
    product.option = product.merchantOptions[1];
    // `Object.assign` throws on a property that has a getter and no setter, so this line also
    // shows that such assignments are swallowed. The price then comes from the second option, 6,
    // and not from the assigned 1.
    Object.assign(product, { price: 1, name: 'x', unitsOfMeasure: [] });
    expect([price(), product.name]).toEqual([6, 'Red']);
  });
});

describe('address', () => {
  const origin = window.location.origin;
  // The rows follow the order in which an address is looked for: the product's path, the option's
  // path, the option's full address, and last the ids. The option is added to the product's path
  // only where it differs from the one that the page opens with, so option 2 is named and option 1
  // is not.
  it.each<[string, ProductRecord, string | undefined]>([
    ['its own path', { product_url_path: '/red', option: { product_url_path: '/no' } }, `${origin}/shop/red`],
    ['the option’s path', { option: { product_url_path: '/red' } }, `${origin}/shop/red`],
    ['the option’s address', { option: { product_url: 'https://x.test/a' } }, 'https://x.test/a'],
    [
      'its own path and the option that is not the first',
      { ...withOptions({ option_id: 1 }, { option_id: 2 }), option: { option_id: 2 }, product_url_path: '/red' },
      `${origin}/shop/red?option-id=2`,
    ],
    [
      'its own path alone for the first option',
      { ...withOptions({ option_id: 1 }, { option_id: 2 }), option: { option_id: 1 }, product_url_path: '/red' },
      `${origin}/shop/red`,
    ],
    ['its ids', { id: 'a&b', option: { option_id: 7 } }, `${origin}/shop?product-id=a%26b&option-id=7`],
    ['nothing that would run as a script', { option: { product_url: 'javascript:alert(1)' } }, undefined],
  ])('comes from %s', (_, record, address) => {
    expect(new Product(record).url).toBe(address);
  });
});

describe('quantities', () => {
  it('count in the largest unit that they come out even in', () => {
    // The units are out of order on purpose, since the search for the largest fitting one relies
    // on their being sorted by size. 18 leaves 6 over when divided by 12, so it counts as 3
    // Six-packs, and 5 fits nothing but single bottles.
    const product = new Product(
      withOptions({ units_of_measure: [stockUnit('Case', 12), stockUnit('Bottle', 1), stockUnit('Six-pack', 6)] }),
    );
    const counted = [24, 18, 5].map((quantity) => {
      product.quantity = quantity;
      return `${product.quantityInUomForCurrentQty} ${product.unitNameForQuantity(2)}`;
    });
    expect(counted).toEqual(['2 Cases', '3 Six-packs', '5 Bottles']);
    expect([product.smallestUnitOfMeasureQuantity, product.largestUnitOfMeasureQuantity]).toEqual([1, 12]);
  });

  it('are limited by the purchase limit, by the stock, and in storage by what lies there', () => {
    // A limit of null means that there is none, so the stock of 5 counts. A limit of 0 is kept as
    // 0 and means that the shopper has to call.
    const limits = [{ max_purchase_quantity: 2 }, { max_purchase_quantity: null }, { max_purchase_quantity: 0 }].map(
      (limit) => new Product(withOptions({ quantity: 5, ...limit })),
    );
    expect(limits.map((product) => product.maxPurchaseQuantity)).toEqual([2, 5, 0]);
    expect(limits.map((product) => product.shouldCallForAvailability())).toEqual([false, false, true]);
    limits[0]!.stored_item_action = 'release_from_storage';
    expect(limits[0]!.maxPurchaseQuantity).toBe(5);
  });

  it('of orders are summed over the options and shown by status', () => {
    const info = (quantity: number) => ({
      ordered: { stock_unit: stockUnit('Case', 12), metadata: { confirmed_quantity: quantity, lost_quantity: 1 } },
    });
    const product = new Product(withOptions({ product_lists_info: info(24) }, { product_lists_info: info(5) }));
    // 24 comes to 2 whole cases, while 5 does not fill one and stays 5, which makes 7. The lost
    // quantity does not appear among the statuses.
    expect(product.orderingStatusesAndQuantitiesInUom).toEqual([{ status: 'confirmed', quantity: 7 }]);
  });
});

describe('prices', () => {
  it('of modifiers are charged, and alone make no price before a discount', () => {
    const engraving = { id: 7, fee: '10.50' };
    const product = new Product(
      withOptions({ option_id: 1, price: 20 }, { option_id: 2, price: 0 }, { option_id: 3, price: 5 }, { price: 0 }),
    );
    // The second model is made before the extra is chosen, and its total is read once at 0. It
    // still has to show 10.5 afterwards, so the choice is shared between models of the same
    // option. The prices of 0 are left out of the range, or its lowest would be 0.
    const card = new Product(product);
    const fees = computed(() => card.onlySelectedModifiersTotal);
    expect(fees()).toBe(0);
    chooseModifiers(product, [engraving]);
    expect([fees(), card.originalPrice, card.priceRange]).toEqual([10.5, undefined, { lowest: 5, highest: 20 }]);
    // The chosen extra belongs to the option and not to the product: it is gone with option 3 and
    // back with option 1.
    product.loadProductOption(3);
    expect(product.hasSelectedModifiers).toBe(false);
    product.loadProductOption(1);
    expect(product.hasSelectedModifiers).toBe(true);
  });
});

it.each([
  ['another bar code', { barcode: '2', size: { quantity: '750', measure: 'ml' } }, true, false],
  ['an open vintage', { vintage: null, size: { quantity: 750, measure: 'ml' } }, true, false],
  ['another size', { size: { quantity: 375, measure: 'ml' } }, false, false],
  ['the same', { barcode: '1', vintage: '2020', size: { measure: 'ml', quantity: 750 } }, true, true],
])('compares options with %s', (_, option_params, alike, same) => {
  const product = new Product({
    option: { option_params: { barcode: '1', vintage: '2020', size: { quantity: 750, measure: 'ml' } } },
  });
  const option = { option_params } as unknown as ProductOptionRecord;
  // The plain comparison overlooks bar code and vintage and looks at the size, where '750' equals
  // 750 and the order of the fields does not matter. With `true` the bar code and the vintage have
  // to agree as well.
  expect([product.isSameOption(option), product.isSameOption(option, true)]).toEqual([alike, same]);
});

it('shows one badge for each group, and finds what is stored in any option', () => {
  const icon = (group_name: string, mini_badge_html: string) => ({ group_name, mini_badge_html });
  const product = new Product(
    withOptions(
      { product_badge_icons: [icon('organic', 'a'), icon('new', '')] },
      { product_badge_icons: [icon('organic', 'b'), icon('new', 'c')], product_lists_info: inStorage(4) },
    ),
  );
  // The first option's badge wins in its group, but an empty one does not take the place: for
  // "new" the second option supplies c.
  expect(product.productBadgeIcons.map(({ mini_badge_html }) => mini_badge_html)).toEqual(['a', 'c']);
  expect(product.quantityInStorage).toBe(4);
});

describe('carts', () => {
  // The 9 is the store's stock of the option, while `quantity` is what lies in the cart. What is
  // passed in `more` comes last and so overrides both.
  const line = (option_id: string, quantity: number, more: Partial<ProductRecord> = {}): ProductRecord => ({
    name: option_id,
    quantity,
    option: { option_id, quantity: 9 },
    ...more,
  });

  it('sum up only what every cart knows, and find carts by id, store and product', () => {
    // The page belongs to store 413, so the second cart is the default one, although 412 stands
    // first. An unknown id such as 99 gives the first cart instead.
    openPage({ merchantId: 413 });
    const carts = new Carts({
      412: { cart_id: 1, cart_type: '412', products: [line('a', 2)], estimated_subtotal: 5, original_subtotal: 6 },
      413: { cart_id: 2, cart_type: '413', products: [line('b', 3, { cart_type: '413' })], estimated_subtotal: 7 },
    });
    // Only the first cart has an original subtotal, so that sum is 0 and not 6, whereas 5 and 7
    // add up to 12.
    expect([carts.estimated_subtotal, carts.original_subtotal, carts.totalNumberOfItemsInCart]).toEqual([12, 0, 5]);
    expect([carts.cartId, carts.getCartFromId('2')?.cart_id, carts.getCartFromId(99)?.cart_id]).toEqual([2, 2, 1]);
    expect(carts.getCart(carts.products[1])).toBe(carts.defaultCart);
  });

  it('answer when there is nothing in them', () => {
    const carts = new Carts({});
    expect([carts.isEmpty(), carts.sub_total, carts.getCart(), carts.defaultCart]).toEqual([
      true,
      0,
      { products: [] },
      undefined,
    ]);
    expect(carts.noStoredAndNotStoredItemsInCart()).toBe(true);
  });

  // The quantities are in base units: 12, 24 and 36 make 1, 2 and 3 cases, 6 in all. The lines of
  // option b have no unit, so 3 and 1 count singly as 4 items, and the summary of the whole list
  // leaves them out for want of a unit name.
  it('add up the units of an option, and count what no unit fits as items', () => {
    const carts = new Carts({
      412: {
        products: [
          line('a', 12, { stock_unit: stockUnit('Case', 12) }),
          line('a', 24, { stock_unit: stockUnit('Case', 12) }),
          line('a', 36, { stock_unit: stockUnit('Case', 12) }),
          line('b', 3),
          line('b', 1),
        ],
      },
    });
    const [cases, items] = ['a', 'b'].map((option_id) => carts.stockUnitsSummaryByOption({ option_id }));
    expect(cases).toEqual([{ unit: 'Cases', count: 6 }]);
    expect(items).toEqual([{ unit: 'Items', count: 4 }]);
    expect(ProductList.stockUnitsSummary(carts.products)).toEqual([{ unit: 'Cases', count: 6 }]);
  });

  it('leave the items that they are made from as they are', () => {
    const item = { option_id: 2, ...withOptions({ option_id: 1 }, { option_id: 2 }) };
    // Both calls build carts from the same object. If the first one changed the item or used up
    // its `option_id`, the second would fall back to option 1.
    const chosen = () => new Carts({ 1: { products: [item] } }).firstProduct?.currentOptionId;
    expect([chosen(), chosen()]).toEqual([2, 2]);
  });
});

// Both the name and the view have to fit: "Gift Card" without a word for its being electronic is
// not enough, nor is the right name among the wines.
it.each([
  ['eGift Card', 'gifts', true],
  ['$50 E-Gift Certificate', 'gifts', true],
  ['Digital Gift Card', 'gifts', true],
  ['Gift Card in a wooden box', 'gifts', false],
  ['The Welcome Home Box', 'gifts', false],
  ['eGift Card', 'wine', false],
])('%s among the %s comes by e-mail: %s', (name, view, comesByMail) => {
  expect(isEGiftCard(new Product(sampleProduct(name, {}, { views: [view] })))).toBe(comesByMail);
});
