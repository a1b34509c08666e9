import { type Injector, afterNextRender } from '@angular/core';
import { isFocusFree } from '../../shared/focus-place';

/**
 * What is drawn next may move or replace the control that has the focus. Who works by keyboard then goes on there, or else
 * at the place around it. To be called before the drawing, from an effect on what leads to it.
 */
export function keepFocus(place: HTMLElement | undefined, injector: Injector): void {
  const focused = document.activeElement;
  if (!(focused instanceof HTMLElement) || !place?.contains(focused)) return;
  const write = () => {
    if (isFocusFree()) (focused.isConnected ? focused : place).focus({ preventScroll: true });
  };
  afterNextRender({ write }, { injector });
}
