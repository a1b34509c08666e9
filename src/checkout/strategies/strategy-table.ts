import { configReader } from '../../core/configuration/config-reader';
import { Logger } from '../../shared/logger';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import type { StrategyModule } from '../framework/checkout-strategy';

type Load = () => Promise<StrategyModule>;

/** What others buy at once, a business orders from its supplier. */
const products: Load = () =>
  configReader.portfolioMode
    ? import('./purchase-order').then((module) => module.purchaseOrder)
    : import('./products').then((module) => module.products);

/** How each kind of purchase is checked out. Its code is loaded when used. */
export const STRATEGIES: Readonly<Record<PurchaseKind, Load>> = {
  products,
  event: () => import('./events').then((module) => module.events),
  'gift-card': () => import('./gift-cards').then((module) => module.giftCards),
  invoice: () => import('./billing').then((module) => module.invoices),
  'on-account-payment': () => import('./billing').then((module) => module.onAccount),
  'wine-club': () => import('./clubs').then((module) => module.clubs),
};

/**
 * The kind that somebody outside names: a merchant's page, or an app of last year. A word that is none must not pass for
 * a purchase of something else.
 */
export function knownKind(word: PurchaseKind | null | undefined): PurchaseKind | undefined {
  if (!word || Object.hasOwn(STRATEGIES, word)) return word || undefined;
  Logger.error(`[Checkout] There is no context "${word}", only ${Object.keys(STRATEGIES).join(', ')}.`);
  return undefined;
}
