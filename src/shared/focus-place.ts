/** What stands in for a control that is gone. */
const STAND_IN = 'qz-focus-place';

/** Elements and widgets of the shop bear its names; what else stands on a merchant's page is his. */
export function isOurs(element: Element | null): boolean {
  if (!element) return false;
  return /^qz-/.test(element.localName) || element.matches('[class*=ostrel-]') || isOurs(element.parentElement);
}

export const isShown = (element: Element): boolean => element.isConnected && element.getClientRects().length > 0;
export const isOff = (element: Element): boolean => element.matches(':disabled') || element.closest('[inert]') !== null;

/** Nothing has the focus, or only a place where a control was: what comes next may take it. */
export function isFocusFree(): boolean {
  const { activeElement } = document;
  return !activeElement || activeElement === document.body || activeElement.hasAttribute(STAND_IN);
}

/**
 * Whether somebody goes on to another control of the page. Whoever looks at another window meanwhile has not left: a field
 * still has the focus then.
 */
export const isLeaving = (place: Element, { relatedTarget }: FocusEvent): boolean =>
  !place.contains(document.activeElement) && !place.contains(relatedTarget as Node | null);

/**
 * Remembers where a control stands: once it is taken out of the page, it no longer knows.
 *
 * @returns leads whoever works by key back there: to the control, or else to the place that is left around it
 */
export function rememberPlace(control: Element | null): () => void {
  const around: Element[] = [];
  for (let place = control?.parentElement; place && place !== document.body; place = place.parentElement)
    around.push(place);
  return () => {
    if (control instanceof HTMLElement && isShown(control) && !isOff(control)) {
      return control.focus({ preventScroll: true });
    }
    const place = around.find((one) => isShown(one) && !isOff(one) && isOurs(one));
    if (place instanceof HTMLElement) standIn(place);
  };
}

function standIn(place: HTMLElement): void {
  const isLent = !place.hasAttribute('tabindex');
  if (isLent) place.tabIndex = -1;
  place.setAttribute(STAND_IN, '');
  const leave = () => {
    place.removeAttribute(STAND_IN);
    if (isLent) place.removeAttribute('tabindex');
  };
  place.addEventListener('blur', leave, { once: true });
  place.focus({ preventScroll: true });
}
