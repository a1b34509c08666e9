/*
 * Finds and sorts records of any kind for a request. The caller brings a table of predicates and
 * sort keys; findRecords picks the predicates that the request names, keeps the records that fit
 * all of them, and sorts the rest. Names that the table lacks are refused rather than ignored.
 */
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf, type RequestData } from '../rest/request-data';
import { inDays } from '../stores/store-days';

/** Days that are named by words. */
const WORDS: Readonly<Record<string, () => string>> = {
  // These are functions so that the day is worked out for each request, not once at start. For
  // last monday, a Wednesday goes back (3 + 6) % 7 = 2 days, while a Monday gives 0 and so goes
  // back a full 7.
  today: () => inDays(0),
  yesterday: () => inDays(-1),
  'last monday': () => inDays(-((new Date(inDays(0)).getUTCDay() + 6) % 7 || 7)),
  'today month': () => inDays(0).replace(/\d+$/, '01'),
};

export const momentOf = (value: unknown): number => {
  const text = textOf(value);
  const moment = Date.parse(WORDS[text]?.() ?? text);
  // NaN would make comparisons quietly false, so a date that can't be read is refused instead.
  return Number.isNaN(moment) ? refuse(`“${text}” is no date.`, ResultCode.invalidParameter) : moment;
};

/**
 * Case and outer spaces of the text don't matter. An empty text is held by any field, even a
 * missing one.
 */
export const holds = (field: string | number | null | undefined, text: unknown): boolean =>
  String(field ?? '')
    .toLowerCase()
    .includes(textOf(text).trim().toLowerCase());

/** By what records of a kind can be found and sorted. */
export interface SearchTerms<R> {
  /** "Invoices" */
  readonly name: string;
  readonly predicates: Readonly<Record<string, (record: R, value: unknown) => boolean>>;
  readonly sortKeys: Readonly<Record<string, (record: R) => string | number | undefined>>;
}

/**
 * Zero is a value, not a gap, so an amount of 0 is sorted with the others.
 */
const isMissing = (value: unknown): boolean => value === undefined || value === '' || Number.isNaN(value);

/** Records without the value come last, in either direction. */
const sorted = <R>(records: readonly R[], text: string, { name, sortKeys }: SearchTerms<R>): readonly R[] => {
  // The text is a key and a direction, as in "payment_date desc". Anything but desc sorts upward.
  const [key = '', direction] = text.split(' ');
  if (!key) return records;
  const valueOf = sortKeys[key] ?? refuse(`${name} can’t be sorted by ${key}.`, ResultCode.invalidParameter);
  const sign = direction === 'desc' ? -1 : 1;
  // Sorts a copy, since sort works in place and the list belongs to the caller.
  return [...records].sort((one, other) => {
    const [a, b] = [valueOf(one), valueOf(other)];
    // Returns before the sign is applied, which is what keeps gaps last when sorting downward too.
    if (isMissing(a) || isMissing(b)) return Number(isMissing(a)) - Number(isMissing(b));
    return a === b ? 0 : a! < b! ? -sign : sign;
  });
};

/** What the criteria of a request find, in the order that it asks for. */
export const findRecords = <R>(
  records: readonly R[],
  data: RequestData,
  order: unknown,
  terms: SearchTerms<R>,
): readonly R[] => {
  // The m entry is set aside, or it would be refused as an unknown criterion.
  const { m: _together, ...criteria } = recordOf(data['ransack_criteria']);
  const conditions = Object.entries(criteria).map(([name, value]) => {
    // Looks at own properties alone, so that a name such as toString isn't taken for a predicate.
    const predicate = Object.hasOwn(terms.predicates, name) ? terms.predicates[name] : undefined;
    if (!predicate) return refuse(`${terms.name} can’t be searched by ${name}.`, ResultCode.invalidParameter);
    return (record: R) => predicate(record, value);
  });
  const found = records.filter((record) => conditions.every((fits) => fits(record)));
  return sorted(found, textOf(order), terms);
};
