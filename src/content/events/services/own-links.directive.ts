import { Directive, inject } from '@angular/core';
import { EventsService } from './events.service';

/** Opens the links in an event's own words beside the page, and keeps their clicks from a card around them. */
@Directive({ selector: '[qzOwnLinks]', host: { '(click)': 'events.eventClicked($event)' } })
export class OwnLinksDirective {
  protected readonly events = inject(EventsService);
}
