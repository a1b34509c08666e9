import { perVisit } from '../per-visit';
import type { ApiCall } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { textOf } from '../rest/request-data';

const used = perVisit(() => new Set<string>());

/** Where the site protects its sign-up, visitors have to pass a challenge. */
export const checkCaptcha = (call: ApiCall): void => {
  if (call.session.site.behavior.enable_signup_captcha) takeCaptcha(call);
};

/** Each try needs a challenge of its own. */
export const takeCaptcha = (call: ApiCall): void => {
  const token = textOf(call.data['qz_captcha_token']);
  if (!token.startsWith('sample-captcha-') || used(call.session).has(token)) {
    refuse('Please show us once more that you are a person.', ResultCode.invalidParameter);
  }
  used(call.session).add(token);
};
