import type { ProductOptionRecord } from '../../models/product';

const BOTTLES = 12;
const LARGE_BOTTLES = 6;

const isLarge = ({ option_params }: ProductOptionRecord): boolean => {
  const size = option_params?.size;
  const measure = size?.measure?.toLowerCase();
  const litres = Number(size?.quantity) / (measure === 'ml' ? 1000 : 1);
  return (measure === 'ml' || measure === 'l') && litres >= 1.5;
};

/**
 * How many of an option make a case: what its own units say, or else twelve bottles, and six large ones. A pack counts with
 * all its bottles; 1 stands for one that is a case already, or fills none.
 */
export function caseSize(option: ProductOptionRecord | null | undefined): number {
  if (!option) return BOTTLES;
  const own = option.units_of_measure?.find(({ unit_name }) => unit_name?.toLowerCase() === 'case');
  if (own?.num_of_base_units) return own.num_of_base_units;
  if (option.stock_components?.length) return 1;
  const bottles = isLarge(option) ? LARGE_BOTTLES : BOTTLES;
  const pack = Number.parseInt(String(option.option_params?.size?.pack ?? ''), 10) || 1;
  return bottles % pack ? 1 : bottles / pack;
}
