import { Directive } from '@angular/core';

/**
 * Lets the style sheet of its element know how much of the window a page covers from above with a header of its own:
 * what stays in view while one scrolls would lie below it. Pages tell browsers the same for jumps within the page.
 */
@Directive({
  selector: '[qzCoveredTop]',
  host: { '[style.--qz-covered-top]': 'length' },
})
export class CoveredTopDirective {
  private readonly padding = getComputedStyle(document.documentElement).scrollPaddingTop;
  protected readonly length = this.padding === 'auto' ? '0px' : this.padding;
}
