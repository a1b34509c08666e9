import { hasLine } from './line';
import { NO_ANSWER } from './request';
import { settings } from './settings';
import { onStoreSite } from './store-pages';

const loads = new Map<string, Promise<void>>();

/**
 * Loads a script from outside once, however many ask for it. A failure reaches everyone who waits, and the next call
 * tries again: a phone that lost its connection finds it again.
 */
export function loadScript(address: string, { id = '' }: { readonly id?: string } = {}): Promise<void> {
  const known = loads.get(address);
  if (known) return known;
  const script = document.createElement('script');
  if (id) script.id = id;
  script.async = true;
  const integrity = settings.scriptIntegrity[address];
  // Browsers check only what its host lets them read.
  if (integrity) Object.assign(script, { integrity, crossOrigin: 'anonymous' });
  // A merchant's page has only the scripts that it knows of.
  script.src = onStoreSite(address);
  const load = new Promise<void>((resolve, reject) => {
    script.addEventListener('load', () => resolve());
    script.addEventListener('error', () => {
      loads.delete(address);
      script.remove();
      const failure = new Error(`${address} could not be loaded`);
      // A blocked one will not come with the line.
      void hasLine().then((isBlocked) => reject(isBlocked ? failure : Object.assign(failure, NO_ANSWER)));
    });
    document.head.append(script);
  });
  loads.set(address, load);
  return load;
}
