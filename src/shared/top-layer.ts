const PLACE = 'all:unset;color:inherit;';
const BELOW = `${PLACE}display:contents`;
/** Without a size it covers nothing; what stands in it has its place in the window. */
const ON_TOP = `${PLACE}display:block;position:fixed;top:0;left:0`;

const stages = new WeakSet<Element>();

/** Whether a dialog of the browser's own kind is open, which covers the page and takes all clicks from it. */
export const isPageBlocked = (): boolean => document.querySelector('dialog:modal') !== null;

/** Lays what one only reads above such a dialog. Older browsers do without. */
export function layOnTop(element: HTMLElement): void {
  if (!isPageBlocked() || !('showPopover' in element)) return;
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
  stages.add(stage);
  stage.role = 'none';
  stage.style.cssText = BELOW;
  // Whoever stands in it closes by himself.
  stage.addEventListener('cancel', (event) => event.preventDefault());
  return stage;
}

const stageOf = ({ parentElement }: Element): HTMLDialogElement | undefined =>
  parentElement && stages.has(parentElement) ? (parentElement as HTMLDialogElement) : undefined;

/** Makes way for what is about to open. */
export function raise(part: Element): void {
  const stage = stageOf(part);
  if (!stage || stage.open || !isPageBlocked()) return;
  stage.style.cssText = ON_TOP;
  stage.showModal();
}

/** Gives the page its place back once the last part has closed. */
export function lower(part: Element): void {
  const stage = stageOf(part);
  if (!stage?.open) return;
  stage.close();
  stage.style.cssText = BELOW;
}
