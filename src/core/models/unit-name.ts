import type { StockUnit } from './product-record';

/** What so many of a unit are called: "Case", "Cases". Nothing where the store has no name for it. */
export function unitName(unit: StockUnit | null | undefined, count: number): string {
  const { unit_name: one, plural_unit_name: several } = unit ?? {};
  return (count === 1 ? one || several : several || (one && `${one}s`)) || '';
}
