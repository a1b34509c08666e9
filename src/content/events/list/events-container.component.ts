/*
 * Shows events as a list of cards and passes a click on a card on to openHere. The list keeps no
 * state: the events and the handler come from outside, and rows are tracked by the event's id, so
 * a new list with the same ids reuses its cards.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { EventRecord } from '../../../core/rest/answers';
import { SingleEventRowComponent } from '../row/single-event-row.component';
import { openHere } from '../services/open-here';

/** Events as cards, one below the other. */
@Component({
  selector: 'qz-events-container',
  imports: [SingleEventRowComponent],
  template: `
    <ul>
      @for (event of events(); track event.id) {
        <li><qz-single-event-row [event]="event" (click)="choose($event, event)" /></li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: block;
    }
    ul {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qz-space-4);
      margin: 0;
      padding: 0;
      list-style: none;
    }
    qz-single-event-row {
      box-sizing: border-box;
      /* 363 pixels, and more for those who read in a larger type. */
      max-height: calc(22.6875 * var(--qz-rem));
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-3);
      background: var(--qz-surface);
      overflow: hidden;
      cursor: pointer;
      transition: box-shadow var(--qz-quick);
    }
    qz-single-event-row:hover {
      box-shadow: var(--qz-shadow-2);
    }
    @media (max-width: 1024px) {
      qz-single-event-row {
        max-height: calc(50 * var(--qz-rem));
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsContainerComponent {
  static readonly needs = ['events'] as const;

  /** The events to show. */
  readonly events = input<readonly EventRecord[]>([]);
  /** Called with the event that somebody wants to see. */
  readonly eventClick = input<(event: EventRecord) => void>();

  /**
   * Takes the handler as it is at the time of the click and binds it to this event. Without a
   * handler openHere gets undefined in place of a function, so it still receives the click but has
   * nothing of ours to call.
   */
  protected choose(click: Event, event: EventRecord): void {
    const open = this.eventClick();
    openHere(click, open && (() => open(event)));
  }
}
