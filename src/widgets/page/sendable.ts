import { plainData } from '../../shared/plain-data';

/** The record without the elements that it may hold: these stay on the page. */
export const sendable = (record: object): object =>
  plainData(Object.fromEntries(Object.entries(record).filter(([, value]) => !(value instanceof Element))));
