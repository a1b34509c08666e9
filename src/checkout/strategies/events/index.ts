/*
 * Makes events buyable by giving their service to itemCheckout as the item.
 */
import type { StrategyModule } from '../../framework/checkout-strategy';
import { itemCheckout } from '../items';
import { EventCheckoutService } from './event-checkout';

export const events: StrategyModule = itemCheckout(EventCheckoutService);
