import { EnvironmentInjector, afterNextRender } from '@angular/core';
import { isFocusFree } from '../../shared/focus-place';

/**
 * A control that adds the first of a product, or takes the last one out, makes way for another one in its place. Who
 * works by keyboard goes on there and not at the top of the page.
 */
export function focusNextButton(place: Element | null, injector: EnvironmentInjector): void {
  // Moving the focus makes the browser lay out the page at once, so nobody pays for it without need.
  if (!place?.contains(document.activeElement)) return;
  const write = () => {
    if (isFocusFree()) {
      place.querySelector<HTMLElement>('button:last-of-type:enabled')?.focus({ preventScroll: true });
    }
  };
  afterNextRender({ write }, { injector });
}
