import type { ProductOptionRecord } from '../../core/models/product';
import { beautify } from '../../kit/display/beautify-key.pipe';
import { optionText } from './size-text';

/** A product with the option that was bought: "House Red - 2018 750 mL Bottle". */
export const nameWithOption = (product: { readonly name?: string }, option?: ProductOptionRecord | null): string =>
  [product.name, optionText(option)].filter(Boolean).join(' - ');

/** What a product is like, in one line: "Color: Dark Red, Region: Napa Valley". */
export function additionalProperties(product: { readonly additional_properties?: object | null }): string {
  return Object.entries(product.additional_properties ?? {})
    .filter((entry): entry is [string, string | number] => ['string', 'number'].includes(typeof entry[1]))
    .map(([name, value]) => `${beautify(name)}: ${beautify(value)}`)
    .join(', ');
}
