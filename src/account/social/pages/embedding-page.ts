import { embeddingOrigin } from '../../../shared/embedding-sites';
import type { OneTapSuccess, SocialMessage } from '../social-messages';

/** Gives what tells the page around this one, or nothing where a stranger shows it: he would get the visitor's token. */
export function embeddingPage(): ((message: SocialMessage | OneTapSuccess) => void) | undefined {
  const origin = embeddingOrigin();
  return origin === undefined ? undefined : (message) => window.parent.postMessage(message, origin);
}
