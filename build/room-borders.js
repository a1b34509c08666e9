import { dirname, join, relative, resolve, sep } from 'node:path';

/** What all pages and features stand on; it may be entered anywhere. */
const FOUNDATION = ['styles', 'shared', 'core', 'kit'];
/** Entered through their index.ts. */
export const FEATURES = [
  ...['screens', 'product', 'lines', 'locations', 'product-page', 'content', 'engagement', 'payments', 'account'],
  ...['checkout', 'search', 'frames', 'mobile'],
];
/** Lowest first: a room knows those before it. */
const ROOMS = [...FOUNDATION, ...FEATURES];
/** Classic scripts for pages that are not ours. They know nothing of the component build, and it knows nothing of them. */
const APART = { sdk: ['shared'], widgets: ['shared', 'sdk'] };
const SOURCES = join(import.meta.dirname, '../src');

/** Lint rule for every kind of import, `import()` included. */
export const roomBorders = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const place = (file) => relative(SOURCES, file).split(sep);
    const [own] = place(context.filename);
    const isTest = /\.spec\.ts$|[\\/]testing[\\/]/.test(context.filename);
    const check = ({ source }) => {
      if (!String(source?.value).startsWith('.')) return;
      const [room, ...inside] = place(resolve(dirname(context.filename), source.value));
      const report = (message) => context.report({ node: source, message });
      if (inside.includes('testing') && !isTest) report('Only tests may use what is in testing/.');
      if (room === own) return;
      const isHigher = ROOMS.indexOf(room) > ROOMS.indexOf(own) || Object.hasOwn(APART, room);
      if (APART[own] ? !APART[own].includes(room) : isHigher) report(`${own}/ must not know ${room}/.`);
      else if (!FOUNDATION.includes(room) && !/^(index)?$/.test(inside.join())) {
        report(`${room}/ is entered through its index.ts.`);
      }
    };
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportAllDeclaration: check,
      ExportNamedDeclaration: check,
    };
  },
};
