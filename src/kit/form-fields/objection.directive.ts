import { Directive, ElementRef, effect, inject, input } from '@angular/core';

/**
 * Tells the browser what it can't see for itself, so that it holds the form back, goes to the control and says why, as it
 * does for everything else.
 */
@Directive({ selector: '[qzObjection]' })
export class ObjectionDirective {
  readonly qzObjection = input.required<string>();

  constructor() {
    const control = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    effect(() => control.setCustomValidity(this.qzObjection()));
  }
}
