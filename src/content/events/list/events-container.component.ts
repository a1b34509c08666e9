import { ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';
import type { EventRecord } from '../../../core/rest/answers';
import { opensElsewhere } from '../../../kit/display/qz-stop-event.directive';
import { SingleEventRowComponent } from '../row/single-event-row.component';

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
      max-height: 363px;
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
        max-height: 800px;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsContainerComponent {
  /** The events to show. */
  readonly events = input<readonly EventRecord[]>([]);
  /** Called with the event that somebody wants to see. */
  readonly eventClick = input<(event: EventRecord) => void>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected choose(click: MouseEvent, event: EventRecord): void {
    const open = this.eventClick();
    if (!open || opensElsewhere(click, this.host)) return;
    click.preventDefault();
    open(event);
  }
}
