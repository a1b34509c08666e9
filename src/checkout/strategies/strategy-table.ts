import { configReader } from '../../core/configuration/config-reader';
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
