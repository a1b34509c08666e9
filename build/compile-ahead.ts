import type { Plugin, Rolldown } from 'vite';

/** Browsers that know this line compile all functions of a script while it is still on its way. */
export const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad\n';

/** Most of the entry runs at once. */
export const compileEntryAhead = (): Plugin => ({
  name: 'compile-entry-ahead',
  apply: 'build',
  generateBundle: {
    // The bundler puts a line of its own before the code.
    order: 'post',
    handler(_, bundle) {
      const entry = Object.values(bundle).find((file) => file.type === 'chunk' && file.isEntry) as Rolldown.OutputChunk;
      entry.code = COMPILE_AHEAD + entry.code;
      const map = bundle[`${entry.fileName}.map`] as Rolldown.OutputAsset;
      map.source = String(map.source).replace('"mappings":"', '$&;');
    },
  },
});
