import type { CartLine, CartRecord, CompressedCart } from '../../models/cart-record';
import { chosenModifiers, feesOf } from '../../models/chosen-modifiers';
import type { EveryChoice, Product, ProductModifier, ProductOptionRecord, ProductRecord } from '../../models/product';
import { sameId } from '../../models/same-id';

export type AnyProduct = Product | ProductRecord;

const NO_OPTION = 'The product must have an option under it.';

/** The option that a change of the cart is about. */
export function optionOf({ option }: AnyProduct): ProductOptionRecord {
  if (!option || Object.keys(option).length === 0) throw new Error(NO_OPTION);
  return option;
}

/** Scripts pass on what a form gives them, which is text: 2 and "1" would be 21. */
export function countOf(quantity: unknown): number {
  const count = Number(String(quantity).trim() || NaN);
  if (!Number.isFinite(count)) throw new Error('Please enter a number.');
  return count;
}

/** A model as the record that it stands for. */
export const recordOf = (product: AnyProduct): ProductRecord =>
  'toJSON' in product && typeof product.toJSON === 'function' ? product.toJSON() : { ...product };

const unitOf = ({ stock_unit, option }: AnyProduct) => stock_unit ?? option?.stock_unit;
const unitName = (product: AnyProduct): string | undefined => unitOf(product)?.unit_name ?? undefined;

const modifierText = ({ id, modifier_inputs }: ProductModifier): string =>
  [id, ...(modifier_inputs ?? []).map(({ value }) => value ?? '')].join('_');

/** The server returns modifiers in an order of its own, so the order of choosing plays no part. */
const modifiersText = (option: ProductOptionRecord | undefined): string =>
  chosenModifiers(option)
    .map((modifier) => `+${modifierText(modifier)}`)
    .sort()
    .join('');

/** Tells the lines of one cart apart, by what the shopper settled for them: the same option in another unit or with other modifiers is another line. */
export function productKey(product: AnyProduct): string {
  const unit = unitName(product);
  return `${product.option?.option_id}${unit ? `_${unit}` : ''}${modifiersText(product.option)}`;
}

/**
 * The line that a product has in a cart. A product of which only the option is known, from the page's address say, is
 * found in whatever unit the server counts it.
 */
export function findLine(lines: readonly CartLine[], product: AnyProduct, anyUnit = false): CartLine | undefined {
  const id = product.option?.option_id;
  const twins = lines.filter((line) => sameId(line.option?.option_id, id));
  if (!twins.length) return undefined;
  const modifiers = modifiersText(product.option);
  const unit = unitName(product);
  return twins.find(
    (line) => modifiersText(line.option) === modifiers && (anyUnit || !unit || unitName(line) === unit),
  );
}

/**
 * The line that so much more of a product goes to: its own, or one in another unit as long as both come out even. Twelve
 * single bottles and five cases are six cases.
 */
export function lineToFill(lines: readonly CartLine[], product: AnyProduct, quantity: number): CartLine | undefined {
  const own = findLine(lines, product);
  const other = own ? undefined : findLine(lines, product, true);
  const larger = Math.max(...[product, other].map((one) => (one && unitOf(one)?.num_of_base_units) || 1));
  return own ?? ([quantity, other?.quantity ?? 0].every((count) => count % larger === 0) ? other : undefined);
}

export const byProductKey = (lines: readonly CartLine[]): Record<string, CartLine> =>
  Object.fromEntries(lines.map((line) => [productKey(line), line]));

export const linesOf = (cart: CartRecord | undefined): CartLine[] => Object.values(cart?.products ?? {});

/** What is charged for lines before discounts and fees of the order. */
export const subTotal = (lines: readonly CartLine[]): number =>
  lines.reduce(
    (sum, { price, quantity, option }) => sum + ((price ?? 0) + feesOf(chosenModifiers(option))) * (quantity ?? 0),
    0,
  );

/** A cart without what only the service needs. */
export const compress = (
  cart: CartRecord,
  shared: Pick<CompressedCart, 'merchantId' | 'offer_type'>,
): CompressedCart => ({
  merchantId: shared.merchantId,
  products: linesOf(cart),
  sub_total: subTotal(linesOf(cart)),
  offer_type: shared.offer_type,
  estimated_subtotal: cart.estimated_subtotal,
  original_subtotal: cart.original_subtotal,
  cart_id: cart.cart_id,
  cart_type: cart.cart_type,
  cart_friendly_type: cart.cart_friendly_type,
  payment_receiver: cart.payment_receiver,
});

export interface SentModifier {
  readonly key: ProductModifier['id'];
  readonly title?: string;
  readonly fee?: number | string;
  readonly modifier_inputs?: readonly { key?: string; value?: string; title?: string }[];
}

const sentInputs = (modifier: ProductModifier): SentModifier['modifier_inputs'] =>
  modifier.modifier_inputs?.map(({ key, value, title }) => ({ key, value, title }));

export const sentModifiers = (option: ProductOptionRecord | undefined): SentModifier[] =>
  chosenModifiers(option).map((modifier) => ({
    key: modifier.id,
    title: modifier.title,
    fee: modifier.fee,
    modifier_inputs: sentInputs(modifier) ?? [],
  }));

/** A line as the server's carts take it. */
export function contentLine(line: CartLine) {
  const modifiers = chosenModifiers(line.option).map((modifier) => {
    const inputs = sentInputs(modifier);
    const sent = { key: modifier.id, title: modifier.title, fee: String(modifier.fee ?? '') };
    return [modifier.id, inputs?.length ? { ...sent, modifier_inputs: inputs } : sent];
  });
  return {
    product_id: line.id,
    option_id: line.option?.option_id,
    quantity: line.quantity,
    product_modifiers: Object.fromEntries(modifiers) as Readonly<Record<string, SentModifier>>,
    stock_unit: line.stock_unit,
    stored_item_action: line.stored_item_action,
  } satisfies EveryChoice;
}

export type ContentLine = ReturnType<typeof contentLine>;

/** Lists go to the server as records with the keys "0", "1" and so on. */
export const indexed = <T>(list: readonly T[]): Record<string, T> => Object.fromEntries(Object.entries(list));
