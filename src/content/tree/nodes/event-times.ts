import type { NodeParams } from '../../../core/rest/answers';

const dateOf = (text: string | null | undefined): Date | undefined => {
  const date = new Date(text ?? '');
  return Number.isNaN(date.getTime()) ? undefined : date;
};

/** "March 5, 2025", in the zone of the device unless another one is named. */
export const eventDay = ({ start_time }: NodeParams, timeZone?: string): string =>
  dateOf(start_time)?.toLocaleDateString('en-US', { month: 'long', day: 'numeric', year: 'numeric', timeZone }) ?? '';

/** "7:00PM - 9:30PM" */
export const eventHours = ({ start_time, end_time }: NodeParams, timeZone?: string): string =>
  [start_time, end_time]
    .flatMap(
      (time) => dateOf(time)?.toLocaleTimeString('en-US', { hour: 'numeric', minute: '2-digit', timeZone }) ?? [],
    )
    .map((time) => time.replace(/\s/g, ''))
    .join(' - ');
