import { perVisit } from '../per-visit';
import { sampleOrders } from './sample-orders';

export type OrderRecord = Readonly<Record<string, unknown>> & { readonly id: string };

/** Orders by their buyer, newest first. */
export const keptOrders = perVisit(sampleOrders);
