import { Logger } from '../../shared/logger';
import { localStore } from '../../shared/storage';

const KEY = 'qz_reportedPurchases';
const KEPT = 50;

/**
 * Reports a purchase to statistics the first time that this browser shows it: a confirmation is also opened again, and
 * revenue would count twice. What fails here is no matter of the buyer's.
 */
export function reportOnce(purchase: string, report: () => void): void {
  const stored = localStore.getJson<unknown>(KEY);
  const reported: readonly unknown[] = Array.isArray(stored) ? stored : [];
  if (reported.includes(purchase)) return;
  localStore.setJson(KEY, [...reported, purchase].slice(-KEPT));
  try {
    report();
  } catch (failure) {
    Logger.error('A purchase could not be reported', failure);
  }
}
