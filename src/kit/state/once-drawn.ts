import { DestroyRef, type Injector, afterNextRender } from '@angular/core';

/**
 * Acts once the page shows what has just changed. After an answer that came late, its view may be gone: then there is
 * nothing to act on.
 */
export function onceDrawn(injector: Injector, act: () => void): void {
  if (!injector.get(DestroyRef).destroyed) afterNextRender({ write: act }, { injector });
}
