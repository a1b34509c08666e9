/*
 * Loads Google's sign-in library where the settings name a script, and sets it up to pass each
 * credential to the caller's function.
 */
import { loadScript } from '../../../shared/load-script';
import { settings } from '../../../shared/settings';

interface GoogleIdentity {
  initialize(options: {
    readonly client_id: string;
    readonly callback: (answer: { readonly credential: string }) => void;
  }): void;
  renderButton(place: HTMLElement, options: object): void;
  prompt(): void;
}

/** Gives nothing when Google's library is switched off or blocked. */
export async function loadGoogleIdentity(
  clientId: string,
  onCredential: (token: string) => void,
): Promise<GoogleIdentity | undefined> {
  // A failed load is swallowed here, because the lookup below then finds no library and the caller
  // gets undefined.
  if (settings.googleIdentityScript) await loadScript(settings.googleIdentityScript).catch(() => undefined);
  const identity = (window as { google?: { accounts?: { id?: GoogleIdentity } } }).google?.accounts?.id;
  // Has to come before prompt or renderButton, so callers receive the library already initialized.
  identity?.initialize({ client_id: clientId, callback: ({ credential }) => onCredential(credential) });
  return identity;
}
