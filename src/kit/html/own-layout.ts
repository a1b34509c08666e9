const isOurs = ({ localName }: Element): boolean => localName.startsWith('qz-elements.');
const BLOCK =
  /^(address|article|aside|blockquote|center|div|dl|figure|footer|form|h\d|header|main|nav|ol|p|section|ul)$/;
const OWN_DISPLAY: Readonly<Record<string, string>> = { li: 'list-item', td: 'table-cell', th: 'table-cell' };

/** What stands loose in the text is laid over all of it: an award is often nothing but its medal and a number. */
function aroundAll(text: Element): HTMLElement {
  const place = document.createElement('span');
  place.append(...text.childNodes);
  text.append(place);
  return place;
}

/** The piece over which an element is laid, as browsers find it. */
function placeOf(element: HTMLElement, text: Element): HTMLElement {
  const parent = element.parentElement!;
  for (let around = parent; around !== text; around = around.parentElement!) {
    if (around.style.position === 'relative') return around;
  }
  return parent === text ? aroundAll(text) : parent;
}

function setFirmly({ style }: HTMLElement, values: Readonly<Record<string, string>>): void {
  for (const [property, value] of Object.entries(values)) style.setProperty(property, value, 'important');
}

/** A box with edges, at which what lies over it ends. Pieces of a sentence have none by themselves. */
function makePlace(element: HTMLElement): void {
  const { localName, style } = element;
  const tagDisplay = OWN_DISPLAY[localName] ?? (BLOCK.test(localName) ? 'block' : 'inline-block');
  const display = /block|flex|grid|none/.test(style.display) ? style.display : tagDisplay;
  setFirmly(element, { display, position: 'relative', inset: 'auto', isolation: 'isolate', overflow: 'clip' });
}

/**
 * Words may lie over a picture of theirs, and a film over the box that has its shape, but over nothing else. All other
 * places that a text asks for would take it out of its own. What holds elements of ours has no edges, since those open
 * lists and menus.
 */
export function keepLayout(text: Element): void {
  const styled = [...text.querySelectorAll<HTMLElement>('[style]')];
  const ours = [...text.querySelectorAll('*')].filter(isOurs);
  const laid = styled
    .filter(({ style }) => style.position === 'absolute')
    .map((element) => ({ element, zIndex: element.style.zIndex, place: placeOf(element, text) }))
    .filter(({ place }) => !ours.some((one) => place.contains(one)));
  for (const { style } of styled) for (const property of ['position', 'z-index']) style.removeProperty(property);
  for (const { place } of laid) makePlace(place);
  for (const { element, zIndex } of laid) setFirmly(element, { position: 'absolute', 'z-index': zIndex || 'auto' });
}
