import type { AutoPayment } from '../../core/rest/answers';
import { formatMoney } from '../../kit/display/money.pipe';
import { readDollars } from '../../kit/utilities/money-util';

export const WAYS = [
  { name: 'day_of_month', caption: 'Specific day of month' },
  { name: 'last_day_of_month', caption: 'Last day of month' },
  { name: 'due_date_offset', caption: 'Days before due date' },
  { name: 'creation_date_offset', caption: 'Days after creation date' },
] as const;

export type Way = (typeof WAYS)[number]['name'];

/** When and up to which amount invoices are paid by themselves, as the customer sees and changes it. */
export interface AutoPayTerms {
  readonly way: Way | undefined;
  /** What stands in the field of each way. Days before the due date count upwards. */
  readonly values: Readonly<Partial<Record<Way, string>>>;
  /** As it was typed. Only an empty text means that there is no limit. */
  readonly limit: string;
}

/** The server counts days before the due date downwards, whichever way is chosen. */
const turned = (way: Way, value: number): number => (way === 'due_date_offset' && value !== 0 ? -value : value);

export function readTerms({ enabled_setting, ransack_criteria, settings }: AutoPayment): AutoPayTerms {
  const values = WAYS.flatMap(({ name }) => {
    const value = settings?.[name]?.[name];
    return value == null ? [] : [[name, String(turned(name, Number(value)))] as const];
  });
  const chosen = Object.keys(enabled_setting ?? {})[0];
  return {
    way: WAYS.find(({ name }) => name === chosen)?.name,
    values: Object.fromEntries(values),
    limit: formatMoney(ransack_criteria?.open_amount_lt),
  };
}

/** Those that every month has. */
export const DAYS_OF_MONTH = Array.from({ length: 28 }, (_, index) => String(index + 1));

const isCount = (value = ''): boolean => /^\d+$/.test(value);

const hasLimit = ({ limit }: AutoPayTerms): boolean => limit.trim() !== '';

/** What else stands beside the digits must not be read over: it could be part of another amount than was meant. */
export const isLimitValid = (terms: AutoPayTerms): boolean =>
  !hasLimit(terms) || (/^[\s$\d.,]+$/.test(terms.limit) && readDollars(terms.limit) > 0);

export function areTermsValid(terms: AutoPayTerms): boolean {
  const { way, values } = terms;
  if (!way || !isLimitValid(terms)) return false;
  if (way === 'day_of_month') return DAYS_OF_MONTH.includes(values[way] ?? '');
  return way === 'last_day_of_month' || isCount(values[way]);
}

export const areSameTerms = (one: AutoPayTerms, other: AutoPayTerms): boolean =>
  one.way === other.way &&
  (!one.way || one.values[one.way] === other.values[one.way]) &&
  Object.is(readDollars(one.limit), readDollars(other.limit));

/** What is sent to keep them. Whatever else the distributor has set stays as it came. */
export function termsToSend(terms: AutoPayTerms, { ransack_criteria, settings }: AutoPayment) {
  const { open_amount_lt: _before, ...criteria } = ransack_criteria ?? {};
  const ways = WAYS.map(({ name }) => {
    const value = terms.values[name];
    const own = isCount(value) ? { [name]: turned(name, Number(value)) } : {};
    return [name, { ...settings?.[name], ...own, enabled: name === terms.way }] as const;
  });
  return {
    ransack_criteria: hasLimit(terms) ? { ...criteria, open_amount_lt: readDollars(terms.limit) } : criteria,
    ...Object.fromEntries(ways),
  };
}
