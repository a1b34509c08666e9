import { sameData } from '../../shared/same-data';
import type { OptionParams } from './product-record';

type Values = Readonly<Record<string, unknown>>;

const isRecord = (value: unknown): value is Values => typeof value === 'object' && value !== null;

/** What one side leaves open fits anything; two packs of the same size may carry different bar codes. */
function fits(value: unknown, other: unknown, name: string): boolean {
  if (name === 'barcode' || value == null || other == null) return true;
  if (isRecord(value)) {
    return isRecord(other) && Object.entries(value).every(([key, part]) => fits(part, other[key], key));
  }
  return typeof value === 'boolean' || String(value) === String(other);
}

/** Whether two options, at two stores say, are the same size, vintage and pack. */
export function sameOptionParams(
  one: OptionParams | null | undefined,
  other: OptionParams | null | undefined,
  strict: boolean,
): boolean {
  return strict ? sameData(one ?? {}, other ?? {}) : fits(one ?? {}, other ?? {}, '');
}
