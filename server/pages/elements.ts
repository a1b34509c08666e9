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

/** Grey bars in place of a page that is on its way. */
export const loadingPlace = (text: string): Html => html`
  <div class="store-loading" role="status">
    <span class="store-loading-text">${text}</span>
    <span></span><span></span><span></span>
  </div>
`;

/** The one element that fills a page, under the page's heading. */
export const elementPage = (
  heading: string,
  name: string,
  inputs: Readonly<Record<string, unknown>> = {},
  loadingText = 'Loading…',
): Html => html`
  <h1 class="store-heading">${heading}</h1>
  ${liveElement(name, inputs, loadingPlace(loadingText))}
`;
