/*
 * Checks the texts made from product options at three levels: the label of one option, the summary
 * on a card, and the facts that OptionParamsHandlerService gives. Pipes and service are created
 * directly with new, without Angular's test bed, as they inject nothing. The bottle size and the
 * sized helper supply most of the input, and tables pair each expected text with the option or
 * product that must produce it.
 */
import { describe, expect, it } from 'vitest';
import type { OptionParams, OptionSize, ProductOptionRecord } from '../../core/models/product';
import { OptionParamsHandlerService } from './option-params-handler.service';
import { ProductOptionPipe } from './product-option.pipe';
import { additionalProperties, nameWithOption } from './product-texts';
import { ProductOptionsPipe, type ProductWithOptions } from './product-options.pipe';

/**
 * Shared by many cases, which spread it to change one part and never alter it.
 */
const bottle: OptionSize = { quantity: 750, measure: 'ml', unit: 'bottle' };
/**
 * Further parameters such as a vintage go beside the size, not into it.
 */
const sized = (size: OptionSize, more: OptionParams = {}): ProductOptionRecord => ({
  option_params: { size, ...more },
});

describe('the label of an option', () => {
  const label = (option: ProductOptionRecord | undefined, showNotAvailable?: boolean) =>
    new ProductOptionPipe().transform(option, showNotAvailable);

  // The expected text comes first because %j prints it as the name of the case. The rows cover
  // mixed case, a quantity sent as text, a "{unit}" placeholder that is dropped, and a vintage of
  // 0, which counts as none. The last two show precedence: option_str beats a size, and a single
  // empty stock component is enough for "Combo Pack".
  it.each<[string, ProductOptionRecord | undefined]>([
    ['750 mL Bottle', sized({ quantity: 750, measure: 'ML', unit: 'bottle' })],
    ['750 oz Gift-box', sized({ quantity: '750', measure: 'Oz', unit: 'GIFT-BOX' })],
    ['1.5 L', sized({ quantity: 1.5, measure: 'l' })],
    ['12 oz', sized({ quantity: 12, measure: 'oz', unit: '{unit}' })],
    ['6 pack 12 oz Can', sized({ pack: '6 Pack', quantity: 12, measure: 'oz', unit: 'can' })],
    ['2018 750 mL Bottle', sized(bottle, { vintage: 2018 })],
    ['2018', { option_params: { vintage: '2018' } }],
    ['', { option_params: { vintage: 0 } }],
    ['', { option_params: {} }],
    ['', undefined],
    ['A dozen, mixed', { ...sized(bottle), option_str: 'A dozen, mixed' }],
    ['Combo Pack', { ...sized(bottle), stock_components: [{}] }],
  ])('%j', (text, option) => expect(label(option)).toBe(text));

  // The same empty parameters give an empty text in the table above, where the flag is left out.
  it('says that a size is missing only when asked to', () => {
    expect(label({ option_params: {} }, true)).toBe('Size not available');
  });
});

it('describes a product in one line', () => {
  const product = { name: 'House Red', additional_properties: { color: 'dark_red', sku: 12, tags: ['a'], abv: null } };
  // The array and the null disappear because only strings and numbers are listed.
  expect(additionalProperties(product)).toBe('Color: Dark Red, SKU: 12');
  expect(nameWithOption(product, sized(bottle))).toBe('House Red - 750 mL Bottle');
  expect([additionalProperties({}), nameWithOption(product)]).toEqual(['', 'House Red']);
});

describe('the option text of a card', () => {
  // Puts all options under one merchant, since the pipe reads the first merchant only.
  const of = (...options: ProductOptionRecord[]): ProductWithOptions => ({ merchants: [{ product_options: options }] });
  const text = (product: ProductWithOptions) => new ProductOptionsPipe().transform(product, true);

  // Three options still share a size when one has a pack and another has "750" as text, because
  // packs are ignored and values are compared as strings. The order matters when a size is
  // missing: if the first option has parameters but no size, the count stands alone, while a later
  // option without a size throws inside the pipe and empties the whole text. No options at all, or
  // a first one without parameters, ends in the same catch.
  it.each<[string, ProductWithOptions]>([
    ['750 mL Bottle', of(sized(bottle))],
    [
      '3 Options (750 mL Bottle)',
      of(sized({ ...bottle, pack: '6 pack' }), sized(bottle), sized({ ...bottle, quantity: '750' })),
    ],
    ['2 Options', of(sized(bottle), sized({ ...bottle, quantity: 1, measure: 'l' }))],
    ['2 Options', of({ option_params: { vintage: 2019 } }, sized(bottle))],
    ['', of(sized(bottle), {})],
    ['', of({}, sized(bottle))],
    ['', of()],
    ['', { merchants: [] }],
    ['750 ml', { size: '750 ml' }],
  ])('%j', (expected, product) => expect(text(product)).toBe(expected));
});

describe('the facts of an option', () => {
  const facts = new OptionParamsHandlerService();

  it('words sizes, packs and units for the product page', () => {
    // The matrix style drops the measure, so "750 mL" becomes "750".
    expect(facts.getHumanizedSize(sized(bottle), { isMatrixStyle: true })).toBe('750');
    expect(facts.getHumanizedSize({})).toBe('Size not available');
    expect(facts.getOptionFullLabel(sized(bottle, { vintage: 2019 }))).toBe('750 mL 2019 Bottle');
    expect(facts.getOptionFullLabel({ ...sized(bottle), option_str: '12 × 8 inches' })).toBe('12 × 8 inches');
    // The third component has a count but no size and must not appear in the label.
    const combo = [
      { quantity: 2, option: sized(bottle) },
      { quantity: 1, option: sized({ quantity: 375, measure: 'ml' }) },
      { quantity: 1, option: {} },
    ];
    expect(facts.getOptionFullLabel({ stock_components: combo })).toBe('Combo Pack (2x750ml, 1x375ml)');
    expect(facts.getHumanizedComboLabel(undefined)).toBe('Combo Pack');
    const units = [
      { num_of_base_units: 1, base_unit_name: 'Bottle', unit_name: 'Bottle' },
      { num_of_base_units: 12, base_unit_name: 'Bottle', unit_name: 'Case' },
    ];
    // The last unit decides: the full list gives the case of 12, and the list cut to its first
    // entry gives a single bottle without a plural "s".
    expect(facts.getUnitOfMeasure(units)).toBe('12 Bottles / Case');
    expect(facts.getUnitOfMeasure(units.slice(0, 1))).toBe('1 Bottle / Bottle');
  });

  // Each row but the last would change if the checks ran in another order or treated text and null
  // differently: the preorder has stock, the available option has a limit of 0, and "0" as text
  // must count as zero while a null limit must not.
  it.each<[string, object]>([
    ['Special Order', { preorder_details: {}, quantity: 5 }],
    ['Available', { quantity: 5, max_purchase_quantity: 0 }],
    ['Out of Stock', { quantity: '0', max_purchase_quantity: null }],
    ['Allocated', { quantity: 0, max_purchase_quantity: 0 }],
    ['', {}],
  ])('%j', (text, option) => expect(facts.getAvailabilityStatus(option).text).toBe(text));

  it('marks value-added packages once, by tags in their exact form', () => {
    // Two known tags share one tooltip and collapse into one icon, and the unknown "organic" adds
    // nothing.
    expect(facts.getTagsForOption({ store_specific_tags: ['vap', 'gift box', 'organic'] })).toEqual([facts.vapIcon]);
    expect(facts.doesOptionHasTags({ store_specific_tags: ['VAP'] })).toBe(false);
    // The gift_pack parameter is enough by itself, without any store tag.
    expect(facts.doesOptionHasTags({ original_option_params: { gift_pack: true } })).toBe(true);
  });
});
