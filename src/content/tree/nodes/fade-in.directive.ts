import { Directive, ElementRef, computed, inject, input } from '@angular/core';
import { afterDrawing } from '../../../kit/state/after-drawing';
import { safeAddress } from '../../../shared/leave-page';

const isLoaded = (address: string) => {
  const url = safeAddress(address);
  return url !== undefined && performance.getEntriesByName(url, 'resource').length > 0;
};

/** Shows a picture once it has arrived. One that the browser already has stands there at once. */
@Directive({
  selector: 'img[qzFadeIn]',
  host: {
    // Before the address, which would be asked for at once.
    '[loading]': 'loading()',
    '[src]': 'qzFadeIn()',
    '[style.transition]': '"opacity 0.3s"',
    '(load)': 'show()',
    // The browser then shows the words that stand for it.
    '(error)': 'show()',
  },
})
export class FadeInDirective {
  readonly qzFadeIn = input.required<string>();
  /** What may be far below the window waits until it comes near, unless the page has it already. */
  protected readonly loading = computed(() => (isLoaded(this.qzFadeIn()) ? 'eager' : 'lazy'));

  private readonly picture = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;

  constructor() {
    afterDrawing(this.qzFadeIn, () => {
      if (!this.picture.complete) this.picture.style.opacity = '0';
    });
  }

  protected show(): void {
    this.picture.style.opacity = '';
  }
}
