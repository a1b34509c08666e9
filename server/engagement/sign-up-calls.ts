/*
 * Takes sign-ups from popups and from the newsletter's form through one call, and keeps them for
 * the visit. Each check refuses and so ends the call, which means that a subscriber is stored only
 * after all of them have passed.
 */
import type * as Answers from '../../src/core/rest/answers';
import { isOfAge } from '../../src/kit/age/of-age';
import { perVisit } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { flagOf, textOf, textsOf } from '../rest/request-data';
import { findStore } from '../stores/stores';

/** Somebody who hears from a store without an account. */
export interface Subscriber {
  readonly email: string;
  readonly name: string;
  readonly phone: string;
  readonly tags: readonly string[];
}

/** The people who have signed up during the visit, newest first. */
export const keptSubscribers = perVisit((): Subscriber[] => []);

/**
 * Only the rough shape counts: one @, no spaces, and a dot inside the domain with something on
 * both sides.
 */
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/** A popup sends a birthday, the newsletter's form the words by which the store sorts its letters. */
const signUp = (call: ApiCall): Answers.Done => {
  if (!findStore(call.params['merchantId'] ?? '')) refuse('We don’t know this store.', ResultCode.notFound);
  const [email, phone, birthday] = ['email', 'phone', 'date_of_birth'].map((key) => textOf(call.data[key]));
  const tags = textsOf(call.data['tags_array']);
  // This flag alone tells a popup from the newsletter's form, and decides which of the checks
  // below apply.
  const isFromPopup = flagOf(call.data['email_notifications']);
  if (!EMAIL.test(email!)) refuse('This is no email address.', ResultCode.invalidParameter);
  if (!isFromPopup && !tags.includes('website_newsletter')) {
    refuse('What would you like to hear about?', ResultCode.missingParameter);
  }
  if (isFromPopup && !isOfAge(birthday)) refuse('You must be over 21.', ResultCode.invalidParameter);
  const wantsTexts = isFromPopup || tags.includes('request_sms_optin');
  // Counts digits only, after dropping one leading 1. "+1 (212) 555-0142" becomes 2125550142,
  // which has ten and passes; an empty number is refused.
  if (wantsTexts && phone!.replace(/\D/g, '').replace(/^1/, '').length !== 10) {
    refuse('We can’t send texts to this number.', ResultCode.invalidParameter);
  }
  // Put in front, as the list runs from the newest to the oldest.
  keptSubscribers(call.session).unshift({ email: email!, phone: phone!, name: textOf(call.data['name']).trim(), tags });
  return {};
};

export const signUpCalls = (api: ApiRoutes): void => {
  api.post<Answers.Done>('merchants/:merchantId/prospective_customer', signUp);
};
