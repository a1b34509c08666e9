import 'systemjs/dist/s.js';
import 'systemjs/dist/extras/named-register.js';

interface Loader {
  /** Chunks that came in another one's file and wait until they are needed. */
  readonly registerRegistry: Record<string, readonly unknown[]>;
  register(...chunk: unknown[]): unknown;
}

/*
 * Loads the component build's chunks as classic scripts, for pages from local files, where browsers refuse modules. The
 * build writes each chunk a second time for this loader, and several into the page's first file. By itself it would
 * take such a file for its last chunk and start it twice.
 */
const loader = (window as unknown as { readonly System: Loader }).System;
const { register } = loader;
loader.register = function (...chunk) {
  const [name, ...body] = chunk;
  if (typeof name !== 'string') return register.apply(this, chunk);
  const { src } = document.currentScript as HTMLScriptElement;
  return (this.registerRegistry[new URL(name, src).href] = body);
};

window.ostrelHasLocalFiles = true;
