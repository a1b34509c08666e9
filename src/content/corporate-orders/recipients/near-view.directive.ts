import { DestroyRef, Directive, ElementRef, inject, signal } from '@angular/core';

const reached = new WeakMap<Element, () => void>();
let watcher: IntersectionObserver | undefined;

/** One for all: a list may have a thousand of them. */
const sharedWatcher = (): IntersectionObserver =>
  (watcher ??= new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) if (isIntersecting) reached.get(target)?.();
    },
    // A window ahead, so that the Tab key always finds the next field.
    { rootMargin: '100%' },
  ));

/** Tells when its element comes near the part of the page that is seen. From then on it counts as near. */
@Directive({ selector: '[qzNearView]', exportAs: 'qzNearView' })
export class NearViewDirective {
  readonly isNear = signal(false);

  constructor() {
    const { nativeElement } = inject<ElementRef<Element>>(ElementRef);
    const end = () => sharedWatcher().unobserve(nativeElement);
    reached.set(nativeElement, () => {
      this.isNear.set(true);
      end();
    });
    sharedWatcher().observe(nativeElement);
    inject(DestroyRef).onDestroy(end);
  }
}
