import { Directive, ElementRef, effect, inject, model } from '@angular/core';

/** What opens or shows the field has to be drawn first. */
const DELAY_MS = 100;

/** Takes the focus whenever its flag is raised, and shows in the payment form what is wrong with the field. */
@Directive({ selector: '[focusMe]', host: { '(blur)': 'focusMe.set(false)' } })
export class FocusMeDirective {
  readonly focusMe = model<unknown>();
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  constructor() {
    effect((onCleanup) => {
      if (this.focusMe() !== true) return;
      const before = document.activeElement;
      const timer = setTimeout(() => this.take(before), DELAY_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  private take(before: Element | null): void {
    const { activeElement } = document;
    // On a slow phone the shopper may be typing elsewhere by now: the rest would land in this field.
    const isTyping = activeElement !== before && activeElement?.matches('input, textarea, select');
    if (isTyping) this.focusMe.set(false);
    else this.field.focus();
    const error = document.querySelector(`#payment-form #${CSS.escape(`${this.field.name}-error`)}`);
    error?.classList.add('show-error');
  }
}
