import { mayEmbed } from '../../../shared/embedding-sites';
import type { OneTapSuccess, SocialMessage } from '../social-messages';

/** The site that shows this page. Not every browser tells it, but each names the site that the frame came from. */
function embeddingOrigin(): string {
  const [parent] = window.location.ancestorOrigins ?? [];
  return parent ?? (URL.canParse(document.referrer) ? new URL(document.referrer).origin : '');
}

/** Gives what tells the page around this one, or nothing where a stranger shows it: he would get the visitor's token. */
export function embeddingPage(): ((message: SocialMessage | OneTapSuccess) => void) | undefined {
  const origin = embeddingOrigin();
  if (window.parent === window || !mayEmbed(origin)) return undefined;
  return (message) => window.parent.postMessage(message, origin);
}
