import { perVisit } from '../per-visit';

export type OrderRecord = Readonly<Record<string, unknown>> & { readonly id: string };

/** Orders by their buyer, newest first. */
export const keptOrders = perVisit(() => new Map<string, readonly OrderRecord[]>());
