/*
 * Makes gift cards buyable by giving their service to itemCheckout as the item.
 */
import type { StrategyModule } from '../../framework/checkout-strategy';
import { itemCheckout } from '../items';
import { GiftCheckoutService } from './gift-checkout';

export const giftCards: StrategyModule = itemCheckout(GiftCheckoutService);
