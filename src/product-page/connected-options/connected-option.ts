import type {
  Identifier,
  OptionParams,
  ProductImages,
  ProductOptionRecord,
  ProductRecord,
} from '../../core/models/product';
import { jsonText } from '../../shared/plain-data';
import { imagesToArray } from '../pictures/product-pictures';

/** A size and vintage of a product that many stores carry, each under ids of its own. */
export interface ConnectedOption {
  readonly option_params: OptionParams;
  /** At the store whose option has the most pictures. */
  readonly option_id: Identifier;
  /** What to look for at other stores: options that have all fields of one of these. */
  readonly query?: readonly Readonly<Record<string, unknown>>[] | null;
  /** The product's ids at the stores. */
  readonly product_id: readonly Identifier[];
  readonly images: ProductImages | null;
}

/** Fits whatever a store has first, until the shopper's choice is known. */
export const DEFAULT_CONNECTED_OPTION: ConnectedOption = {
  option_params: { size: {} },
  option_id: '',
  query: [{}],
  product_id: [''],
  images: null,
};

const picturesOf = (option: ProductOptionRecord): number => imagesToArray(option.option_display_data?.images).length;

/** The option with the most pictures speaks for its size. */
const byPictures = (group: readonly ProductOptionRecord[]): readonly ProductOptionRecord[] =>
  [...group].sort((one, other) => picturesOf(other) - picturesOf(one));

/** A unit that all sizes share tells nothing, and other stores may leave it out: "750 ml" and "750 ml bottle" are one. */
function withoutCommonUnit(options: readonly ProductOptionRecord[]): readonly ProductOptionRecord[] {
  const units = new Set(options.flatMap(({ option_params }) => option_params?.size?.unit || []));
  if (units.size !== 1) return options;
  return options.map((option) => {
    const { size, ...others } = option.option_params ?? {};
    if (!size) return option;
    const { unit: _, ...measures } = size;
    return { ...option, option_params: { ...others, size: measures } };
  });
}

/** The options of each size and vintage. Those that have neither are left out. */
export function broadenOptions(
  options: readonly ProductOptionRecord[],
): ReadonlyMap<string, readonly ProductOptionRecord[]> {
  const groups = new Map<string, ProductOptionRecord[]>();
  for (const option of withoutCommonUnit(options)) {
    const { size, vintage } = option.option_params ?? {};
    const key = jsonText({ size, vintage });
    groups.set(key, [...(groups.get(key) ?? []), option]);
  }
  groups.delete('{}');
  return groups;
}

export function constructOption(group: readonly ProductOptionRecord[]): ConnectedOption {
  const ranked = byPictures(group);
  const [best] = ranked;
  const option_params = best?.option_params ?? {};
  const { barcode: _, ...query } = option_params;
  return {
    option_params,
    option_id: best?.option_id ?? '',
    query: [query],
    product_id: ranked.flatMap(({ product_id }) => product_id ?? []),
    images: best?.option_display_data?.images ?? null,
  };
}

/** The sizes and vintages in which a product's first store sells it. */
export const connectedOptionsOf = ({ merchants }: ProductRecord): readonly ConnectedOption[] =>
  Array.from(broadenOptions(merchants?.[0]?.product_options ?? []).values(), constructOption);
