/*
 * Keeps the deliveries that a visit can follow and works out their progress from the number of
 * questions asked, not from the time that has passed. A visit begins with the samples, and
 * startDelivery adds the delivery of a placed order to the same map. trackDelivery answers from
 * the stored count and then raises it, so repeated questions walk through the minutes, while
 * lookAt reads the record without moving it on.
 */
import type * as Answers from '../../src/core/rest/answers';
import { perVisit } from '../per-visit';
import type { Session } from '../sessions';
import { findPlace } from '../stores/places';
import { STORES } from '../stores/stores';

type Point = readonly [longitude: number, latitude: number];

/** A drive from a store to a door. */
interface Delivery extends Answers.DeliveryStatus {
  /**
   * Start of the drive, and also its end when the address of the door is unknown.
   */
  readonly from: Point;
  /** Minutes that are left at each question; the last one is asked again. */
  readonly minutes: readonly number[];
  /**
   * A position in minutes, not a time: from this step on the order counts as picked up, so 0 means
   * from the first question.
   */
  readonly pickedUpAt: number;
  /**
   * Questions answered so far. It may grow past the end of minutes, because trackDelivery limits
   * the step.
   */
  readonly asked: number;
}

/**
 * With these numbers the first question finds 45 minutes left and nothing picked up, the second 22
 * minutes and a driver on his way, the fifth 0 minutes and the order delivered.
 */
const DRIVE = { minutes: [45, 22, 9, 2, 0], pickedUpAt: 1, asked: 0 } as const;

const DRIVER = { driver_name: 'Tobias Fenn', driver_phone_number: '+19145550177', delivery_service: 'harbor_couriers' };

const sample = (changes: Partial<Delivery>): Delivery => ({
  ...DRIVE,
  ...DRIVER,
  from: STORES[0]!.address.location.coordinates,
  multiple_product_order_id: '48213',
  delivery_address: { full_address: '27 Lighthouse Lane, Ellery Harbor, NY 10987' },
  delivery_notes: 'The bell is broken, please knock.',
  delivered_items: [],
  ...changes,
});

/** One for each thing that can happen on the way. */
export const SAMPLE_DELIVERIES: Readonly<Record<string, { readonly title: string; readonly delivery: Delivery }>> = {
  'sample-waiting': { title: 'Not picked up yet', delivery: sample({ minutes: [90] }) },
  'sample-underway': { title: 'On its way', delivery: sample({ minutes: [14], pickedUpAt: 0 }) },
  'sample-late': { title: 'Five minutes late', delivery: sample({ minutes: [-5], pickedUpAt: 0 }) },
  'sample-unknown': {
    title: 'Nobody knows the driver',
    delivery: sample({
      minutes: [32],
      driver_phone_number: '',
      current_location: { lat: null, lng: null },
      delivery_notes: null,
    }),
  },
  'sample-arriving': { title: 'Arrives while you look', delivery: sample({}) },
};

const keptDeliveries = perVisit(
  () => new Map(Object.entries(SAMPLE_DELIVERIES).map(([id, { delivery }]) => [id, delivery])),
);

/**
 * The caller's fields are spread last and so win over the defaults. An id that is already there is
 * replaced.
 */
export const startDelivery = (
  session: Session,
  id: string,
  delivery: Pick<Delivery, 'from' | 'multiple_product_order_id' | 'delivery_address' | 'delivered_items'> &
    Partial<Delivery>,
): void => void keptDeliveries(session).set(id, { ...DRIVE, ...DRIVER, ...delivery });

/**
 * Negative minutes give a time that has passed. The zone is that of the first store, whichever
 * store the drive starts from.
 */
const clock = (minutes: number): string =>
  new Date(Date.now() + minutes * 60_000).toLocaleTimeString('en-US', {
    hour: 'numeric',
    minute: '2-digit',
    timeZone: STORES[0]!.timezone,
  });

/** How far along the way the driver is. */
const positionOf = ({ from, delivery_address: address, minutes }: Delivery, left: number) => {
  // Without a known place for the address the driver stays where he started.
  const to = findPlace(address?.full_address ?? '')?.location.coordinates ?? from;
  // With 45 minutes at first and 9 left, the share is 1 - 9/45 = 0.8 of the way. The 1 replaces a
  // first entry of 0, which would otherwise divide by zero.
  const share = Math.min(1, Math.max(0, 1 - left / (minutes[0] || 1)));
  const [lng, lat] = from.map((start, axis) => start + ((to[axis] ?? start) - start) * share);
  return { lat, lng };
};

export const lookAt = (session: Session, id: string): Answers.DeliveryStatus | undefined =>
  keptDeliveries(session).get(id);

/** Where a delivery is. Each question finds it further on. */
export const trackDelivery = (session: Session, id: string): Answers.DeliveryStatus | undefined => {
  const deliveries = keptDeliveries(session);
  const delivery = deliveries.get(id);
  if (!delivery) return undefined;
  // Stores a copy, because the sample objects are shared by all visits. The answer below still
  // uses the old count, so the first question reads step 0.
  deliveries.set(id, { ...delivery, asked: delivery.asked + 1 });
  const { from: _from, minutes, pickedUpAt, asked, ...record } = delivery;
  // With five entries the sixth question has asked = 5 and stays at step 4.
  const step = Math.min(asked, minutes.length - 1);
  const left = minutes[step]!;
  const isPickedUp = step >= pickedUpAt;
  // Only exactly 0 minutes means delivered, so a late drive at -5 is still ongoing. A location in
  // the record itself wins over the computed one, even if its coordinates are null.
  return {
    ...record,
    state: left === 0 ? 'delivered' : 'ongoing',
    picked_up: isPickedUp,
    dropoff_eta: { time: clock(left), minutes: left },
    pickup_eta: clock(isPickedUp ? -10 : 15),
    current_location: record.current_location ?? (isPickedUp ? positionOf(delivery, left) : null) ?? undefined,
  };
};
