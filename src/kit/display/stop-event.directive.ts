import { Directive, ElementRef, inject, input } from '@angular/core';

/**
 * Whether the click asks the browser to open a link of the element in another tab or window, or to save it. Such clicks
 * are the browser's business: the page neither cancels nor answers them.
 */
export function opensElsewhere(event: Event, element: Element): boolean {
  if (!(event instanceof MouseEvent) || !(event.ctrlKey || event.metaKey || event.shiftKey || event.altKey))
    return false;
  const link = event.target instanceof Element && event.target.closest('a[href]');
  return Boolean(link) && element.contains(link as Element);
}

/** Keeps a click inside the element. */
export function stopEvent(event: Event, element: Element): void {
  if (!opensElsewhere(event, element)) event.preventDefault();
  event.stopPropagation();
}

/** Keeps a click inside its element, so that a button on a clickable card does not open the card as well. */
@Directive({ selector: '[qzStopEvent]', host: { '(click)': 'stop($event)' } })
export class StopEventDirective {
  /** False lets the click pass; the bare attribute counts as true. */
  readonly qzStopEvent = input(true, { transform: (value: boolean | '' | null | undefined) => value !== false });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected stop(event: Event): void {
    if (this.qzStopEvent()) stopEvent(event, this.host);
  }
}
