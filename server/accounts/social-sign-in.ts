import { settings } from '../../src/shared/settings';
import { takeSocialToken, type SocialPerson } from '../outside/social/social-tokens';
import { refuse, ResultCode } from '../rest/envelope';
import { textOf, type RequestData } from '../rest/request-data';

/** By the word for each kind of proof: who gives it, where it stands, and for which application it has to be made. */
const PROOFS: Readonly<Record<string, readonly [provider: string, key: string, client: string]>> = {
  google_jwt: ['google', 'token', settings.googleAuthClientId],
  google: ['google', 'access_token', settings.googleAuthClientId],
  facebook: ['facebook', 'accessToken', settings.facebookAppId],
  apple: ['apple', 'identityToken', 'apple'],
};

/** Asks the provider whom it signed in. */
export const personBehind = (data: RequestData): SocialPerson => {
  const kind = textOf(data['provider']);
  const [provider, key, client] =
    (Object.hasOwn(PROOFS, kind) ? PROOFS[kind] : undefined) ??
    refuse('We don’t know this way to sign in.', ResultCode.invalidParameter);
  return (
    takeSocialToken(textOf(data[key]), provider, client) ??
    refuse('This sign-in is no longer valid. Please try again.', ResultCode.authenticationError)
  );
};
