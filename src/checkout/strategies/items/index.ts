import type { Type } from '@angular/core';
import type { StrategyModule } from '../../framework/checkout-strategy';
import { ItemCheckout } from './item-checkout';
import { ITEM_TO_BUY, type ItemToBuy } from './item-to-buy';
import { PlacedItem } from './placed-item';
import { StoredPayment } from './stored-payment';

/** The strategy for one kind of thing that is bought without a cart. */
export const itemCheckout = (item: Type<ItemToBuy>): StrategyModule => ({
  strategy: ItemCheckout,
  providers: [ItemCheckout, PlacedItem, StoredPayment, { provide: ITEM_TO_BUY, useClass: item }],
});
