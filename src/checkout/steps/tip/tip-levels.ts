import type { Merchant } from '../../../kit/merchant/merchant';
import type { CheckoutOfferType, TipLevel } from '../../../kit/steps/checkout-status';

export const CASH_TIP = 'Cash tip';
export const CUSTOM_TIP = 'Custom tip';

const percentKey = (percent: number) => `${percent}%`;

/** The tip in dollars, as text with two decimals. */
export const tipAmount = (subtotal: number, percent: number): string => ((subtotal / 100) * percent).toFixed(2);

/** What the store offers, for a purchase of this size. A custom tip has the amount that was typed. */
export function tipLevels(merchant: Merchant, subtotal: number, typed: string | number = 0): TipLevel[] {
  return [
    ...(merchant.allowCashTip ? [{ key: CASH_TIP }] : []),
    ...merchant.tipLevels.map((percent) => ({ key: percentKey(percent), amount: tipAmount(subtotal, percent) })),
    ...(merchant.allowCustomTip ? [{ key: CUSTOM_TIP, amount: typed }] : []),
  ];
}

/** The key of the level that the store suggests. */
export function defaultTip(merchant: Merchant, offerType: CheckoutOfferType | undefined): string | undefined {
  const percents: Partial<Record<CheckoutOfferType, number>> = {
    pick_up: merchant.defaultPickupTip,
    delivery: merchant.defaultDeliveryTip,
    shipping: merchant.defaultShippingTip,
  };
  const percent = offerType && percents[offerType];
  return percent == null ? undefined : percentKey(percent);
}

/** A store that takes tips may offer none. */
export function isTipAllowed(merchant: Merchant, offerType: CheckoutOfferType | undefined): boolean {
  const allowed: Partial<Record<CheckoutOfferType, boolean>> = {
    pick_up: merchant.allowPickupTip,
    delivery: merchant.allowDeliveryTip,
    shipping: merchant.allowShippingTip,
  };
  return Boolean(offerType && allowed[offerType]) && tipLevels(merchant, 0).length > 0;
}
