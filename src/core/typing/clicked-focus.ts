import { isOurs } from '../../shared/focus-place';

const CONTROL = 'a[href], button, summary, [role=button]';

/** Set while the shopper points at what he wants, and doesn't go there by key. */
const POINTED = 'qz-pointed';

/**
 * Safari gives a clicked button no focus, so that it could not come back there once what the button opened has closed.
 * When a script gives it instead, Safari draws the focus as if somebody worked by key: the style sheet takes that back.
 */
export function focusClicked(): void {
  const focus = ({ target }: Event): void => {
    const control = (target as Element).closest<HTMLElement>(CONTROL);
    // Where something else keeps the focus on purpose, it stays there.
    if (control && document.activeElement?.contains(control) && isOurs(control)) control.focus({ preventScroll: true });
  };
  document.addEventListener('click', focus, true);
  const tell = ({ type }: Event) => document.documentElement.toggleAttribute(POINTED, type === 'pointerdown');
  document.addEventListener('pointerdown', tell, true);
  document.addEventListener('keydown', tell, true);
}
