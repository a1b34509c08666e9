const GAP = 4;
const EDGE = 8;
const LEAST_WIDTH = 260;
/** Below this height a list has no room for more than its rows. */
const TIGHT = 220;

/** What of the window can be seen: the phone's keyboard lies over the rest. */
function seenPart(): { readonly top: number; readonly bottom: number } {
  const { offsetTop = 0, height = window.innerHeight } = window.visualViewport ?? {};
  return { top: offsetTop, bottom: offsetTop + height };
}

function lay(field: HTMLElement, layer: HTMLElement, card: HTMLElement): void {
  const { left, right, top, bottom, width: fieldWidth } = field.getBoundingClientRect();
  const seen = seenPart();
  const above = top - seen.top - GAP - EDGE;
  const below = seen.bottom - bottom - GAP - EDGE;
  const width = Math.min(Math.max(fieldWidth, LEAST_WIDTH), window.innerWidth - 2 * EDGE);

  // Its whole height, however little of it is shown.
  const height = card.scrollHeight + card.offsetHeight - card.clientHeight;
  const isBelow = height <= below || below >= above;
  const room = isBelow ? below : above;
  card.classList.toggle('qz-tight', room < TIGHT);
  Object.assign(card.style, {
    width: `${width}px`,
    maxHeight: `${room}px`,
    left: `${Math.max(EDGE, Math.min(left, window.innerWidth - width - EDGE))}px`,
    top: isBelow ? `${bottom + GAP}px` : 'auto',
    bottom: isBelow ? 'auto' : `${layer.clientHeight - top + GAP}px`,
  });

  // The field itself can still be clicked.
  const hole = `${left}px ${top}px, ${right}px ${top}px, ${right}px ${bottom}px, ${left}px ${bottom}px, ${left}px ${top}px`;
  const rest = layer.querySelector<HTMLElement>('.qz-dismiss');
  if (rest) rest.style.clipPath = `polygon(evenodd, 0 0, 100% 0, 100% 100%, 0 100%, 0 0, ${hole})`;
}

/**
 * Keeps a card under its field, or above it where there is more room, in a layer over the whole page. What comes back
 * ends that.
 */
export function layUnder(field: HTMLElement, layer: HTMLElement, card: HTMLElement): () => void {
  // In the browser's top layer no dialog covers it. Older browsers do without.
  // eslint-disable-next-line no-restricted-properties
  if ('showPopover' in layer && !layer.matches(':popover-open')) layer.showPopover();
  const again = (event?: Event) => {
    if (event?.target !== card) lay(field, layer, card);
  };
  again();
  const stop = new AbortController();
  const { signal } = stop;
  // Capturing, since scrolling inside a dialog moves the field too.
  window.addEventListener('scroll', again, { capture: true, passive: true, signal });
  window.addEventListener('resize', again, { signal });
  window.visualViewport?.addEventListener('resize', again, { signal });
  window.visualViewport?.addEventListener('scroll', again, { signal });
  return () => stop.abort();
}
