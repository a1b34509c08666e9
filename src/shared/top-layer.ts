/** The size of a control: what is less out of place takes none away. */
const FAR_PX = 40;

/**
 * Whether what is fixed in the body stands elsewhere than beside it: a body that moves, is filtered or contained is its
 * containing block, and takes it along to where nobody can reach it. No size of the window tells, since phones lay out
 * wide pages in a larger one.
 */
function isBodyAdrift(): boolean {
  const probe = document.createElement('i');
  probe.style.cssText = 'all:initial;position:fixed;inset:0';
  // Not behind the body, which would lose what a page says of every last element.
  document.documentElement.prepend(probe);
  const beside = probe.getBoundingClientRect();
  // Safari would measure in the units of a zoomed body.
  probe.style.zoom = `${1 / Number(getComputedStyle(document.body).zoom)}`;
  document.body.append(probe);
  const inside = probe.getBoundingClientRect();
  probe.remove();
  return Math.abs(inside.y - beside.y) + Math.abs(inside.height - beside.height) > FAR_PX;
}

/** Whether there is no place above the page but the browser's own: an open `<dialog>` covers all others. */
export const needsTopLayer = (): boolean => document.querySelector('dialog:modal') !== null || isBodyAdrift();

/** Lays what one only reads above the page in any case. Older browsers do without. */
export function layOnTop(element: HTMLElement): void {
  if (!needsTopLayer() || !('showPopover' in element)) return;
  /* eslint-disable no-restricted-properties */
  element.popover = 'manual';
  // Whatever came up last lies on top.
  element.hidePopover();
  element.showPopover();
  /* eslint-enable no-restricted-properties */
}

/**
 * Holds what opens over the page. Nothing but such an element can rise above an open `<dialog>` of the page, and a frame
 * must not be moved for it: so it stands in here from the start.
 */
export function createStage(): HTMLDialogElement {
  const stage = document.createElement('dialog');
  stage.role = 'none';
  stage.className = 'ostrel-stage';
  // The content of the stage closes itself.
  stage.oncancel = (event) => event.preventDefault();
  return stage;
}

/** Makes way for what is about to open. */
export function raise(part: Element): void {
  if (needsTopLayer()) part.closest<HTMLDialogElement>('.ostrel-stage:not([open])')?.showModal();
}

/** Gives the page its place back once the last part has closed. */
export const lower = (part: Element): void => part.closest<HTMLDialogElement>('.ostrel-stage[open]')?.close();
