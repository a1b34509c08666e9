import type { ProductProperties } from '../../product';

/** The names of a list that is written as one text. */
const names = (value: unknown): string[] => String(value).split(', ');

/**
 * What the table of details shows of an option. The brand stands above already, and of the sales divisions the reader
 * sees those that his business buys from.
 */
export function detailsOf(properties: Readonly<Record<string, unknown>>, allowedDivisions: unknown): ProductProperties {
  const { brand: _brand, brands: _brands, sales_divisions: divisions, ...details } = properties as ProductProperties;
  const allowed = Array.isArray(allowedDivisions) ? (allowedDivisions as unknown[]) : [];
  if (!divisions || !allowed.length) return details;
  return {
    ...details,
    sales_divisions: names(divisions)
      .filter((name) => allowed.includes(name))
      .join(', '),
  };
}
