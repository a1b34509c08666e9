import { configReader } from '../../core/configuration/config-reader';
import type { StrategyModule } from '../framework/checkout-strategy';

type Load = () => Promise<StrategyModule>;

/** What others buy at once, a business orders from its supplier. */
const products: Load = () =>
  configReader.portfolioMode
    ? import('./purchase-order').then((module) => module.purchaseOrder)
    : import('./products').then((module) => module.products);

/** Each kind of purchase with its strategy, which is loaded when used. A further kind is a further row. */
const STRATEGIES: Readonly<Record<string, Load>> = {
  products,
  event: () => import('./events').then((module) => module.events),
  'gift-card': () => import('./gift-cards').then((module) => module.giftCards),
  invoice: () => import('./billing').then((module) => module.invoices),
  'on-account-payment': () => import('./billing').then((module) => module.onAccount),
  'wine-club': () => import('./clubs').then((module) => module.clubs),
};

export const strategyOf = (context: string | null | undefined): Load =>
  (context && Object.hasOwn(STRATEGIES, context) && STRATEGIES[context]) || products;
