import { storeDay } from '../../shared/store-time';

const yearsBefore = (day: string, years: number) => `${Number(day.slice(0, 4)) - years}${day.slice(4)}`;

/** Whether somebody born on that day of the calendar is 21 or older today. A slip of the keyboard is no birthday. */
export function isOfAge(birthday: string | undefined, today = storeDay(new Date())): boolean {
  return Boolean(birthday) && birthday! <= yearsBefore(today, 21) && !isSlip(birthday!, today);
}

/** Whether nobody alive can have been born on that day: the year is mistyped, or not whole yet. */
export const isSlip = (birthday: string, today = storeDay(new Date())): boolean =>
  birthday !== '' && (birthday > today || birthday <= yearsBefore(today, 150));

/** The latest birthday of people who are of age today. People born on a leap day come of age with February's last. */
export function latestBirthday(today = storeDay(new Date())): string {
  const day = yearsBefore(today, 21);
  return day.endsWith('-02-29') ? day.replace(/29$/, '28') : day;
}

/** What is wrong with the birthday of somebody who wants to buy here; nothing without one. */
export function ageProblem(birthday: string): string {
  if (!birthday || isOfAge(birthday)) return '';
  return birthday > latestBirthday() ? "Can't set date to below 21 years of age" : 'Please check the year';
}
