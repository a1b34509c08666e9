import 'systemjs/dist/s.js';
import 'systemjs/dist/extras/named-register.js';

interface Loader {
  /** Chunks that came in another one's file and wait until they are needed. */
  readonly registerRegistry: Record<string, readonly unknown[]>;
  register(...chunk: unknown[]): unknown;
  import(...request: unknown[]): Promise<unknown>;
}

/** Once started, a chunk has nothing left to run, and nothing to wait for either. */
interface Load {
  readonly e?: unknown;
  readonly L?: Promise<unknown>;
}

/*
 * Loads the component build's chunks as classic scripts, for pages from local files, where browsers refuse modules. The
 * build writes each chunk a second time for this loader, and several into the page's first file. By itself it would
 * take such a file for its last chunk and start it twice.
 */
const loader = (window as unknown as { readonly System: Loader }).System;
const { register, import: load } = loader;
/** Also those that were taken out of the registry. */
const arrived: Record<string, readonly unknown[]> = {};
loader.register = function (...chunk) {
  const [name, ...body] = chunk;
  if (typeof name !== 'string') return register.apply(this, chunk);
  const { src } = document.currentScript as HTMLScriptElement;
  const { href } = new URL(name, src);
  return (this.registerRegistry[href] = arrived[href] = body);
};

/** By itself it would answer every further request for a chunk that did not arrive with the first failure. */
loader.import = function (...request) {
  return load.apply(this, request).catch((failure: unknown) => {
    const [registry] = Object.getOwnPropertySymbols(this);
    const loads = (this as unknown as Record<symbol, Record<string, Load>>)[registry!]!;
    for (const [href, { e, L }] of Object.entries(loads)) {
      if (e !== null || !L) continue;
      delete loads[href];
      if (arrived[href]) this.registerRegistry[href] = arrived[href];
    }
    throw failure;
  });
};

window.ostrelHasLocalFiles = true;
