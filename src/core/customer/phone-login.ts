import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';

/** Signs in through the phone's own login of a provider. */
export function phoneLogin(
  provider: string,
  onSuccess: (answer: never) => void,
  webClientId: string,
  onFailure?: (reason: unknown) => void,
): void {
  const { googleLogin, facebookLogin, appleLogin } = nativeBridge() ?? {};
  const success = onSuccess as (answer: unknown) => void;
  // A plugin may give the whole answer of the provider as its reason.
  const failure = (reason: unknown) => {
    Logger.error(`[AppShellService] ${provider} login failed:`, errorText(reason));
    onFailure?.(reason);
  };
  if (provider === 'google') {
    const login = () => googleLogin?.login({ scopes: 'email profile', webClientId, offline: true }, success, failure);
    // Without this the phone signs in the account of the last time, and the customer can't choose another.
    googleLogin?.disconnect(login, login);
  } else if (provider === 'facebook') {
    facebookLogin?.login(['email', 'public_profile'], success, failure);
  } else if (provider === 'apple') {
    appleLogin?.signIn({ requestedScopes: [0, 1] }, success, failure);
  }
}
