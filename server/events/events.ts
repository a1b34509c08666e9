import { ASSETS } from '../assets';
import { perVisit } from '../per-visit';
import type { Session } from '../sessions';
import { STORES } from '../stores/stores';

const at = (daysAhead: number, hour: number): string => {
  const date = new Date();
  date.setDate(date.getDate() + daysAhead);
  date.setHours(hour, 0, 0, 0);
  return date.toISOString();
};

interface EventDraft {
  readonly id: string;
  readonly slug: string;
  readonly title: string;
  readonly days: number;
  readonly store: number;
  readonly description: string;
  readonly picture?: string;
  /** Price of a ticket. Where there is nothing to pay, people just say that they come. */
  readonly price?: number;
  readonly tickets?: number;
  /** Tickets that others have. */
  readonly taken?: number;
  /** In how many days the sale of tickets ends; with the event without it. */
  readonly saleEnds?: number;
}

const eventOf = ({
  id,
  slug,
  title,
  days,
  store: place,
  description,
  picture,
  price = 0,
  tickets = 20,
  taken = 0,
  saleEnds,
}: EventDraft) => {
  const store = STORES[place]!;
  return {
    id,
    slug,
    title,
    description: `<p>${description}</p>`,
    image: picture ? `${ASSETS}/pictures/banners/${picture}.svg` : '',
    start_time: at(days, 18),
    end_time: at(days, 20),
    address: store.address.full_address,
    url: `${ASSETS}/events/${slug}`,
    online_event_url: null,
    all_day: false,
    sale_end_date: saleEnds === undefined ? null : at(saleEnds, 12),
    sold_out: taken >= tickets,
    loose_reference: `lref_Event_${id}`,
    store_name: store.name,
    email: store.email,
    phone_number: store.phone_number,
    product_ids: [],
    tickets_count: taken,
    participating_merchants: [store],
    event_tickets_config: {
      enable: true,
      ticket_price: price,
      free_event: price === 0,
      available_tickets: tickets,
      show_in_sf: true,
    },
  };
};

const EVENTS = [
  eventOf({
    id: '1201',
    slug: 'smoke-on-the-water',
    title: 'Smoke on the Water',
    days: 12,
    store: 0,
    price: 35,
    tickets: 9,
    picture: 'peated',
    description: 'Five island malts, from a wisp to a bonfire, with oysters from the quay.',
  }),
  eventOf({
    id: '1202',
    slug: 'meet-the-brewer',
    title: 'Meet the Brewer',
    days: 5,
    store: 1,
    description: 'Fenwhistle brings three cans that are not for sale yet. Free, but tell us that you are coming.',
  }),
  eventOf({
    id: '1203',
    slug: 'port-and-fireside',
    title: 'Port by the Fireside',
    days: 40,
    store: 2,
    price: 28,
    tickets: 14,
    taken: 14,
    picture: 'winter-warmers',
    description: 'Tawny, white and vintage port with blue cheese. Sold out; ask us about the next one.',
  }),
  eventOf({
    id: '1204',
    slug: 'oysters-and-muscadet',
    title: 'Oysters and Muscadet',
    days: 19,
    store: 0,
    price: 42.5,
    tickets: 12,
    taken: 10,
    saleEnds: 18,
    description: 'A dozen from the quay, three bottles from the Loire. Twelve seats at one table.',
  }),
  eventOf({
    id: '1205',
    slug: 'first-cider',
    title: 'First Cider of the Year',
    days: 2,
    store: 1,
    price: 15,
    taken: 11,
    saleEnds: -1,
    description: 'We tap the barrel at six. The kitchen has counted its plates: the sale of tickets is over.',
  }),
];

export type SampleEvent = (typeof EVENTS)[number];

/** Tickets that were bought during the visit, by event. */
const keptTickets = perVisit(() => new Map<string, number>());

/** The events as they stand for this visitor: what he has bought is taken. */
export const eventsFor = (session: Session): readonly SampleEvent[] =>
  EVENTS.map((event) => {
    const tickets_count = event.tickets_count + (keptTickets(session).get(event.id) ?? 0);
    return { ...event, tickets_count, sold_out: tickets_count >= event.event_tickets_config.available_tickets };
  });

export const findEvent = (session: Session, name: string): SampleEvent | undefined =>
  eventsFor(session).find((event) => event.id === name || event.slug === name);

export const isOnSale = ({ sold_out, sale_end_date, end_time }: SampleEvent): boolean =>
  !sold_out && Date.parse(sale_end_date ?? end_time) > Date.now();

export const takeTickets = (session: Session, eventId: string, count: number): void => {
  const tickets = keptTickets(session);
  tickets.set(eventId, (tickets.get(eventId) ?? 0) + count);
};
