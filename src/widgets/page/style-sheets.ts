import { error_log, sdkNamespace } from '../../sdk';
import { buildVersion } from '../../shared/build-version';
import { loadPatiently } from '../../shared/load-patiently';
import { addStyle } from '../../shared/page-elements';

const sheets = new Map<string, Promise<void>>();

/** The loader learns its host once the page is parsed. */
export const hostIsKnown = (): Promise<unknown> | undefined =>
  sdkNamespace().hostName
    ? undefined
    : new Promise((resolve) => document.addEventListener('DOMContentLoaded', resolve, { once: true }));

async function load(path: string): Promise<void> {
  await hostIsKnown();
  await new Promise<void>((resolve, reject) => {
    const link = addStyle(`${path}.css?v=${buildVersion}`, () => resolve());
    link.onerror = () => {
      link.remove();
      reject(new Error(`${link.href} could not be loaded`));
    };
  });
}

/** What would look like part of the merchant's page without the widget host's style sheet waits for that. */
export function withStyleSheet(path: string, goOn: () => void): void {
  if (!sheets.has(path)) {
    const sheet = loadPatiently(() => load(path));
    sheets.set(path, sheet);
    sheet.catch((failure: Error) => {
      sheets.delete(path);
      error_log(failure.message);
    });
  }
  sheets.get(path)!.then(goOn, () => undefined);
}
