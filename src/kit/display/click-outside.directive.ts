import { DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';

/** Hears of clicks anywhere else on the page, by which an open drop-down closes. */
@Directive({ selector: '[clickOutside]', exportAs: 'clickOutside' })
export class ClickOutsideDirective {
  /** Elements that count as inside, such as the button that opens the drop-down. */
  readonly ignoredElements = input<readonly Element[]>([]);
  /** The same by selector; only the first element that each one finds counts. */
  readonly ignoredElementsSelectors = input<readonly string[]>([]);
  readonly clickOutside = output<MouseEvent>();

  private readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;

  constructor() {
    const follow = (event: MouseEvent) => this.follow(event);
    // On its way down to the target: buttons on product cards let no click come up again.
    window.addEventListener('click', follow, true);
    inject(DestroyRef).onDestroy(() => window.removeEventListener('click', follow, true));
  }

  private follow(event: MouseEvent): void {
    // The way of the click tells where it was, even when it has taken its own target out of the page.
    const way = event.composedPath();
    const found = this.ignoredElementsSelectors().map((selector) => document.querySelector(selector));
    const inside = [this.host, ...this.ignoredElements(), ...found];
    if (!inside.some((element) => element && way.includes(element))) this.clickOutside.emit(event);
  }
}
