import { attributeName } from '../../core/elements/custom-element';
import { ELEMENT_PREFIX } from '../../core/elements/element-registry';
import { isForeignFrame } from '../../kit/html/own-sites';
import { safeAddress } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { fromStoreSite } from '../../shared/store-pages';

const HARMLESS = ['textContent', 'value', 'title', 'alt', 'placeholder', 'disabled', 'checked'];
const ADDRESSES = ['src', 'href'];

/** The inputs that an element of ours has, once it is known. */
async function hasInput(element: Element, name: string): Promise<boolean> {
  const kind = (await customElements.whenDefined(element.localName)) as { observedAttributes?: readonly string[] };
  return Boolean(kind.observedAttributes?.includes(attributeName(name)));
}

/**
 * Gives an element in the store's markup a value. Most properties could run script or break out of the markup, so only
 * those pass that can't.
 */
export async function setProperty(element: Element, name: string, value: unknown): Promise<void> {
  const set = (safe: unknown) => void Reflect.set(element, name, safe);
  if (element.localName.startsWith(ELEMENT_PREFIX) && (await hasInput(element, name))) return set(value);
  if (HARMLESS.includes(name)) return set(value);
  if (ADDRESSES.includes(name) && safeAddress(value) && (element.localName !== 'iframe' || isForeignFrame(value))) {
    return set(fromStoreSite(String(value)));
  }
  if (name === 'innerHTML') {
    const { cleanHtml } = await import('../../kit/html/clean-html');
    return set(cleanHtml(String(value), 'content'));
  }
  Logger.warn(`The content of the store may not set ${name}`);
}
