import { type Injector, afterEveryRender } from '@angular/core';
import { isOff, isOurs, isShown, rememberPlace } from '../../shared/focus-place';

/**
 * What has the focus may go, or be switched off until an answer has come. Where no code knows a better control, one goes
 * on at the place around it, or at the same control once it is back.
 */
export function passFocusOn(injector: Injector): void {
  let focused: Element | undefined;
  let goBack: (() => void) | undefined;
  let wasOff = false;

  const check = (): void => {
    if (!focused || (document.activeElement && document.activeElement !== document.body)) return;
    if (isShown(focused) && isOff(focused)) {
      wasOff = true;
      return;
    }
    // A click on plain words takes the focus from a control that could have kept it.
    const isGivenUp = isShown(focused) && !wasOff;
    focused = undefined;
    if (!isGivenUp) goBack?.();
  };

  document.addEventListener('focusin', ({ target }) => {
    focused = isOurs(target as Element) ? (target as Element) : undefined;
    goBack = focused && rememberPlace(focused);
    wasOff = false;
  });
  // Not every browser tells when the control is taken out, and none before it has drawn that it is hidden.
  document.addEventListener('focusout', () => setTimeout(check));
  afterEveryRender({ read: check }, { injector });
}
