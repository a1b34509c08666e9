import type { ProductOptionRecord } from '../../models/product';

/** Large bottles come six to a case, all others twelve. */
export function caseSize(option: ProductOptionRecord | null | undefined): number {
  const size = option?.option_params?.size;
  const measure = size?.measure?.toLowerCase();
  const litres = Number(size?.quantity) / (measure === 'ml' ? 1000 : 1);
  return (measure === 'ml' || measure === 'l') && litres >= 1.5 ? 6 : 12;
}
