import type { PopupRecord } from '../../core/rest/answers';

export const AGE_QUESTION = 'age_verification';
export const SMS_OPTIN = 'sms_optin';

/** What speaks for and against a popup: its own history in this browser, and who the visitor is. */
export interface PopupHistory {
  /** When it was shown, in milliseconds since 1970, oldest first. */
  readonly shown?: readonly number[];
  /** When the visitor said yes to it: he is of age, or has signed up. */
  readonly approved?: readonly number[];
  /** By what the customer already gets the store's promotions. */
  readonly channels?: readonly string[];
  /** The browser forgets everything with the page. */
  readonly isForgotten?: boolean;
}

/** Whole days of the calendar: over when the clock shows the same time again. */
function isWithinDays(days: number, since: number | undefined, now: Date): boolean {
  if (since === undefined) return false;
  const end = new Date(since);
  end.setDate(end.getDate() + Math.ceil(days));
  return now < end;
}

/** Whether a popup may open by itself. */
export function isDue(
  { key, cooldown_days = 0, occurrence_limit_per_person = 0 }: PopupRecord,
  { shown = [], approved = [], channels = [], isForgotten = false }: PopupHistory,
  now = new Date(),
): boolean {
  const isAgeQuestion = key === AGE_QUESTION;
  // It would come back on every page.
  if (isForgotten && !isAgeQuestion) return false;
  if (key === SMS_OPTIN && (approved.length || channels.includes('sms'))) return false;
  if (occurrence_limit_per_person && shown.length >= occurrence_limit_per_person) return false;
  return !isWithinDays(cooldown_days, (isAgeQuestion ? approved : shown).at(-1), now);
}
