import { perVisit } from '../per-visit';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { textOf } from '../rest/request-data';

/** The code that every text message or e-mail of the sample platform carries. */
const SAMPLE_CODE = '214365';
const TRIES = 5;
const LIFETIME_MS = 10 * 60_000;
/** The first message to this number takes longer than its code is good for. */
const SLOW_NUMBER = '9145550199';

interface SentCode {
  readonly until: number;
  triesLeft: number;
}

const codes = perVisit(() => new Map<string, SentCode>());

export const plainNumber = (phone: string): string => phone.replace(/\D/g, '').slice(-10);

/** Sends a code to a phone number or an e-mail address. The one before it is void. */
export const sendCode = (call: ApiCall, identifier: string): void => {
  if (identifier === '') refuse('Enter a phone number or an email address.', ResultCode.missingParameter);
  const isLate = plainNumber(identifier) === SLOW_NUMBER && !codes(call.session).has(identifier);
  codes(call.session).set(identifier, { until: isLate ? 0 : Date.now() + LIFETIME_MS, triesLeft: TRIES });
  console.log(`Code for ${identifier}: ${SAMPLE_CODE}`);
};

/** A code works once, and not for those who guess. */
export const useCode = (call: ApiCall, identifier: string, code: unknown): void => {
  const sent = codes(call.session).get(identifier);
  if (!sent) return refuse('This code has been used. Please ask for a new one.', ResultCode.authenticationError);
  if (sent.triesLeft-- < 1) {
    refuse('Too many tries. Please ask for a new code.', ResultCode.authenticationError);
  }
  if (textOf(code).trim() !== SAMPLE_CODE) {
    refuse('This code is not correct. Please try again.', ResultCode.authenticationError);
  }
  if (sent.until < Date.now()) {
    refuse('This code has expired. Please ask for a new one.', ResultCode.authenticationError);
  }
  codes(call.session).delete(identifier);
};
