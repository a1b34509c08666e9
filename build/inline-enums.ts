import { readFileSync, readdirSync } from 'node:fs';
import type { Plugin } from 'vite';

const FRAMEWORK = 'node_modules/@angular/core/fesm2022';
const DEFINITION = /(\w+)\[\1\["(\w+)"\] = (-?\d+)\] = "\2"/g;
/** A member that is read: `TracingAction.CHANGE_DETECTION`, not within another name and not assigned. */
const USE = /(?<![\w$.])(\w+)\.(\w+)\b(?!\s*=[^=])/g;

/**
 * Writes the framework's numbered constants as numbers where they are used. The compiler does so with our own; those of
 * a package stay behind as objects with all their names, a kilobyte on every page.
 */
export function inlineFrameworkEnums(): Plugin {
  const numbers = new Map<string, string>();
  return {
    name: 'inline-framework-enums',
    enforce: 'post',
    apply: 'build',
    buildStart() {
      for (const file of readdirSync(FRAMEWORK).filter((name) => name.endsWith('.mjs'))) {
        for (const [, name, member, value] of readFileSync(`${FRAMEWORK}/${file}`, 'utf8').matchAll(DEFINITION)) {
          numbers.set(`${name}.${member}`, value!);
        }
      }
    },
    transform: {
      filter: { id: /@angular[\\/].*fesm2022/ },
      // Nothing moves to another line, which is as exact as the framework's source map needs to be.
      handler: (code) => ({ code: code.replace(USE, (use) => numbers.get(use) ?? use), map: null }),
    },
  };
}
