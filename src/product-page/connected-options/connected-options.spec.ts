/*
 * Follows sizes and vintages from a store's raw options to what the shopper has selected. First
 * the options are grouped, then a group is looked for at another store, and last the service takes
 * its list from a prepared file or from the product itself. The groups made in the first step are
 * the input of the others, so one set of rows serves throughout.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { OptionParams, ProductOptionRecord } from '../../core/models/product';
import { openPage, sampleProduct } from '../../core/testing';
import { type ConnectedOption, DEFAULT_CONNECTED_OPTION, connectedOptionsOf } from './connected-option';
import { ConnectedOptions } from './connected-options';
import { matchMerchantOption } from './match-merchant-option';

const OTHER_STORE = 500;

/**
 * `more` comes last, so it can replace the unit or add a field such as a pack.
 */
const ml = (quantity: number, more: object = {}) => ({ size: { quantity, measure: 'ml', unit: 'bottle', ...more } });
const picture = (name: string) => ({ large: `https://pictures.test/${name}.svg` });

/** A wine as several products of one store: two bar codes of the same bottle, a magnum and something without a size. */
const rows: readonly ProductOptionRecord[] = [
  { option_id: 'a', product_id: 1, option_params: { ...ml(750), barcode: 111 } },
  {
    option_id: 'b',
    product_id: 2,
    option_params: { ...ml(750), barcode: 222 },
    option_display_data: { images: { primary: picture('front'), more_images: [picture('back')] } },
  },
  { option_id: 'c', product_id: 3, option_params: ml(1500) },
  { option_id: 'd', product_id: 4, option_params: {} },
];

// Comparisons and absent files are logged, which would fill the test output.
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
});

describe('the sizes of a product', () => {
  it('are one for each size and vintage, led by the option with the most pictures', () => {
    const wine = sampleProduct('Rosso', rows);
    // Grouping sorts options and strips units; the snapshot proves that it does so on copies.
    const before = structuredClone(wine);
    const [bottle, magnum, ...others] = connectedOptionsOf(wine);
    // Bar codes do not part a group, so 'a' and 'b' become one. The one with pictures leads, and
    // its product id comes first.
    expect(bottle).toMatchObject({ option_id: 'b', product_id: [2, 1], images: { primary: picture('front') } });
    // The bar code is left out of the query, and so is 'bottle', as it is the only unit among the
    // rows.
    expect(bottle!.query).toEqual([{ size: { quantity: 750, measure: 'ml' } }]);
    expect([magnum!.option_id, others]).toEqual(['c', []]);
    expect(wine).toEqual(before);
  });

  it('keep units that differ', () => {
    // With two units neither is dropped, and they alone keep these equal volumes apart.
    const options = [{ option_params: ml(750) }, { option_params: ml(750, { unit: 'can' }) }];
    expect(
      connectedOptionsOf(sampleProduct('Spritz', options)).map(({ option_params }) => option_params.size?.unit),
    ).toEqual(['bottle', 'can']);
  });
});

describe('the same size at another store', () => {
  // Offers are numbered by their place, so the result tells which one was found. Without a match
  // the call throws.
  const find = (wanted: Partial<ConnectedOption>, ...offered: OptionParams[]) => {
    const options = offered.map((option_params, place) => ({
      option_id: place,
      product_id: `p${place}`,
      merchant_id: OTHER_STORE,
      option_params,
    }));
    const option = { ...DEFAULT_CONNECTED_OPTION, ...wanted };
    return matchMerchantOption(sampleProduct('Rosso', options), option, String(OTHER_STORE)).option?.option_id;
  };

  it('is found though all sizes shared one unit', () => {
    const [bottle, magnum] = connectedOptionsOf(sampleProduct('Rosso', rows));
    // Place 0 has another quantity and place 1 a pack that was not asked for. Only at place 2 is
    // everything but the unit the same.
    expect(find(bottle!, ml(1500), ml(750, { pack: '6 pack' }), ml(750))).toBe(2);
    expect(find(magnum!, ml(750), { size: { measure: 'ml', quantity: 1500 } })).toBe(1);
    expect(() => find(bottle!, ml(750, { pack: '6 pack' }))).toThrow("Can't load product");
  });

  // An empty query fits the first option unless there is an id to go by. Bar codes are searched as
  // text, so 12 is found in "912". Other fields are compared as JSON, where "2015" in quotes
  // differs from 2015.
  it.each<[string, Partial<ConnectedOption>, OptionParams[], number | undefined]>([
    ['nothing is known yet: the first', {}, [ml(375), ml(750)], 0],
    ['only ids are known', { product_id: ['x', 'p1'] }, [ml(375), ml(750)], 1],
    ['a bar code is part of another', { query: [{ barcode: 12 }] }, [{ barcode: 444 }, { barcode: ['912'] }], 1],
    ['a field stands in the size', { query: [{ pack: '6 pack' }] }, [ml(330), ml(330, { pack: '6 pack' })], 1],
    ['a year as text is another value', { query: [{ vintage: '2015' }] }, [{ vintage: 2015 }], undefined],
    ['one of several queries fits', { query: [{ vintage: 2014 }, { vintage: 2015 }] }, [{ vintage: 2015 }], 0],
  ])('%s', (_, wanted, offered, found) => {
    if (found === undefined) expect(() => find(wanted, ...offered)).toThrow("Can't load product");
    else expect(find(wanted, ...offered)).toBe(found);
  });

  // Identity matters here: the wanted option itself is put on the product, not a copy.
  it('is the wanted one itself where the store has no product', () => {
    expect(matchMerchantOption(sampleProduct('Rosso'), DEFAULT_CONNECTED_OPTION, 999).option).toBe(
      DEFAULT_CONNECTED_OPTION,
    );
  });
});

describe('what the page offers', () => {
  const open = () => {
    openPage({ webId: '31/01' });
    return TestBed.configureTestingModule({ providers: [ConnectedOptions] }).inject(ConnectedOptions);
  };
  // Takes a function, since the body of a response can be read only once and each request needs a
  // fresh one.
  const answerWith = (answer: () => Response) => vi.spyOn(window, 'fetch').mockImplementation(async () => answer());

  it('comes from the prepared file, asked for without cookies', async () => {
    const prepared = connectedOptionsOf(sampleProduct('Rosso', rows));
    const asked = answerWith(() => Response.json({ options: prepared }));
    const options = open();
    // Both ids hold characters that would change the address; they must arrive escaped as %2F and
    // %3F.
    await options.handleProductOptions('7?x');
    expect(asked).toHaveBeenCalledWith('/connected-product-options/31%2F01/7%3Fx.json', { credentials: 'omit' });
    expect([options.productOptions(), options.selectedOption()]).toEqual([prepared, prepared[0]]);
  });

  it('comes from the store where there is no file, beginning with the product that was opened', async () => {
    answerWith(() => new Response('Not found', { status: 404 }));
    const options = open();
    // The 404 is caught within the service, so the call resolves and leaves the list empty.
    await options.handleProductOptions(3);
    expect(options.productOptions()).toEqual([]);
    options.handleDefaultProductOption(sampleProduct('Rosso', rows), '3');
    // Four rows make two options, as 'a' and 'b' are joined and 'd' has no size. Product 3 is the
    // magnum, though its id is given as text.
    expect([options.productOptions().length, options.selectedOption().option_id]).toEqual([2, 'c']);
    // An id that no option has changes nothing, so the magnum stays selected.
    options.handleDefaultProductOption(sampleProduct('Rosso', rows), '99');
    expect(options.selectedOption().option_id).toBe('c');
  });
});
