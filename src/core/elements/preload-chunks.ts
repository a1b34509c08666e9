import { hasLocalFiles } from '../../shared/local-files';
import { NO_ANSWER, untilLeft } from '../../shared/request';

const files = new Map<string, Promise<unknown>>();
/** The file that a call loads: not every browser names it when it fails. */
const FILE = /import\(\W(.+?)\W\)/;

export const lateFiles: {
  /** Hears which file did not come, and may fail with a better reason. */
  onFailure?: (address: string) => Promise<void>;
  /** Why files are gone, as soon as one was found to be. */
  goneBecause?: string;
} = {};

/** A merchant's page may allow our scripts, and nothing else of ours. */
async function askForScript(href: string): Promise<void> {
  document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', crossOrigin: '', href }));
}

/**
 * Brings a file into the browser's cache, from where it is then imported. WebKit and Firefox never ask again for a module
 * that got lost once, nor for a link to it: on that page, its import would fail for ever.
 */
async function fetchScript(address: string): Promise<void> {
  try {
    await (await fetch(address)).blob();
  } catch {
    files.delete(address);
    throw NO_ANSWER;
  }
}

function bring(address: string): Promise<unknown> {
  const known = files.get(address);
  if (known) return known;
  const file = new URL(address).origin === window.location.origin ? fetchScript(address) : askForScript(address);
  files.set(address, file);
  return file;
}

/**
 * Asks for all files of an element at once, where the browser would find one after the other. The bundler puts calls of
 * this around each `import()`, in place of its own larger one, which also cares for style sheets.
 */
export async function __vitePreload<T>(
  load: () => Promise<T>,
  others: readonly string[] = [],
  from?: string,
): Promise<T> {
  if (hasLocalFiles) return load();
  const file = FILE.exec(String(load))?.[1];
  try {
    await Promise.all([...others, ...(file ? [file] : [])].map((one) => bring(new URL(one, from).href)));
    return await load();
  } catch (failure) {
    await untilLeft();
    if (file) await lateFiles.onFailure?.(new URL(file, from).href);
    throw failure;
  }
}

export const __vitePreloadThunk = async <T>(
  load: () => Promise<(() => T) | undefined>,
  files?: readonly string[],
  from?: string,
): Promise<T | undefined> => (await __vitePreload(load, files, from))?.();
