import type { ConfirmationDetails } from '../../account';
import { storeDay } from '../../shared/store-time';

type DatedOrder = Pick<ConfirmationDetails, 'offerType' | 'deliveryWindow' | 'createdAt' | 'paymentReceiverTimezone'>;

/** "Mar 7, 2025 2:05 PM": when a planned order comes or can be picked up, on the store's clock; else when it was made. */
export function orderDate({ offerType, deliveryWindow, createdAt, paymentReceiverTimezone }: DatedOrder): string {
  const timeZone = paymentReceiverTimezone;
  const made = createdAt ? new Date(createdAt) : new Date();
  const start =
    typeof deliveryWindow === 'object' && deliveryWindow?.start ? new Date(deliveryWindow.start) : undefined;
  const isToday = start && storeDay(start, timeZone) === storeDay(made, timeZone);
  const shown = !start || offerType === 'shipping' || (offerType === 'pick_up' && isToday) ? made : start;
  const day = shown.toLocaleDateString('en-US', { dateStyle: 'medium', timeZone });
  return `${day} ${shown.toLocaleTimeString('en-US', { timeStyle: 'short', timeZone })}`;
}
