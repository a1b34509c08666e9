import { isOurs } from '../../shared/focus-place';

const CONTROL = 'a[href], button, summary, [role=button]';

/** Safari gives a clicked button no focus, so that it could not come back there once what the button opened has closed. */
export function focusClicked(): void {
  const focus = ({ target }: Event): void => {
    const control = (target as Element).closest<HTMLElement>(CONTROL);
    // Where something else keeps the focus on purpose, it stays there.
    if (control && document.activeElement?.contains(control) && isOurs(control)) control.focus({ preventScroll: true });
  };
  document.addEventListener('click', focus, true);
}
