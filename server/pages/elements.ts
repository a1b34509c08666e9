import { html, rawHtml, type Html } from './html';

/**
 * One live element of the client. What stands inside it shows until the element's code has arrived, and stays when it
 * never does, so a page without scripts is still of use.
 */
export const liveElement = (
  name: string,
  inputs: Readonly<Record<string, unknown>> = {},
  fallback: Html = html``,
): Html => {
  const attributes = Object.entries(inputs)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([input, value]) => {
      const attribute = input.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
      return html` ${rawHtml(attribute)}="${typeof value === 'object' ? JSON.stringify(value) : value}"`;
    });
  return html`<qz-elements.${rawHtml(name)}${attributes}>${fallback}</qz-elements.${rawHtml(name)}>`;
};
