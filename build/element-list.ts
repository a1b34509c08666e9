/*
 * Builds a reference page of the custom elements by asking TypeScript's type checker about their
 * components, so that names and types come straight from the code. The table of elements gives the
 * files, `describe` turns each into its inputs, events and needs, and `page` lays the results out
 * as HTML. On the way the helpers push whatever lacks an explanation into the shared
 * `unexplained`. It is read once the last element is described, and a single entry there throws
 * before anything is written.
 */
import { writeFileSync } from 'node:fs';
import ts from 'typescript';
import { type Html, html, rawHtml } from '../server/pages/html';
import { elementSources } from './element-files';

/**
 * The list of elements for merchants, made from the code: `elements.html` in the given folder. Without a folder it only
 * looks whether everything is explained; what is not ends it with a failure.
 */
const folder = process.argv[2];

/**
 * One row of a table: an input under the name by which a page sets it, or an event.
 */
interface Member {
  readonly name: string;
  readonly kind: string;
  readonly comment: string;
}

const places = elementSources();
/**
 * The project's own compiler options, so that imports and strictness count here as they do for the
 * rest of the code. Without strict null checks, for one, the types would lose their undefined
 * parts.
 */
const { options } = ts.parseJsonConfigFileContent(
  ts.readConfigFile('tsconfig.json', ts.sys.readFile).config,
  ts.sys,
  '.',
);
const program = ts.createProgram(
  places.map(({ file }) => file),
  options,
);
const types = program.getTypeChecker();
/**
 * Filled by `kindOf`, `commentOf` and `describe`, so that one run names all gaps together instead
 * of stopping at the first.
 */
const unexplained: string[] = [];

/** What a merchant calls a type. */
function kindOf(type: ts.Type, name: string): string {
  if (type.flags & ts.TypeFlags.Unknown) unexplained.push(`${name}, whose type is unknown`);
  const parts = type.isUnion() ? type.types : [type];
  const kinds = parts.flatMap((part) => {
    // That an input may be left out is no kind of value. An event that carries nothing ends up
    // with an empty text.
    if (part.flags & (ts.TypeFlags.Undefined | ts.TypeFlags.Null | ts.TypeFlags.Void)) return [];
    // Has to come before the test for text, to which a literal can be assigned as well: `'small' |
    // 'large'` shall read "small" or "large" in quotes.
    if (part.isStringLiteral()) return `"${part.value}"`;
    if (types.isTypeAssignableTo(part, types.getStringType())) return 'text';
    if (types.isTypeAssignableTo(part, types.getNumberType())) return 'number';
    // TypeScript holds `boolean` as the union of true and false, so this answers twice and the set
    // below makes it one.
    if (types.isTypeAssignableTo(part, types.getBooleanType())) return 'true or false';
    if (part.getCallSignatures().length) return 'function';
    if (part.symbol?.name.endsWith('Element')) return 'element of the page';
    return types.isArrayLikeType(part) ? 'list' : 'record';
  });
  // Text goes last, since the replacement below looks for it at the end: `string | Product` gives
  // "text" and "record", is sorted to "record or text" and becomes "record or its JSON text".
  const names = [...new Set(kinds)].sort((a, b) => Number(a === 'text') - Number(b === 'text')).join(' or ');
  return names.replace(/(record|list) or text$/, '$1 or its JSON text');
}

function commentOf(symbol: ts.Symbol, name: string): string {
  const comment = ts.displayPartsToString(symbol.getDocumentationComment(types));
  if (!comment) unexplained.push(name);
  // What follows the first paragraph is for those who work on the code.
  return comment.split('\n\n')[0]!.replace(/\s+/g, ' ');
}

/**
 * `merchantId` becomes `merchant-id`.
 */
const attribute = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** Without these the element says in the console what it lacks: each may name several, of which one is enough. */
function needsOf(component: ts.Symbol): readonly string[] {
  // The type of the class symbol is that of its constructor, so `needs` is looked up among the
  // static members.
  const needs = types.getTypeOfSymbol(component).getProperty('needs');
  // The names are read from the type, not from a running component: `needs` must be a tuple of
  // literals, as `as const` makes it, for a plain `string[]` has no names in its type.
  const names = needs ? types.getTypeArguments(types.getTypeOfSymbol(needs) as ts.TypeReference) : [];
  return names.map((name) => (name as ts.StringLiteralType).value);
}

function describe(tag: string, file: string) {
  // Takes the first exported class whose name ends in "Component"; helpers that the file exports
  // beside it don't matter.
  const [component] = types
    .getExportsOfModule(types.getSymbolAtLocation(program.getSourceFile(file)!)!)
    .filter(({ name, flags }) => name.endsWith('Component') && flags & ts.SymbolFlags.Class);
  const inputs: Member[] = [];
  const events: Member[] = [];
  for (const member of types.getDeclaredTypeOfSymbol(component!).getProperties()) {
    const type = types.getTypeOfSymbol(member);
    // An input signal carries its types under unique symbols, whose names in the checker have more
    // around this part, hence the search within the name.
    const branded = (brand: string) =>
      type.getProperties().find(({ name }) => name.includes(`INPUT_SIGNAL_BRAND_${brand}`));
    // WRITE is the type that a page may give, READ the one that the component gets after any
    // transform. A member that has both is an input.
    const [given, read] = [branded('WRITE'), branded('READ')].map((symbol) => symbol && types.getTypeOfSymbol(symbol));
    // A function, because `commentOf` records a missing comment at once: members that are neither
    // input nor event need none.
    const comment = () => commentOf(member, `${tag}: ${member.name}`);
    if (given && read) {
      // Inputs that take anything turn it into what they are read as.
      const kind = kindOf(given.flags & ts.TypeFlags.Unknown ? read : given, `${tag}: ${member.name}`);
      // Functions and elements can't be written as an attribute, so they keep the name of the
      // property that a script sets.
      const name = /function|element/.test(kind) ? member.name : attribute(member.name);
      inputs.push({ name, kind, comment: comment() });
    } else if (type.symbol?.name === 'OutputEmitterRef') {
      // The type argument is what the event carries, which listeners find in `detail`.
      const [told] = types.getTypeArguments(type as ts.TypeReference);
      events.push({ name: member.name, kind: kindOf(told!, `${tag}: ${member.name}`), comment: comment() });
    }
  }
  const needs = needsOf(component!);
  // An entry such as "merchant-id or store-id" is taken apart, and both must be inputs under the
  // names shown in the table, with hyphens. This catches a need that outlived a renamed input.
  for (const name of needs.flatMap((names) => names.split(' or '))) {
    if (!inputs.some((input) => input.name === name)) unexplained.push(`${tag}: ${name}, which it needs`);
  }
  return { tag, comment: commentOf(component!, tag), needs, inputs, events };
}

/**
 * Gives false where there are no members, instead of a table that has nothing but headings.
 */
const table = (title: string, members: readonly Member[]): Html | false =>
  members.length > 0 &&
  html`<table>
    <tr>
      <th>${title}</th>
      <th>Value</th>
      <th>What it does</th>
    </tr>
    ${members.map(
      ({ name, kind, comment }) =>
        html`<tr>
          <td><code>${name}</code></td>
          <td>${kind}</td>
          <td>${comment}</td>
        </tr>`,
    )}
  </table>`;

/**
 * On narrow screens the cells stack. The first heading stays, as `th:first-child` outranks the
 * `th` that hides the others, and the empty value of an event without one takes no room.
 */
const STYLE = `
  body { max-width: 60rem; margin: 2rem auto; padding: 0 1rem; font: 1rem/1.5 system-ui, sans-serif; color: #222; }
  h2 { margin: 3rem 0 0.25rem; font-size: 1.25rem; overflow-wrap: anywhere; }
  table { width: 100%; margin-top: 1rem; border-collapse: collapse; }
  th, td { padding: 0.4rem 0.75rem 0.4rem 0; border-bottom: 1px solid #ddd; text-align: left; vertical-align: top; }
  pre { padding: 0.75rem; overflow: auto; background: #f4f4f4; font-size: 0.9rem; }
  th { font-size: 0.85rem; color: #555; }
  td:first-child, th:first-child { width: 13rem; overflow-wrap: anywhere; }
  td:nth-child(2), th:nth-child(2) { width: 9rem; }
  @media (max-width: 40rem) {
    td, th:first-child { display: block; width: auto; border: 0; padding: 0; }
    th, td:empty { display: none; }
    td:first-child { padding-top: 0.75rem; }
  }`;

const PRODUCT = `card.product = await ostrelElements.vornNet.productDetails('6111');`;
/**
 * Shown in a `pre`, which keeps each blank and line break, so the sample starts at the margin here
 * rather than indented within the template.
 */
const REACT = `createElement('qz-elements.product-item', {
  ref: (card) => {
    if (card) card.product = product;
  },
});`;

const page = (elements: readonly ReturnType<typeof describe>[]) =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>Elements</title>
        <style>
          ${rawHtml(STYLE)}
        </style>
      </head>
      <body>
        <h1>Elements</h1>
        <p>
          What a page can place, as in
          <code>${'<qz-elements.search-box merchant-id="4101"></qz-elements.search-box>'}</code>.
        </p>
        <p>
          A script sets <code>merchant-id</code> as <code>element.merchantId</code>. Functions can only be set so, and
          records and lists, too, unless their JSON text will do. Events are heard with <code>addEventListener</code>,
          and their <code>detail</code> is the value.
        </p>
        <p>An element that lacks what it needs, or can’t read what it was given, says so in the browser’s console.</p>
        <p>
          <b>A product’s record</b> comes from the shop, once the page has heard <code>QZ_ostrelWidgetReady</code>. The
          product’s number ends the address of its page there:
        </p>
        <pre>${PRODUCT}</pre>
        <p>
          <b>React</b> turns records into texts and functions into listeners. Set both on the element itself, which
          takes them also before the shop has come:
        </p>
        <pre>${REACT}</pre>
        ${elements.map(
          ({ tag, comment, needs, inputs, events }) =>
            html`<h2 id="${tag}">&lt;qz-elements.${tag}&gt;</h2>
              ${comment} ${needs.length > 0 && html`<b>Needs ${needs.join(' and ')}.</b>`} ${table('Attribute', inputs)}
              ${table('Event', events)}`,
        )}
      </body>
    </html> `;

const elements = places.map(({ tag, file }) => describe(tag, file));
if (unexplained.length) {
  throw new Error(`Without a comment that tells merchants what it does:\n  ${unexplained.join('\n  ')}`);
}
if (folder) writeFileSync(`${folder}/elements.html`, page(elements).text);
