import { settings } from '../../shared/settings';
import { failCalls } from '../messaging/held-calls';
import { sdkNamespace } from '../namespace';
import { addScriptP } from '../utilities/page-elements';
import { log } from '../utilities/values';

const FILE = /(?:^|\/)(ostrel-widget(?:-bundle)?(?:\.min)?\.js)$/;

/** A script-deferring page optimiser puts such an element in the place of the real one. */
interface ProxyScript extends HTMLScriptElement {
  readonly isProxyNode?: boolean;
  readonly proxiedNode?: HTMLScriptElement;
}

const fileOf = (script: HTMLScriptElement): string | undefined =>
  script.src ? FILE.exec(new URL(script.src, document.baseURI).pathname)?.[1] : undefined;

/** Only known while the script runs for the first time. */
const running = document.currentScript instanceof HTMLScriptElement ? document.currentScript : undefined;

/** The element that brought this script; nothing when a merchant has put it into a file of his own. */
function getOurScriptElement(): HTMLScriptElement | undefined {
  if (running && fileOf(running)) return running;
  return Array.from(document.scripts).find((script) => fileOf(script) !== undefined);
}

/** What the merchant's page says on that element. */
export const scriptData = (): Readonly<DOMStringMap> => getOurScriptElement()?.dataset ?? {};

/** The host whose files belong to this script. */
export function getOurServer(): string | undefined {
  const script = getOurScriptElement();
  const production = settings.widgetHosts['ostrel-production'];
  if (script) return new URL(script.src, document.baseURI).origin;
  return production || (running?.src ? new URL(running.src).origin : undefined);
}

/** The host that a word in the page's address asks for; the last word wins. */
export function getHostByQueryString(text: string): string | undefined {
  const hosts = new Map(Object.entries(settings.widgetHosts).filter(([, host]) => host !== ''));
  const word = text
    .toLowerCase()
    .split(/[&?#]/)
    .findLast((piece) => hosts.has(piece));
  return word === undefined ? undefined : hosts.get(word);
}

/** Gives way to the same file of another host. Says whether it did. */
export function reloadIfNeeded(ours: string | undefined, asked: string | undefined): boolean {
  const script: ProxyScript | undefined = getOurScriptElement();
  if (!ours || !asked || ours === asked || !script) return false;
  log(`We're changing the host to: ${asked}`);
  const file = fileOf(script)!;
  (script.isProxyNode ? script.proxiedNode : script)?.remove();
  sdkNamespace().hostName = asked;
  // Nobody else would tell the calls that wait.
  addScriptP(file).catch(failCalls);
  return true;
}
