/*
 * Pins down on which day a supplier brings an order and when his vans are out. Each case hands in
 * its own clock, so the results don't depend on when or where the tests run.
 */
import { expect, it } from 'vitest';
import { DeliveryDateInfo, deliveryWindow } from './delivery-date-info';

const NEW_YORK = 'America/New_York';
const days = (...delivery_days: string[]) => ({ delivery_days });
const dates = { next_delivery_date_before_eod: '2027-03-09', next_delivery_date_after_eod: '2027-03-10' };

// The fifth of March 2027 is a Friday.
it.each([
  ['the next of its days', '2027-03-04T16:00', days('Monday', 'Friday'), '2027-03-05'],
  ['a day later after the cut-off', '2027-03-04T17:00', days('Monday', 'Friday'), '2027-03-08'],
  ['by a cut-off of its own', '2027-03-04T12:30', { ...days('Friday'), cutoff_time: '12:30' }, '2027-03-12'],
  ['after the weekend', '2027-03-05T09:00', days('Monday', 'Tuesday'), '2027-03-08'],
  ['never at weekends', '2027-03-04T09:00', days('Saturday', 'Sunday'), undefined],
  ['within two weeks', '2027-03-06T18:00', days('Monday'), undefined],
  ['no day without terms', '2027-03-04T09:00', {}, undefined],
  ['dates rather than days', '2027-03-04T16:59', { ...days('Friday'), ...dates }, '2027-03-09'],
  ['the later date after the cut-off', '2027-03-04T17:01', { ...days('Friday'), ...dates }, '2027-03-10'],
])('the supplier brings an order: %s', (_case, clock, terms, day) => {
  // The fixed offset is New York's winter time, which holds for the clocks in the table: they lie
  // before the change on 14 March.
  const now = new Date(`${clock}:00-05:00`);
  expect(DeliveryDateInfo.fromEntityMetadata(terms, NEW_YORK, now).getNextDeliveryDate()).toBe(day);
});

// Eight o'clock is 12:00 UTC once summer time has begun; with the winter offset it would be 13:00.
it('his vans are out from eight to four by his own clock, also on the day when clocks change', () => {
  expect(deliveryWindow('2027-03-14', NEW_YORK)).toEqual({
    start: '2027-03-14T12:00:00.000Z',
    end: '2027-03-14T20:00:00.000Z',
  });
});
