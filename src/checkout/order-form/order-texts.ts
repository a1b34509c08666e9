/*
 * Turns parts of an order into single lines of text for pages, and does no more than that: nothing
 * here keeps state. The pipes serve templates, while the functions are called from code. Amounts
 * go through formatMoney, so their format is settled there.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import type { OrderFields } from '../../core/cart/order/order-state';
import type { ShippingOption } from '../../core/rest/answers';
import { formatMoney } from '../../kit/display/money.pipe';

/** The name of a gift card's recipient. */
@Pipe({ name: 'giftCardName' })
export class GiftCardNamePipe implements PipeTransform {
  transform(details: OrderFields['giftCardData'] | null | undefined): string {
    return details?.to?.trim() || details?.email?.trim() || 'Myself :)';
  }
}

/** "Ground - $5.00". */
@Pipe({ name: 'shippingOptionsFilter' })
export class ShippingOptionsFilterPipe implements PipeTransform {
  transform(option: Pick<ShippingOption, 'pretty_name' | 'amount'> | null | undefined): string {
    return option ? `${option.pretty_name} - ${formatMoney(option.amount)}` : '';
  }
}

/** An amount without its dollar sign: "12.50". */
export const priceInt = (amount: number | string | null | undefined): string => formatMoney(amount).replace('$', '');

interface PlacedStore {
  readonly name?: string;
  readonly address?: Partial<Record<'street_address' | 'city' | 'state' | 'zipcode', string>> | null;
}

/** A store in one line: "Harbor Street: 18 Harbor Street, Ellery Harbor, NY 10987". */
export function addressFormat(store: PlacedStore | null | undefined): string | null {
  const { name, address } = store ?? {};
  // Without an address the name stands alone, and an empty record gives null, not an empty text.
  if (!address) return name ?? null;
  return `${name}: ${address.street_address}, ${address.city}, ${address.state} ${address.zipcode}`;
}
