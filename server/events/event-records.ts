/*
 * Turns short drafts into the full event records that the API and the pages serve. eventOf fills
 * in what a draft leaves out, and EVENTS runs it over the drafts written here and those that
 * lastMonth makes. This happens once, when the module loads, and all visits share the result.
 * Tickets bought during a visit are therefore added to copies elsewhere, never to these records.
 */
import { laterDay, storeHour } from '../../src/shared/store-time';
import { ASSETS } from '../assets';
import { container } from '../content/container';
import { PASTED } from '../content/pasted';
import { productsById } from '../search/product-search';
import { inDays, momentIn, ZONE } from '../stores/store-days';
import { STORES } from '../stores/stores';

/**
 * In milliseconds. The helper below rounds down to a full hour of UTC: at 14:20, -1 gives 13:00
 * and 3 gives 17:00.
 */
const HOUR = 3_600_000;
/** A full hour near the start of the platform, so that one event runs just now. */
const hoursFromNow = (hours: number): string => new Date(Math.floor(Date.now() / HOUR + hours) * HOUR).toISOString();

/**
 * What has to be written down for an event; eventOf supplies the rest. Leaving a field out is not
 * the same as giving 0 or an empty list: without tickets there are 20 places, with 0 there are no
 * tickets at all.
 */
interface EventDraft {
  readonly id: string;
  /**
   * Need not be unique, since eventOf appends the id.
   */
  readonly slug: string;
  readonly title: string;
  /**
   * Goes into the record unchanged and is parsed there for sorting and filtering, so it must be a
   * time that Date.parse understands.
   */
  readonly start: string;
  /** Without it people stay as long as they like. */
  readonly end?: string;
  readonly allDay?: boolean;
  /** Places in the list of stores; without any it takes place elsewhere. */
  readonly stores?: readonly number[];
  /**
   * Replaces the address of the first store. An empty text counts as given and stays empty, as
   * with "Save the Date".
   */
  readonly address?: string;
  /**
   * Markup, not plain text. It is wrapped in one paragraph, so a draft that brings blocks of its
   * own must close that paragraph first and open another at its end.
   */
  readonly description?: string;
  /**
   * Only the middle of a file name: 'peated' becomes peated-table.svg among the banners. Without
   * it the image is an empty text.
   */
  readonly picture?: string;
  readonly productIds?: readonly string[];
  readonly online?: string;
  /** Price of a ticket. Where there is nothing to pay, people just say that they come. */
  readonly price?: number;
  /** What the store has ticked. It may have left an old price beside it, or just have written 0. */
  readonly isFree?: boolean;
  /** One without tickets is open to all. */
  readonly tickets?: number;
  /** Tickets that others have. */
  readonly taken?: number;
  /** When the sale of tickets ends; with the event without it. */
  readonly saleEnds?: string;
}

/**
 * The order of the defaults matters, as isFree reads price. No price means free; a price of 10
 * with isFree set keeps the 10 in the record, though ticketPrice answers 0.
 */
const eventOf = (given: EventDraft) => {
  const {
    id,
    stores = [0],
    price = 0,
    isFree = price === 0,
    tickets = 20,
    taken = 0,
    productIds = [],
    ...draft
  } = given;
  // The numbers are positions in STORES, so reordering that list moves events to other stores. A
  // position past its end would fail below, where the store is read.
  const places = stores.map((place) => STORES[place]!);
  // An event outside the stores still needs an email and a phone number, and borrows those of the
  // first store. Its store_name stays null, and its draft should bring an address, or the first
  // store's is used.
  const [store = STORES[0]!] = places;
  // Gives, for example, smoke-on-the-water-1201. The id keeps the many events of last month apart,
  // which all share one slug.
  const slug = `${draft.slug}-${id}`;
  // Searches the products of all stores, not just those that take part. If nothing is found, the
  // record has null in place of an empty container.
  const products = productsById(
    productIds,
    STORES.map((one) => one.id),
  );
  // For sold_out the test for more than 0 tickets is needed, because 0 taken of 0 would count as
  // sold out. 14 of 14 is sold out, and so is 14 of 12. Only an event in several stores gets a
  // url.
  return {
    id,
    slug,
    title: draft.title,
    description: draft.description ? `<p>${draft.description}</p>` : null,
    image: draft.picture ? `${ASSETS}/pictures/banners/${draft.picture}-table.svg` : '',
    start_time: draft.start,
    end_time: draft.end ?? null,
    address: draft.address ?? store.address.full_address,
    url: places.length > 1 ? `${ASSETS}/pages/our-story` : null,
    online_event_url: draft.online ?? null,
    all_day: draft.allDay ?? false,
    sale_end_date: draft.saleEnds ?? null,
    sold_out: tickets > 0 && taken >= tickets,
    loose_reference: `lref_Event_${id}`,
    store_name: places.length ? store.name : null,
    email: store.email,
    phone_number: store.phone_number,
    product_ids: productIds,
    products_container: products.length
      ? container(
          `event-${id}`,
          'tiles',
          '',
          products.map((product) => ({
            type: 'product',
            params: { product, width: 50, desktop_width: 25 },
            actions: [],
          })),
        )
      : null,
    tickets_count: taken,
    participating_merchants: places,
    event_tickets_config: {
      enable: tickets > 0,
      ticket_price: price,
      free_event: isFree,
      available_tickets: tickets,
      show_in_sf: true,
    },
  };
};

/**
 * Two hours from six, spread into a draft as its start and end together.
 */
const evening = (days: number) => ({ start: momentIn(days, '18:00'), end: momentIn(days, '20:00') });

/** One at noon, on each day of the month before this one, and up to two more on its first evenings. */
const lastMonth = (): EventDraft[] => {
  const [year = 0, month = 0] = inDays(0).split('-').map(Number);
  // Date.UTC counts months from 0, while the month here counts from 1, so month - 2 is the month
  // before. In January this gives -1, which Date.UTC turns into December of the previous year.
  const first = new Date(Date.UTC(year, month - 2, 1, 12)).toISOString().slice(0, 10);
  // 28 at noon and 7 in the evening. Their ids run from 1301 to 1335 and must stay clear of those
  // written by hand.
  return Array.from({ length: 35 }, (_, index): EventDraft => {
    // From -28 to 6; below zero means one at noon. Inside this callback the name hides the
    // function above.
    const evening = index - 28;
    // Indexes 0 to 27 fall on the first 28 days, which every month has. Evenings 0 to 4 fall on
    // days 1 to 5, and evenings 5 and 6 wrap around to days 1 and 2.
    const day = laterDay(first, evening < 0 ? index : evening % 5);
    // The wrapped evenings start at 19 instead of 17, so days 1 and 2 have three events that do
    // not overlap, each an hour long.
    const hour = evening < 0 ? 12 : evening < 5 ? 17 : 19;
    return {
      id: String(1301 + index),
      slug: 'glass-of-the-day',
      title: `Glass of the Day ${index + 1}`,
      start: storeHour(day, hour, ZONE),
      end: storeHour(day, hour + 1, ZONE),
      stores: [index % 3],
      description: 'Whatever was opened this morning, until the bottle is empty.',
    };
  });
};

/**
 * The order here does not matter, as findEvents sorts by start. The ids must differ, because
 * lookups take the first match and bought tickets are counted by id. The times are fixed at
 * loading and do not move on while the server runs.
 */
export const EVENTS = [
  {
    id: '1201',
    slug: 'smoke-on-the-water',
    title: 'Smoke on the Water',
    ...evening(12),
    price: 35,
    tickets: 9,
    picture: 'peated',
    productIds: ['6204', '6203'],
    description:
      'Five island malts, from a wisp to a bonfire, with oysters from the quay. <a href="/shop">What we pour</a> is on the shelf afterwards.',
  },
  {
    id: '1202',
    slug: 'meet-the-brewer',
    title: 'Meet the Brewer',
    ...evening(5),
    stores: [1],
    price: 10,
    isFree: true,
    taken: 6,
    description: 'Fenwhistle brings three cans that are not for sale yet. Free, but tell us that you are coming.',
  },
  {
    id: '1203',
    slug: 'port-and-fireside',
    title: 'Port by the Fireside',
    ...evening(40),
    stores: [2],
    price: 28,
    tickets: 14,
    taken: 14,
    picture: 'winter-warmers',
    description: 'Tawny, white and vintage port with blue cheese. Sold out; ask us about the next one.',
  },
  {
    id: '1204',
    slug: 'oysters-and-muscadet',
    title: 'Oysters and Muscadet',
    ...evening(19),
    price: 42.5,
    tickets: 12,
    taken: 10,
    saleEnds: momentIn(18, '12:00'),
    description: 'A dozen from the quay, three bottles from the Loire. Twelve seats at one table.',
  },
  {
    id: '1205',
    slug: 'first-cider',
    title: 'First Cider of the Year',
    ...evening(2),
    stores: [1],
    price: 15,
    taken: 11,
    saleEnds: momentIn(-1, '12:00'),
    description: 'We tap the barrel at six. The kitchen has counted its plates: the sale of tickets is over.',
  },
  {
    id: '1206',
    slug: 'open-cellar',
    title: 'Open Cellar',
    start: hoursFromNow(-1),
    end: hoursFromNow(3),
    description: 'The door to the stairs stands open. Walk down, look around, taste what is on the barrel.',
  },
  {
    id: '1207',
    slug: 'coffee-and-cognac',
    title: 'Coffee and Cognac',
    start: momentIn(1, '09:00'),
    end: momentIn(1, '10:30'),
    price: 12,
    tickets: 8,
    description: 'A short one before work. The coffee is from next door, the cognac from 1994.',
  },
  {
    id: '1208',
    slug: 'rum-past-midnight',
    title: 'Rum Past Midnight',
    start: momentIn(8, '22:00'),
    end: momentIn(9, '01:00'),
    stores: [0, 1],
    price: 30,
    picture: 'island-malts',
    description: 'Six rums, the oldest at the stroke of twelve.',
  },
  {
    id: '1209',
    slug: 'harvest-weekend',
    title: 'Harvest Weekend',
    start: momentIn(15, '10:00'),
    end: momentIn(17, '18:00'),
    stores: [0, 2],
    tickets: 0,
    picture: 'cellar-list',
    description: 'Three days, two stores, eleven growers. Come and go as you like.',
  },
  {
    id: '1210',
    slug: 'day-of-the-half-bottle',
    title: 'Day of the Half Bottle',
    start: momentIn(6, '00:00'),
    end: momentIn(6, '23:59'),
    allDay: true,
    stores: [1],
    tickets: 0,
    description: 'Every half bottle at half of the price of a whole one. Yes, we did the sums.',
  },
  {
    id: '1211',
    slug: 'sherry-before-supper',
    title: 'Sherry before Supper',
    ...evening(-2),
    price: 20,
    taken: 9,
    description: 'Fino, amontillado, olives.',
  },
  {
    id: '1212',
    slug: 'magnum-night',
    title: 'Magnum Night',
    ...evening(26),
    stores: [2],
    price: 60,
    tickets: 12,
    taken: 14,
    description: 'Big bottles, long table. We have sold two seats too many, and bring chairs.',
  },
  {
    id: '1213',
    slug: 'gin-from-your-sofa',
    title: 'Gin from Your Sofa',
    ...evening(10),
    price: 18,
    tickets: 100,
    online: 'https://tastings.pellworth.example/gin',
    description: 'We send four small bottles, and meet on the screen.',
  },
  {
    id: '1214',
    slug: 'west-coast-pop-up',
    title: 'West Coast Pop-up',
    start: momentIn(22, '21:00'),
    end: momentIn(22, '23:30'),
    stores: [],
    address: '500 Ocean Walk, Los Angeles, CA 90291',
    isFree: false,
    description: 'Our only evening on the other coast. It begins there at six.',
  },
  {
    id: '1215',
    slug: 'half-a-year-from-now',
    title: 'Half a Year from Now',
    // The clocks will have changed until then.
    start: momentIn(182, '18:00'),
    tickets: 0,
    online: 'tastings.pellworth.example/half-a-year',
    description: `What we open will be in this list, and it ends when the bottles are empty.</p>${PASTED}<p>Bring a friend.`,
  },
  {
    id: '1216',
    slug: 'save-the-date',
    title: 'Save the Date',
    start: momentIn(60, '19:00'),
    stores: [],
    address: '',
    tickets: 0,
  },
  ...lastMonth(),
].map(eventOf);

/** What a ticket costs. */
export const ticketPrice = ({ event_tickets_config: tickets }: (typeof EVENTS)[number]): number =>
  tickets.free_event ? 0 : tickets.ticket_price;
