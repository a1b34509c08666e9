import { Directive } from '@angular/core';

/** Keeps clicks from the elements around; its own listeners and links still work. */
@Directive({ selector: '[qzStopPropagation]', host: { '(click)': '$event.stopPropagation()' } })
export class StopPropagationDirective {}
