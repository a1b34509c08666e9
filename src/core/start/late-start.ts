import type { Injector } from '@angular/core';
import { serveOlderScreens } from './older-screens';
import { watchReturns } from './returned-page';

/** What no page begins with. */
export function startLate(injector: Injector): void {
  void serveOlderScreens();
  watchReturns(injector);
}
