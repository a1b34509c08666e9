import { signal, untracked } from '@angular/core';
import type { ProductModifier, ProductOptionRecord, ProductRecord } from './product-record';
import { sameId } from './same-id';

const choices = signal(0);

/** What the shopper has chosen to have done to the option. Whatever shows it follows the choice. */
export function chosenModifiers(option: ProductOptionRecord | null | undefined): readonly ProductModifier[] {
  choices();
  return option?.selected_product_modifiers ?? [];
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

/** A modifier's fee is a number in the catalogue and a text in a cart's line. */
export const feesOf = (modifiers: readonly ProductModifier[] | null | undefined): number =>
  (modifiers ?? []).reduce((sum, { fee }) => sum + (Number(fee) || 0), 0);
