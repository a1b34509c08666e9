/*
 * Runs `isDue` through a table of popups and histories at one fixed moment, to pin down how limit,
 * cooldown, approval and a forgetful browser decide together. The special rules for the age
 * question and the text message sign-up have rows of their own.
 */
import { expect, it } from 'vitest';
import type { PopupRecord } from '../../core/rest/answers';
import { type PopupHistory, isDue } from './popup-rules';

/**
 * Months count from zero, so this is 9 March, in local time as the cooldown is.
 */
const NOW = new Date(2026, 2, 9, 10, 0);
const at = (day: number, hour: number, minute = 0) => new Date(2026, 2, day, hour, minute).getTime();
const LONG_AGO = at(1, 10);

// A cooldown of one day from 8 March 10:00 ends exactly at `NOW`, so the popup comes; from 10:01
// it has a minute left. With seven days, the showing of 1 March is over but the latest one still
// counts.
it.each<[does: 'comes' | 'stays away', when: string, popup: Partial<PopupRecord>, history: PopupHistory]>([
  ['comes', 'to a newcomer', { cooldown_days: 30, occurrence_limit_per_person: 1 }, {}],
  ['comes', 'without a limit', { occurrence_limit_per_person: 0 }, { shown: Array<number>(50).fill(LONG_AGO) }],
  ['stays away', 'at its limit', { occurrence_limit_per_person: 2 }, { shown: [LONG_AGO, LONG_AGO] }],
  [
    'comes',
    'at the same time of the next day, though that night had an hour less',
    { cooldown_days: 1 },
    { shown: [at(8, 10)] },
  ],
  ['stays away', 'a minute before that', { cooldown_days: 1 }, { shown: [at(8, 10, 1)] }],
  ['stays away', 'after its latest showing', { cooldown_days: 7 }, { shown: [LONG_AGO, at(8, 10)] }],
  ['comes', 'after a showing without "Yes"', { key: 'age_verification', cooldown_days: 30 }, { shown: [at(9, 9)] }],
  [
    'stays away',
    'after "Yes"',
    { key: 'age_verification', cooldown_days: 30 },
    { shown: [LONG_AGO], approved: [LONG_AGO] },
  ],
  ['stays away', 'at its limit', { key: 'age_verification', occurrence_limit_per_person: 1 }, { shown: [LONG_AGO] }],
  ['stays away', 'from who gets texts', { key: 'sms_optin' }, { channels: ['email', 'sms'] }],
  ['comes', 'to who gets e-mails', { key: 'sms_optin' }, { channels: ['email'] }],
  ['stays away', 'from who has signed up, for good', { key: 'sms_optin', cooldown_days: 1 }, { approved: [LONG_AGO] }],
  ['stays away', 'where nothing is kept', {}, { isForgotten: true }],
  ['comes', 'where nothing is kept', { key: 'age_verification' }, { isForgotten: true }],
])('%s %s: %o', (does, _when, popup, history) => {
  // The row's own fields come last and so replace the default key.
  expect(isDue({ key: 'custom', id: 1, ...popup }, history, NOW)).toBe(does === 'comes');
});
