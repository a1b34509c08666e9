const followed = new WeakSet<Element>();

/**
 * Leads from a link to the heading of the same text that it names. By itself, the page could take the end of its address
 * for one of its own pages, and a frame would be left.
 */
export function followWithin(text: Element): void {
  if (followed.has(text)) return;
  followed.add(text);
  text.addEventListener('click', (event) => {
    const link = (event.target as Element).closest('a');
    const name = CSS.escape(link?.getAttribute('href')?.match(/^#(.+)/)?.[1] ?? '');
    const heading = name && text.querySelector<HTMLElement>(`[id="${name}"], [name="${name}"]`);
    if (!heading) return;
    event.preventDefault();
    event.stopPropagation();
    heading.tabIndex = -1;
    heading.focus({ preventScroll: true });
    heading.scrollIntoView();
  });
}
