import { ASSETS } from '../assets';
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
    sale_end_date: null,
    sold_out: tickets === 0,
    loose_reference: `lref_Event_${id}`,
    store_name: store.name,
    email: store.email,
    phone_number: store.phone_number,
    product_ids: [],
    tickets_count: 0,
    participating_merchants: [store],
    event_tickets_config: { enable: true, ticket_price: price, available_tickets: tickets, show_in_sf: true },
  };
};

export const EVENTS = [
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
    tickets: 0,
    picture: 'winter-warmers',
    description: 'Tawny, white and vintage port with blue cheese. Sold out; ask us about the next one.',
  }),
] as const;

export const findEvent = (name: string) => EVENTS.find((event) => event.id === name || event.slug === name);
