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
      const timer = setTimeout(() => this.take(), DELAY_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  private take(): void {
    this.field.focus();
    const error = document.querySelector(`#payment-form #${CSS.escape(`${this.field.name}-error`)}`);
    error?.classList.add('show-error');
  }
}
