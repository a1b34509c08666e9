/*
 * Turns an event's start and end into English text in the given time zone, with an empty string
 * where no time can be read.
 */
import type { NodeParams } from '../../../core/rest/answers';

/**
 * Missing text becomes an empty string, which gives an invalid date just as unreadable text does;
 * both end as undefined.
 */
const dateOf = (text: string | null | undefined): Date | undefined => {
  const date = new Date(text ?? '');
  return Number.isNaN(date.getTime()) ? undefined : date;
};

/** "March 5, 2025" by the store's clock. People go there. */
export const eventDay = ({ start_time }: NodeParams, timeZone: string | undefined): string =>
  dateOf(start_time)?.toLocaleDateString('en-US', { month: 'long', day: 'numeric', year: 'numeric', timeZone }) ?? '';

/** "7:00PM - 9:30PM EST" */
export function eventHours({ start_time, end_time }: NodeParams, timeZone: string | undefined): string {
  // The empty array vanishes in flatMap, so an event without an end yields one time and no dash.
  const times = [start_time, end_time].flatMap((time) => dateOf(time) ?? []);
  const hours = times.map((time) =>
    time.toLocaleTimeString('en-US', { hour: 'numeric', minute: '2-digit', timeZone }).replace(/\s/g, ''),
  );
  // From "7:00:00 PM EST" the last word is taken. The first time decides the zone for both.
  const zone = times[0]?.toLocaleTimeString('en-US', { timeZone, timeZoneName: 'short' }).split(' ').at(-1) ?? '';
  return `${hours.join(' - ')} ${zone}`.trim();
}
