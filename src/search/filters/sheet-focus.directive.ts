import {
  DestroyRef,
  Directive,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  output,
} from '@angular/core';

const FOCUSABLE = 'a[href], button:not(:disabled), input:not([tabindex="-1"]), select, textarea';

/**
 * Makes an element that lies over the page behave as a dialog: it takes the focus when it appears, keeps it, and gives
 * it back, and the page stands still. Whoever owns the page shows and hides the element, so its size tells whether it is there.
 */
@Directive({
  selector: '[qzSheetFocus]',
  host: {
    tabindex: '-1',
    '[attr.role]': 'qzSheetFocus() ? "dialog" : null',
    '[attr.aria-modal]': 'qzSheetFocus() || null',
    '(keydown.tab)': 'turn($event, false)',
    '(keydown.shift.tab)': 'turn($event, true)',
    '(keydown.escape)': 'qzSheetFocus() && dismissed.emit()',
    // A shopper who comes back finds the page as he left it, but what he chose in the sheet has been done.
    '(window:pagehide)': 'shown && dismissed.emit()',
  },
})
export class SheetFocusDirective {
  /** False where the element is an ordinary part of the page. */
  readonly qzSheetFocus = input(true, { transform: booleanAttribute });
  readonly dismissed = output<void>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected shown = false;
  private cameFrom?: Element | null;
  private overflow = '';

  constructor() {
    const watch = new ResizeObserver(() => this.follow(this.host.getClientRects().length > 0));
    afterNextRender(() => watch.observe(this.host));
    inject(DestroyRef).onDestroy(() => {
      watch.disconnect();
      this.follow(false);
    });
  }

  private follow(shown: boolean): void {
    if (shown === this.shown || !this.qzSheetFocus()) return;
    this.shown = shown;
    // The page beneath would scroll along.
    const page = document.documentElement.style;
    [page.overflow, this.overflow] = shown ? ['hidden', page.overflow] : [this.overflow, ''];
    if (shown) {
      this.cameFrom = document.activeElement;
      this.host.focus({ preventScroll: true });
    } else if (this.cameFrom instanceof HTMLElement) {
      this.cameFrom.focus({ preventScroll: true });
    }
  }

  /** From the last control to the first, and back. */
  protected turn(event: Event, back: boolean): void {
    if (!this.qzSheetFocus()) return;
    const controls = this.host.querySelectorAll<HTMLElement>(FOCUSABLE);
    const [first, last] = [controls[0], controls[controls.length - 1]];
    const atEdge = back
      ? document.activeElement === first || document.activeElement === this.host
      : document.activeElement === last;
    if (!atEdge) return;
    event.preventDefault();
    (back ? last : first)?.focus();
  }
}
