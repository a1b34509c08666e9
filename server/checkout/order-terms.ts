/*
 * Works out what a store can offer with an order: extras, its next open day, and time windows for
 * delivery and pick-up. Extras come from one table, and the same store and offer type test decides
 * what is listed and what is charged. The time functions read the clock on each call and turn it
 * into the store's own day and hour before they look at its weekly hours. Callers must pass the id
 * of a known store to deliveryTimes and pickupDays.
 */
import { laterDay, storeClock, storeDay, storeHour } from '../../src/shared/store-time';
import type * as Answers from '../../src/core/rest/answers';
import { listOf, recordOf, textOf, type RequestData } from '../rest/request-data';
import { DAYS } from '../stores/store-record';
import { findStore, type StoreRecord } from '../stores/stores';

interface Extra extends Answers.OrderOption {
  /**
   * The number that is charged. display_fee is only its wording, so change both together, as with
   * 0.25 and '$0.25'.
   */
  readonly fee: number;
  readonly offerTypes: readonly string[];
  /** Stores that offer it; all without this. */
  readonly stores?: readonly string[];
}

const EXTRAS: readonly Extra[] = [
  {
    key: 'id_check',
    display_name: 'Proof of age',
    subtitle: 'We ask for an ID when we hand over the bottles',
    display_fee: 'Free',
    required: true,
    fee: 0,
    offerTypes: ['delivery'],
    stores: ['4102'],
  },
  {
    key: 'paper_bag',
    display_name: 'Paper bag',
    subtitle: 'Strong enough for six bottles',
    display_fee: '$0.25',
    required: false,
    fee: 0.25,
    offerTypes: ['pick_up', 'delivery'],
  },
  {
    key: 'curbside_pickup',
    display_name: 'Curbside pick-up',
    subtitle: 'We bring it to your car',
    display_fee: 'Free',
    required: false,
    fee: 0,
    offerTypes: ['pick_up'],
    stores: ['4101', '4102'],
  },
];

const isOffered = ({ offerTypes, stores }: Extra, storeId: string, offerType: string) =>
  offerTypes.includes(offerType) && (stores?.includes(storeId) ?? true);

/**
 * Copies fields one by one so that fee, offerTypes and stores stay out of the answer.
 */
export const extrasOf = (storeId: string, offerType: string): readonly Answers.OrderOption[] =>
  EXTRAS.filter((extra) => isOffered(extra, storeId, offerType)).map(
    ({ key, display_name, subtitle, display_fee, required }) => ({
      key,
      display_name,
      subtitle,
      display_fee,
      required,
    }),
  );

/** What the chosen extras cost, whatever price the client saw. */
export const feeForExtras = (order: RequestData, storeId: string, offerType: string): number => {
  const chosen = listOf(order['order_options']).map((option) => textOf(recordOf(option)['key']));
  // Runs over the table and not over the choices, so a key sent twice is charged once and an
  // unknown key costs nothing.
  return EXTRAS.filter((extra) => chosen.includes(extra.key) && isOffered(extra, storeId, offerType)).reduce(
    (sum, { fee }) => sum + fee,
    0,
  );
};

/**
 * Read in UTC at noon, the date keeps its weekday whatever zone the server runs in. A weekday
 * without hours gives two empty strings.
 */
const hoursOn = (hours: StoreRecord['business_hours'], day: string) =>
  hours[DAYS[new Date(`${day}T12:00:00Z`).getUTCDay()]!] ?? { opening: '', closing: '' };

/** Whether the store's drivers are out at this hour. */
export const deliversNow = ({ timezone, delivery_hours: hours }: StoreRecord): boolean => {
  const [day, clock] = [storeDay(new Date(), timezone), storeClock(new Date(), timezone)];
  const { opening, closing } = hoursOn(hours, day);
  // Compares text, which needs leading zeros: '09:30' sorts before '10:00'. The closing minute
  // itself is too late, and empty hours never match.
  return opening <= clock && clock < closing;
};

/** On which day somebody who orders now can have his goods, in words. */
export const nextOpenDay = ({ timezone }: StoreRecord, hours: StoreRecord['business_hours']): string => {
  const [today, clock] = [storeDay(new Date(), timezone), storeClock(new Date(), timezone)];
  // Eight days reach the same weekday next week: a store open only on Mondays that has just closed
  // gives index 7 and 'Monday'.
  const days = Array.from({ length: 8 }, (_, later) => laterDay(today, later));
  const next = days.findIndex((day) => {
    const { opening, closing } = hoursOn(hours, day);
    // Some close after midnight.
    return opening !== closing && (day !== today || clock < closing || closing < opening);
  });
  const weekday =
    days[next] && new Date(`${days[next]}T12:00:00Z`).toLocaleDateString('en-US', { weekday: 'long', timeZone: 'UTC' });
  // When no day is open, next is -1, both lookups give undefined and 'By appointment' is left.
  return ['Today', 'Tomorrow'][next] ?? weekday ?? 'By appointment';
};

/** Times of the coming days, on the store's clock. What has begun is gone. */
const windowsFor = ({ timezone }: StoreRecord, hours: StoreRecord['business_hours'], length: number) =>
  Array.from({ length: 6 }, (_, days) => laterDay(storeDay(new Date(), timezone), days))
    .flatMap((day) => {
      const { opening, closing } = hoursOn(hours, day);
      const [from, until] = [Number(opening.slice(0, 2)), Number(closing.slice(0, 2))];
      // Only whole windows fit: 10 to 21 o'clock with length 2 gives floor(5.5) = 5, the last from
      // 18 to 20. Empty hours read as 0 to 0 and give none.
      return Array.from({ length: Math.floor((until - from) / length) }, (_, index) => ({
        start: storeHour(day, from + index * length, timezone),
        end: storeHour(day, from + (index + 1) * length, timezone),
      }));
    })
    .filter(({ start }) => Date.parse(start) > Date.now());

export const deliveryTimes = (storeId: string): readonly Answers.ScheduleWindow[] => {
  const store = findStore(storeId)!;
  return [...(deliversNow(store) ? (['Now'] as const) : []), ...windowsFor(store, store.delivery_hours, 2)];
};

export const pickupDays = (storeId: string): readonly Answers.ScheduleWindow[] => {
  const store = findStore(storeId)!;
  return windowsFor(store, store.business_hours, 3);
};
