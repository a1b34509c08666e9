import type { GiftCardRecord } from '../../core/rest/answers';
import { recordModel } from '../../shared/record-model';

/** A gift card that a store sells: at its price, or at one that the buyer chooses. */
export class EGiftCard extends recordModel<GiftCardRecord>() {
  get name(): string {
    if (this.isFixedPrice()) return `$${this.price} eGift Card`;
    return this.isPriceRange() ? `$${this.min_price} - $${this.max_price} eGift Card` : 'eGift Card';
  }

  isFixedPrice(): boolean {
    return this.type === 'fixed_price';
  }

  isPriceRange(): boolean {
    return this.type === 'price_range';
  }
}
