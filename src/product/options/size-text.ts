import type { OptionParams, OptionSize, ProductOptionRecord } from '../../core/models/product';

export const SIZE_NOT_AVAILABLE = 'Size not available';
export const COMBO_PACK = 'Combo Pack';

const isFilled = (record: object | null | undefined): boolean => Boolean(record && Object.keys(record).length);

export const isComboPack = (option: ProductOptionRecord | null | undefined): boolean =>
  Boolean(option?.stock_components?.length);

/** The first letter of each word large and the others small. */
export const titleCase = (text: string): string =>
  text.replace(/[\p{L}\p{N}]\S*/gu, (word) => word[0]!.toUpperCase() + word.slice(1).toLowerCase());

/** Litres are written with a capital, whatever the server says: 750 mL, 1.5 L, 12 oz. */
function measureText(measure: string): string {
  if (measure.length === 1) return measure.toUpperCase();
  const small = measure.toLowerCase();
  return small === 'ml' ? 'mL' : small;
}

/** A unit that still is a placeholder, such as "{unit}", says nothing. */
export const unitOf = (size: OptionSize | undefined): string | undefined =>
  size?.unit && !size.unit.includes('{') ? size.unit : undefined;

export const packText = (size: OptionSize): string => (size.pack ? String(size.pack).toLowerCase() : '');

export const quantityText = (size: OptionSize, withMeasure = true): string => {
  if (!size.quantity || !size.measure) return '';
  return withMeasure ? `${size.quantity} ${measureText(size.measure)}` : String(size.quantity);
};

export const joinTexts = (...texts: readonly (string | number | undefined)[]): string =>
  texts
    .filter(Boolean)
    .map((text) => String(text).trim())
    .join(' ')
    .trim();

/** For example "6 pack 12 oz Can". */
export const sizeText = (size: OptionSize): string =>
  joinTexts(packText(size), quantityText(size), titleCase(unitOf(size) ?? ''));

const saysSomething = (params: OptionParams | null | undefined): params is OptionParams =>
  Boolean(params && (params.vintage || isFilled(params.size)));

/** The label of one option, for example "2018 750 mL Bottle". */
export function optionText(option: ProductOptionRecord | null | undefined, showNotAvailable = false): string {
  if (option?.option_str) return option.option_str;
  if (isComboPack(option)) return COMBO_PACK;
  const params = option?.option_params;
  if (!saysSomething(params)) return showNotAvailable ? SIZE_NOT_AVAILABLE : '';
  return joinTexts(params.vintage, params.size && sizeText(params.size));
}
