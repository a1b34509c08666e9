import { storeDay } from '../../shared/store-time';

const yearsBefore = (day: string, years: number) => `${Number(day.slice(0, 4)) - years}${day.slice(4)}`;

/** Whether somebody born on that day of the calendar is 21 or older today. A day that nobody can remember counts as a slip. */
export function isOfAge(birthday: string | undefined, today = storeDay(new Date())): boolean {
  return Boolean(birthday) && birthday! <= yearsBefore(today, 21) && birthday! > yearsBefore(today, 150);
}
