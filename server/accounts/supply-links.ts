import { perVisit } from '../per-visit';
import { TRADE_CUSTOMERS } from '../stores/stores';

/** Ids of the stores whose people may order on the distributor's site. */
export const linkedStores = perVisit(() => new Set<string>(TRADE_CUSTOMERS.map(({ id }) => id)));
