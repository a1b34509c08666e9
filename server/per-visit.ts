import type { Session } from './sessions';

/**
 * Records that a visitor can change. Each visit gets a copy of its own with its first look at them, so that people and
 * tests that use the same sample accounts side by side don't disturb each other.
 */
export const perVisit = <Records extends object>(start: () => Records): ((session: Session) => Records) => {
  const copies = new WeakMap<Session, Records>();
  return (session) => {
    const records = copies.get(session) ?? start();
    copies.set(session, records);
    return records;
  };
};

/** A fresh number for something made during the visit. */
export const nextNumber = (session: Session): string => String(++session.lastNumber);
