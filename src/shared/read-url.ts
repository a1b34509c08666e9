/** An address in its parts; nothing when it is none. Phones in use lack the browser's own call for this. */
export function readUrl(address: string | URL, base?: string): URL | undefined {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}

/** Names of files have dots, too: what is a host begins with "www.", or has a path behind it. */
const HOST = /^(?:www\.|(?:[\w-]+\.)+(?!(?:html?|php|aspx?)\/)[a-z]{2,}(?::\d+)?\/)/i;

/**
 * An address as people type it, who leave "https://" out. Browsers would look for a page of that name here.
 *
 * @param host what is taken for a host with whatever follows it
 */
export const wholeAddress = (typed: string, host = HOST): string =>
  host.test(typed.trim()) ? `https://${typed.trim()}` : typed;
