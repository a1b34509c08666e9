/** What the server is asked to look for: a value for each predicate. */
export type Criteria = Readonly<Record<string, unknown>>;

export interface ListFilterOption {
  /** The value that is sent; several are joined by ",". "custom" stands for a range of days that the user chooses. */
  readonly key: string;
  /** Shown, and written into the page's address. */
  readonly label: string;
  readonly active?: boolean;
  /** The option has fields for a first and a last day. */
  readonly type?: 'dateSelector';
  /** What the chosen days are about; without it `created_at`. */
  readonly field?: string;
  /** Completes the name of the filter's predicate. */
  readonly ransackSelector?: 'lt' | 'gt';
  /** Further predicates that go with the option: its own, or those of the chosen days. */
  readonly additionalRansack?: Criteria;
}

/** One way to narrow a list down. */
export interface ListFilter {
  /** Shown, and the name of its parameter in the page's address. */
  readonly label: string;
  /** The predicate, or its beginning. */
  readonly key: string;
  /** Only one option at a time. */
  readonly singleValue?: boolean;
  readonly options: readonly ListFilterOption[];
}

export const CUSTOM = 'custom';

export const activeOptions = ({ options }: ListFilter): readonly ListFilterOption[] =>
  options.filter(({ active }) => active);

/** All options of the filter chosen, or none. */
export const withAllOptions = (filter: ListFilter, active: boolean): ListFilter => ({
  ...filter,
  options: filter.options.map((option) => ({ ...option, active })),
});

export const withoutChoices = (filters: readonly ListFilter[]): ListFilter[] =>
  filters.map((filter) => withAllOptions(filter, false));

/** The filter with one of its options changed. Where only one can be chosen, the others make room for it. */
export const withOption = (filter: ListFilter, label: string, change: Partial<ListFilterOption>): ListFilter => ({
  ...filter,
  options: filter.options.map((option) => {
    if (option.label === label) return { ...option, ...change };
    return filter.singleValue ? { ...option, active: false } : option;
  }),
});

export function criteriaOf(filter: ListFilter): Criteria {
  const criteria: Record<string, unknown> = {};
  for (const { key, ransackSelector, additionalRansack } of activeOptions(filter)) {
    if (key !== CUSTOM) {
      const predicate = ransackSelector ? `${filter.key}_${ransackSelector}` : filter.key;
      const before = (criteria[predicate] ?? []) as readonly string[];
      criteria[predicate] = filter.singleValue ? key : [...before, ...key.split(',')];
    }
    Object.assign(criteria, additionalRansack);
  }
  return criteria;
}
