/*
 * Turns the flat list of price rule records into tabs (groups), each with its assortments, and
 * remembers in signals which tab and which assortment are selected. PriceRulesGroups builds the
 * groups once, and each group refers back to it to select itself or to tell whether it is the
 * current one. Selections are positions in the sorted lists, so those lists must not be reordered
 * later.
 */
import { computed, signal } from '@angular/core';
import type { Product } from '../../core/models/product';
import type { PriceRuleRecord } from '../../core/rest/answers';
import type { ElementActionsService } from '../../kit/actions/element-actions.service';
import { PriceRuleAppActions } from './price-rule-app-actions';

export interface PriceRule extends PriceRuleRecord {
  readonly appActions: PriceRuleAppActions;
}

/**
 * Whole numbers without leading zeros: "0" and "12" pass, "012", "1.5" and "-3" do not.
 */
const isNumber = (key: string): boolean => /^(0|[1-9]\d*)$/.test(key);

/** Assortments that a number names stand first, from the smallest on. */
const byNumber = ([one]: readonly [string, unknown], [other]: readonly [string, unknown]): number => {
  // "6" against "12" gives -6, so 6 comes first, where a comparison of text would put "12" before
  // it.
  if (isNumber(one) && isNumber(other)) return Number(one) - Number(other);
  // A number against a word gives -1 and stands first. Two words give 0 and keep their order, as
  // the sort is stable.
  return Number(isNumber(other)) - Number(isNumber(one));
};

/**
 * Groups stand in the order in which their keys first appear, items keep theirs, and no group is
 * ever empty.
 */
function groupBy<T>(items: readonly T[], keyOf: (item: T) => string): Map<string, T[]> {
  const groups = new Map<string, T[]>();
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item]);
  return groups;
}

/** One tab of rules: discounts by quantity, or assortments of several products. */
export class PriceGroup {
  /** By assortment. Rules without one are the group's own list, which is kept under the group's name. */
  readonly rules: ReadonlyMap<string, readonly PriceRule[]>;
  readonly hasStockUnits: boolean;
  /**
   * Each group has its own, so a tab keeps its assortment while another is shown.
   */
  private readonly selectedAssortment = signal(0);

  constructor(
    readonly groupName: string,
    readonly groupIndex: number,
    private readonly owner: PriceRulesGroups,
    rules: readonly PriceRule[],
  ) {
    // Sorted as a copy, to leave the caller's list alone, and before grouping, so that every
    // assortment inherits this order.
    const inOrder = [...rules].sort((one, other) => one.sorting_position - other.sorting_position);
    const assortments = groupBy(inOrder, ({ grouping_assortment_name: name }) => name || groupName);
    this.rules = new Map([...assortments].sort(byNumber));
    const [first] = this.rules;
    // True only if the group's own list stands first and at least one of its rules names a unit.
    this.hasStockUnits = first?.[0] === groupName && first[1].some(({ appActions }) => appActions.stockUnit);
  }

  get assortments(): readonly string[] {
    return [...this.rules.keys()];
  }

  get selectedAssortmentIndex(): number {
    return this.selectedAssortment();
  }

  get currentAssortment(): string | undefined {
    return this.assortments[this.selectedAssortmentIndex];
  }

  get currentAssortmentRules(): readonly PriceRule[] {
    return this.rules.get(this.currentAssortment ?? '') ?? [];
  }

  /**
   * Depends on the selected assortment, so it can change within one group.
   */
  get isQuantityDiscount(): boolean {
    return this.currentAssortment === this.groupName;
  }

  get hasMultipleAssortments(): boolean {
    return this.rules.size > 1;
  }

  get isCurrentGroup(): boolean {
    return this.owner.currentGroup === this;
  }

  selectGroup(): void {
    this.owner.selectedGroupIndex = this.groupIndex;
  }

  isCurrentAssortment(index: number): boolean {
    return this.selectedAssortmentIndex === index;
  }

  selectAssortment(index: number): void {
    this.selectedAssortment.set(index);
  }

  /**
   * A name that is not in the list gives -1, and then no assortment is current.
   */
  selectAssortmentByName(name: string): void {
    this.selectAssortment(this.assortments.indexOf(name));
  }
}

/** All price rules of an option, in the order in which they are shown. */
export class PriceRulesGroups {
  readonly priceGroups: readonly PriceGroup[];
  private readonly selected = signal(0);
  /**
   * Evaluated on first reading, when the constructor has already filled priceGroups.
   */
  private readonly current = computed(() => this.priceGroups[this.selected()]);

  constructor(pageProduct: Product, actions: ElementActionsService, records: readonly PriceRuleRecord[]) {
    // Rules are copies with their actions added; the records stay as they came.
    const rules = records.map((rule) => ({
      ...rule,
      appActions: new PriceRuleAppActions(rule.app_actions ?? [], pageProduct, actions),
    }));
    // A group's place is that of its first record. Indexes are given after sorting, so groupIndex
    // equals the place in this list: groups at positions 20 and 10 get 1 and 0. PriceGroup merely
    // stores the owner while it is built, because priceGroups is not set until all are made.
    this.priceGroups = [...groupBy(rules, ({ grouping_name }) => grouping_name)]
      .sort(([, [one]], [, [other]]) => one!.grouping_position - other!.grouping_position)
      .map(([name, own], index) => new PriceGroup(name, index, this, own));
  }

  get selectedGroupIndex(): number {
    return this.selected();
  }
  set selectedGroupIndex(index: number) {
    this.selected.set(index);
  }

  get currentGroup(): PriceGroup | undefined {
    return this.current();
  }

  get hasMultipleGroups(): boolean {
    return this.priceGroups.length > 1;
  }

  get hasGroups(): boolean {
    return this.priceGroups.length > 0;
  }
}
