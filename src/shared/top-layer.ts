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
  stage.role = 'none';
  stage.className = 'ostrel-stage';
  // The content of the stage closes itself.
  stage.oncancel = (event) => event.preventDefault();
  return stage;
}

/** Makes way for what is about to open. */
export function raise(part: Element): void {
  if (isPageBlocked()) part.closest<HTMLDialogElement>('.ostrel-stage:not([open])')?.showModal();
}

/** Gives the page its place back once the last part has closed. */
export const lower = (part: Element): void => part.closest<HTMLDialogElement>('.ostrel-stage[open]')?.close();
