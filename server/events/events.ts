import { perVisit } from '../per-visit';
import { textOf, textsOf, type RequestData } from '../rest/request-data';
import type { Session } from '../sessions';
import { CHAIN, STORES, storesUnder } from '../stores/stores';
import { EVENTS } from './event-records';

export type SampleEvent = (typeof EVENTS)[number];

/** By the clock of the place to which people go. */
export const startText = (time: string): string =>
  new Date(time).toLocaleString('en-US', {
    weekday: 'long',
    month: 'long',
    day: 'numeric',
    hour: 'numeric',
    timeZone: STORES[0]!.timezone,
  });

/** Tickets that were bought during the visit, by event. */
const keptTickets = perVisit(() => new Map<string, number>());

/** The events as they stand for this visitor: what he has bought is taken. */
const allEvents = (session: Session): readonly SampleEvent[] =>
  EVENTS.map((event) => {
    const tickets_count = event.tickets_count + (keptTickets(session).get(event.id) ?? 0);
    const { available_tickets: offered } = event.event_tickets_config;
    return { ...event, tickets_count, sold_out: offered > 0 && tickets_count >= offered };
  });

const isSoonerFirst = (one: SampleEvent, other: SampleEvent): number =>
  Date.parse(one.start_time) - Date.parse(other.start_time);

/** What a list asks for: those that touch a time, whose words fit, and that take place in one of the stores. */
export const findEvents = (session: Session, entityId: string, data: RequestData): readonly SampleEvent[] => {
  if (entityId !== CHAIN.id && !storesUnder(CHAIN.id).includes(entityId)) return [];
  const [from, until] = [Date.parse(textOf(data['start_time'])), Date.parse(textOf(data['end_time']))];
  const text = textOf(data['text']).toLowerCase();
  const stores = textsOf(data['merchant_ids']);
  const found = allEvents(session)
    .filter(({ start_time, end_time, title, description, participating_merchants: places }) => {
      const [start, end] = [Date.parse(start_time), Date.parse(end_time ?? start_time)];
      if (Number.isNaN(from) ? end > until : end < from || start > until) return false;
      if (!`${title} ${description}`.toLowerCase().includes(text)) return false;
      return stores.length === 0 || places.some(({ id }) => stores.includes(id));
    })
    .toSorted(isSoonerFirst);
  return /\bdesc$/i.test(textOf(data['order_by'])) ? found.reverse() : found;
};

/** Those of a store that are not over yet, the next one first. */
export const eventsFor = (session: Session, storeId: string): readonly SampleEvent[] =>
  findEvents(session, storeId, { start_time: new Date().toISOString() });

export const findEvent = (session: Session, name: string): SampleEvent | undefined =>
  allEvents(session).find((event) => event.id === name || event.slug === name);

export const isOnSale = ({
  sold_out,
  sale_end_date,
  start_time,
  end_time,
  event_tickets_config,
}: SampleEvent): boolean =>
  event_tickets_config.enable && !sold_out && Date.parse(sale_end_date ?? end_time ?? start_time) > Date.now();

/** Those that are given back count below zero. */
export const takeTickets = (session: Session, eventId: string, count: number): void => {
  const tickets = keptTickets(session);
  tickets.set(eventId, (tickets.get(eventId) ?? 0) + count);
};
