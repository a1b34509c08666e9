import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faCalendar } from '@fortawesome/free-solid-svg-icons/faCalendar';
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock';
import { faLink } from '@fortawesome/free-solid-svg-icons/faLink';
import { EventService } from '../services/event.service';
import { EVENT_PARTS } from './event-parts';

/** The page of an event where there is room for columns. */
@Component({
  // Merchants style it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'event-desktop',
  imports: [EVENT_PARTS],
  templateUrl: './event-desktop.component.html',
  styleUrls: ['./event-cards.css', './event-desktop.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventDesktopComponent {
  protected readonly service = inject(EventService);
  protected readonly icons = { day: faCalendar, time: faClock, link: faLink };
}
