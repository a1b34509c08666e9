export interface Measurement {
  readonly what: string;
  readonly unit: string;
  readonly value: number;
  /** What the value should not exceed. */
  readonly limit?: number;
  /** The same thing done by others, in the same run. */
  readonly beside?: Readonly<Record<string, number>>;
}

const written = (value: number, unit: string): string => `${value.toFixed(value < 100 ? 1 : 0)} ${unit}`;

export const lineOf = ({ what, unit, value, limit, beside = {} }: Measurement): string =>
  [
    `${what}: ${written(value, unit)}`,
    limit === undefined ? '' : ` (${value > limit ? 'ABOVE' : 'within'} ${written(limit, unit)})`,
    ...Object.entries(beside).map(([name, other]) => `\n    ${name}: ${written(other, unit)}`),
  ].join('');
