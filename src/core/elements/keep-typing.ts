/**
 * On a slow line somebody may be typing already into what the page shows until an element's code has arrived. The
 * element's own field takes over the text and the focus.
 *
 * @param element still with what the page put inside
 * @returns to be called once the element shows its own content
 */
export function keepTyping(element: HTMLElement): () => void {
  const field = element.querySelector<HTMLInputElement>('input:focus');
  return () => {
    const successor = field && element.querySelector<HTMLInputElement>(`input[type="${field.type}"]`);
    if (!successor) return;
    successor.value = field.value;
    successor.focus();
    successor.dispatchEvent(new CustomEvent('input', { bubbles: true }));
  };
}
