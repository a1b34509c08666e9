import type { StoreRecord } from './store-record';

export interface ShipsToGroup {
  readonly group: string;
  readonly states: readonly string[];
}

const ALL = 'All Products';

/** Where a store ships to: first the states that get everything, then those that get some kinds of goods. */
export function shipsTo({
  shipping,
  shipping_information,
}: Pick<StoreRecord, 'shipping' | 'shipping_information'>): ShipsToGroup[] {
  if (shipping === false) return [];
  const groups = new Map([[ALL, new Set<string>()]]);
  for (const { state, product_group_name } of shipping_information?.locations ?? []) {
    const group = product_group_name || ALL;
    groups.set(group, (groups.get(group) ?? new Set()).add(state));
  }
  return Array.from(groups, ([group, states]) => ({ group, states: [...states] })).filter(
    ({ states }) => states.length,
  );
}
