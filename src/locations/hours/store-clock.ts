import { storeDay } from '../../shared/store-time';

/**
 * What the clock of the store's wall shows now, as a date whose day and hour can be read directly. Without a zone it is
 * the clock of the device.
 */
export function storeClock(timeZone?: string | null): Date {
  const now = new Date();
  return timeZone ? new Date(`${storeDay(now, timeZone)}T${now.toLocaleTimeString('en-GB', { timeZone })}`) : now;
}
