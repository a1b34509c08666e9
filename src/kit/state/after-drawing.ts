import { Injector, afterNextRender, effect, inject } from '@angular/core';

/**
 * Acts on the page after each change of what is read, once the change can be seen.
 *
 * @param act gives what ends its work, if something has to
 */
export function afterDrawing<T>(read: () => T, act: (value: T) => (() => void) | void): void {
  const injector = inject(Injector);
  effect((onCleanup) => {
    const value = read();
    let end: (() => void) | void;
    const drawn = afterNextRender({ write: () => void (end = act(value)) }, { injector });
    onCleanup(() => {
      drawn.destroy();
      end?.();
    });
  });
}
