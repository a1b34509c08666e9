import { Directive, input } from '@angular/core';

/** Keeps a click inside its element, so that a button on a clickable card does not open the card as well. */
@Directive({ selector: '[qzStopEvent]', host: { '(click)': 'stop($event)' } })
export class StopEventDirective {
  /** False lets the click pass; the bare attribute counts as true. */
  readonly qzStopEvent = input(true, { transform: (value: boolean | '' | null | undefined) => value !== false });

  protected stop(event: Event): void {
    if (!this.qzStopEvent()) return;
    event.preventDefault();
    event.stopPropagation();
  }
}
