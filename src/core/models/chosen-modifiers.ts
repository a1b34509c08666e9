import { signal, untracked } from '@angular/core';
import { configReader } from '../configuration/config-reader';
import type { ProductModifier, ProductOptionRecord, ProductRecord } from './product-record';
import { sameId } from './same-id';

const choices = signal(0);

/** What is done to an option until the shopper says otherwise. Where he can't say so, nothing is. */
const modifiersAtFirst = (option: ProductOptionRecord | null | undefined): readonly ProductModifier[] =>
  (configReader.productPageDisplayConfig.showModifiers &&
    option?.product_modifiers?.filter(({ is_default }) => is_default).slice(0, 1)) ||
  [];

/**
 * What is done to an option: whoever shows or sells it, does so with this. To take everything off is a choice, too.
 * Whatever shows it follows the choice.
 */
export function chosenModifiers(option: ProductOptionRecord | null | undefined): readonly ProductModifier[] {
  choices();
  return option?.selected_product_modifiers ?? modifiersAtFirst(option);
}

/**
 * Keeps the shopper's choice for the product's current option.
 *
 * It is written into the option's own record, since the price, the cart button and the rows of the stores each wrap
 * that record in a model of their own. The list of a store may hold the option a second time: it gets the same choice,
 * which is there again when the shopper comes back from another size.
 */
export function chooseModifiers(
  product: Pick<ProductRecord, 'option' | 'merchants'>,
  modifiers: readonly ProductModifier[],
): void {
  const { option } = product;
  if (!option) return;
  const twins = (product.merchants ?? []).flatMap(({ product_options }) => product_options ?? []);
  for (const record of [option, ...twins.filter(({ option_id }) => sameId(option_id, option.option_id))]) {
    (record as { selected_product_modifiers?: readonly ProductModifier[] }).selected_product_modifiers = modifiers;
  }
  choices.set(untracked(choices) + 1);
}

/** What was done to a piece in a cart or an order, as the server lists it: by keys that begin with the ids. */
export const modifiersFrom = (sent: readonly Partial<ProductModifier>[] | null | undefined): ProductModifier[] =>
  Object.values(sent ?? []).map((modifier) => ({
    ...modifier,
    id: String(modifier.key ?? modifier.id).split('_')[0]!,
  }));

/** The same once more, with what was typed for it: as far as an option offers it, and at what that costs there. */
export const sameModifiersOf = (
  { product_modifiers }: ProductOptionRecord,
  before: readonly ProductModifier[],
): ProductModifier[] =>
  before.flatMap(({ id, modifier_inputs }) =>
    (product_modifiers ?? [])
      .filter((modifier) => sameId(modifier.id, id))
      .map((modifier) => ({ ...modifier, modifier_inputs })),
  );

/** A modifier's fee is a number in the catalogue and a text in a cart's line. */
export const feesOf = (modifiers: readonly ProductModifier[] | null | undefined): number =>
  (modifiers ?? []).reduce((sum, { fee }) => sum + (Number(fee) || 0), 0);

/** What an option costs with all that is done to it. One without a price is not for sale. */
export const priceWithExtras = (option: ProductOptionRecord | null | undefined, price = option?.price) =>
  price && price + feesOf(chosenModifiers(option));
