/** Where somebody buys, signs in or signs up, whoever placed it there. */
const BUSY_PLACES = [
  'qz-elements\\.checkout',
  'qz-checkout',
  'qz-login-login-selector',
  'qz-elements\\.unified-signup',
  'qz-elements\\.reset-password-page',
].join();
const DIALOGS = '[aria-modal="true"], dialog[open], .qz-dialog';
/** What one types into. A payment processor's fields are frames. */
const FIELDS =
  'input:not([type="checkbox"], [type="radio"], [type="range"]), textarea, select, iframe, [contenteditable]';

/** Some pages keep their dialogs about, hidden in one way or another. */
const isShown = (element: Element): boolean =>
  element.getClientRects().length > 0 && getComputedStyle(element).visibility !== 'hidden';

const isAnyShown = (selector: string): boolean => [...document.querySelectorAll(selector)].some(isShown);

export interface ShopperWatch {
  /** Whether a popup would interrupt something now. */
  isBusy(): boolean;
  end(): void;
}

/** Follows what the shopper does, so that no popup gets in his way. */
export function watchShopper(): ShopperWatch {
  /** The field that was typed into last: a form is not done when its field is left. */
  let field: Element | undefined;
  const follow = ({ target }: Event) => {
    if (target instanceof Element && target.matches(FIELDS)) field = target;
  };
  const isFilling = () => field?.isConnected && isShown(field) && Reflect.get(field, 'value') !== '';
  document.addEventListener('input', follow, { capture: true, passive: true });
  return {
    isBusy: () =>
      // Nobody would see it come.
      document.hidden ||
      Boolean(document.activeElement?.matches(`${FIELDS}, form *`) || isFilling()) ||
      isAnyShown(DIALOGS) ||
      isAnyShown(BUSY_PLACES),
    end: () => document.removeEventListener('input', follow, { capture: true }),
  };
}
