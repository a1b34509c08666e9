import { rememberPlace } from '../../shared/focus-place';

/** Fills in again the forms of an element that the page had put aside. The code comes after what every page begins with. */
export const formsPutAside: { of?: (element: HTMLElement) => () => void } = {};

/**
 * On a slow line somebody may be typing or reading by key already in what the page shows until an element's code has
 * arrived. The element's own field takes over the text and the focus, and another control the focus of its like.
 *
 * @param element still with what the page put inside
 * @returns to be called once the element shows its own content
 */
export function keepTyping(element: HTMLElement): () => void {
  const focused = element.querySelector<HTMLElement>(':focus');
  const goBack = rememberPlace(focused);
  const fillIn = formsPutAside.of?.(element);
  return () => {
    fillIn?.();
    if (!focused) return;
    if (focused instanceof HTMLInputElement) {
      const field = element.querySelector<HTMLInputElement>(`input[type="${focused.type}"]`);
      if (field) {
        field.value = focused.value;
        field.focus();
        field.dispatchEvent(new CustomEvent('input', { bubbles: true }));
        return;
      }
    }
    if (document.activeElement === focused) return;
    const words = focused.textContent.trim();
    const successor = [...element.querySelectorAll<HTMLElement>(focused.localName)].find(
      ({ textContent }) => textContent.trim() === words,
    );
    if (successor) successor.focus({ preventScroll: true });
    else goBack();
  };
}
