import type { Identifier } from '../../../core/models/product-record';
import type { Event } from '../../../kit/sold/event';
import { type ChosenAddress, addressText } from '../../../locations';

/** Where those go who have their tickets from that store. Nowhere, if the event is online. */
export function eventAddress(event: Event, storeId: Identifier | undefined): string | undefined {
  const { address } = event.storeAt(storeId) ?? event;
  return event.online_event_url ? undefined : addressText(address as ChosenAddress | undefined) || undefined;
}
