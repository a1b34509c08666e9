import { hasLocalFiles } from '../../shared/local-files';
import { untilLeft } from '../../shared/request';

const requested = new Set<string>();
/** The file that a call loads: not every browser names it when it fails. */
const FILE = /import\(\W(.+?)\W\)/;

export const lateFiles: {
  /** Hears which file did not come, and may fail with a better reason. */
  onFailure?: (address: string) => Promise<void>;
  /** Why files are gone, as soon as one was found to be. */
  goneBecause?: string;
} = {};

/**
 * Asks for all files of an element at once, where the browser would find one after the other. The bundler puts calls of
 * this around each `import()`, in place of its own larger one, which also cares for style sheets.
 */
export function __vitePreload<T>(load: () => Promise<T>, files: readonly string[] = [], from?: string): Promise<T> {
  if (hasLocalFiles) return load();
  for (const file of files) {
    const { href } = new URL(file, from);
    if (requested.has(href)) continue;
    requested.add(href);
    document.head.append(
      Object.assign(document.createElement('link'), { rel: 'modulepreload', crossOrigin: '', href }),
    );
  }
  return load().catch(async (failure: unknown) => {
    await untilLeft();
    const file = FILE.exec(String(load))?.[1];
    if (file) await lateFiles.onFailure?.(new URL(file, from).href);
    throw failure;
  });
}

export const __vitePreloadThunk = async <T>(
  load: () => Promise<(() => T) | undefined>,
  files?: readonly string[],
  from?: string,
): Promise<T | undefined> => (await __vitePreload(load, files, from))?.();
