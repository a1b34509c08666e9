import type { GiftCardRecord } from '../../core/rest/answers';
import { shortMoney } from '../display/money.pipe';
import { rangeText } from './range-text';
import { recordModel } from '../../shared/record-model';

/** A gift card that a store sells: at its price, or at one that the buyer chooses. */
export class EGiftCard extends recordModel<GiftCardRecord>() {
  get name(): string {
    const range = this.isPriceRange() ? rangeText(this.min_price, this.max_price) : '';
    const price = this.isFixedPrice() ? shortMoney(this.price) : range;
    return price.startsWith('$') ? `${price} eGift Card` : ['eGift Card', price].filter(Boolean).join(' ');
  }

  isFixedPrice(): boolean {
    return this.type === 'fixed_price';
  }

  isPriceRange(): boolean {
    return this.type === 'price_range';
  }
}
