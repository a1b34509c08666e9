/** Markup that is safe to send. Only `html` and `rawHtml` make it. */
export class Html {
  constructor(readonly text: string) {}
  toString(): string {
    return this.text;
  }
}

const ENTITIES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

const escaped = (value: unknown): string => {
  if (value instanceof Html) return value.text;
  if (Array.isArray(value)) return value.map(escaped).join('');
  if (value === undefined || value === null || value === false) return '';
  return String(value).replace(/[&<>"']/g, (letter) => ENTITIES[letter] ?? letter);
};

/** Template tag: everything that is put in is escaped, except other pieces of markup. Lists are joined. */
export const html = (pieces: TemplateStringsArray, ...values: unknown[]): Html =>
  new Html(pieces.reduce((text, piece, index) => text + escaped(values[index - 1]) + piece));

/** Title of a page. */
export const heading = (text: string): Html => html`<h1 class="store-heading">${text}</h1>`;

/** One presses it, and the phone calls. */
export const phoneLink = (number: string): Html => html`<a href="tel:${number.replace(/\D/g, '')}">${number}</a>`;

/** Markup that this server's own files hold. Never for anything that came with a request. */
export const rawHtml = (text: string): Html => new Html(text);

/** A value as it may stand inside a script element. */
export const scriptValue = (value: unknown): Html =>
  new Html(
    (JSON.stringify(value) ?? 'null').replace(
      /[<\u2028\u2029]/g,
      (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, '0')}`,
    ),
  );
