import type {
  Identifier,
  OptionParams,
  OptionSize,
  ProductOptionRecord,
  ProductRecord,
} from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { sameData } from '../../shared/same-data';
import { Logger } from '../../shared/logger';
import { jsonText } from '../../shared/plain-data';
import type { ConnectedOption } from './connected-option';

type Query = NonNullable<ConnectedOption['query']>[number];

/** A size without a unit was asked for by its measures; everything else must be the same, or a six-pack is a bottle. */
function isSameSize(wanted: OptionSize, size: OptionSize | undefined): boolean {
  if (!size) return false;
  const { unit: _, ...measures } = size;
  return sameData(wanted, wanted.unit ? size : measures);
}

function fitsField(name: string, wanted: unknown, params: OptionParams): boolean {
  if (wanted && name === 'barcode') return (jsonText(params.barcode) ?? '').includes(String(wanted));
  if (wanted && name === 'size') return isSameSize(wanted, params.size);
  const text = jsonText(wanted);
  return text === jsonText(params[name]) || text === jsonText(params.size?.[name as keyof OptionSize]);
}

function fits(query: Query, { option_params }: ProductOptionRecord): boolean {
  Logger.log(`comparing ${jsonText(query)} -> ${jsonText(option_params)}`);
  return Object.entries(query).every(([name, wanted]) => fitsField(name, wanted, option_params ?? {}));
}

/** Whether the choice says nothing about the option, so that only the product's ids can find it. */
const saysNothing = ([first]: readonly Query[]): boolean => !first || Object.keys(first).length === 0;

/**
 * The product with the option that a store sells as the wanted one.
 *
 * @throws when the store has the product in other sizes or vintages only
 */
export function matchMerchantOption(
  product: ProductRecord,
  wanted: ConnectedOption,
  storeId: Identifier | undefined,
): ProductRecord {
  const store = product.merchants?.find(({ merchant_id }) => sameId(merchant_id, storeId));
  // Of a store without the product one can still show what was looked for.
  if (!store) return { ...product, option: wanted as unknown as ProductOptionRecord };

  const ids = [wanted.product_id].flat();
  const queries = wanted.query ?? [];
  const isMatch =
    saysNothing(queries) && ids[0]
      ? ({ product_id }: ProductOptionRecord) => ids.some((id) => sameId(id, product_id))
      : (option: ProductOptionRecord) => queries.some((query) => fits(query, option));
  const option = store.product_options?.find(isMatch);
  if (!option) throw new Error("Can't load product");
  return { ...product, option };
}
