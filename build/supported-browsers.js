import { createRequire } from 'node:module';

// `browserslist` in package.json names the oldest browsers that the client runs in. All else follows from it.
const load = createRequire(import.meta.url);
const OLDEST = load('../package.json').browserslist.map((entry) => entry.toLowerCase().split(' >= '));

/** As build tools name them: "safari16.4". */
export const BUILD_TARGET = OLDEST.map(([browser, version]) => browser + version);

const { api } = load('@mdn/browser-compat-data');
const keyOf = (browser) => (browser === 'ios' ? 'safari_ios' : browser);

const isThere = ({ flags, prefix, version_added: since, version_removed: until }, version) =>
  !flags && !prefix && parseFloat(String(since).replace('≤', '')) <= version && !(parseFloat(until) <= version);

const isMissing = ({ __compat: { support } = {} }) =>
  OLDEST.some(([browser, version]) => ![support?.[keyOf(browser)] ?? []].flat().some((one) => isThere(one, version)));

const missingIn = (object, kind) =>
  Object.keys(api[object]).filter((name) => kind.test(name) && isMissing(api[object][name]));

const message = 'A browser that we support lacks it: `browserslist` in package.json names them.';

/**
 * Members that some of them lack, for lint: static ones of the browser's objects, and those of elements. The plugin that
 * reads the same list knows only the objects, and what belongs to the language.
 */
export const MISSING_MEMBERS = [
  ...Object.keys(api).flatMap((object) =>
    missingIn(object, /_static$/).map((name) => ({ object, property: name.replace('_static', ''), message })),
  ),
  ...['Element', 'HTMLElement'].flatMap((object) =>
    missingIn(object, /^[a-zA-Z]+$/).map((property) => ({ property, message })),
  ),
];
