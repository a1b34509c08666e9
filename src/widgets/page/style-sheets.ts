import { sdkNamespace } from '../../sdk';
import { buildVersion } from '../../shared/build-version';
import { addStyle } from '../../shared/page-elements';

const sheets = new Map<string, Promise<unknown>>();

/** The loader learns its host once the page is parsed. */
export const hostIsKnown = (): Promise<unknown> | undefined =>
  sdkNamespace().hostName
    ? undefined
    : new Promise((resolve) => document.addEventListener('DOMContentLoaded', resolve, { once: true }));

async function load(path: string): Promise<unknown> {
  await hostIsKnown();
  return new Promise((resolve) => addStyle(`${path}.css?v=${buildVersion}`, resolve));
}

/** What would look like part of the merchant's page without the widget host's style sheet waits for that. */
export function withStyleSheet(path: string, goOn: () => void): void {
  if (!sheets.has(path)) sheets.set(path, load(path));
  void sheets.get(path)!.then(goOn);
}
