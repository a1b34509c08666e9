import { DestroyRef, type Injector, effect } from '@angular/core';

/** Ends as soon as the condition holds, or whoever waits has gone. */
export const until = (condition: () => boolean, injector: Injector): Promise<void> =>
  new Promise((done) => {
    injector.get(DestroyRef).onDestroy(done);
    const watch = effect(
      () => {
        if (!condition()) return;
        watch.destroy();
        done();
      },
      { injector },
    );
  });
