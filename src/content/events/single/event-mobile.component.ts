import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faCalendar } from '@fortawesome/free-solid-svg-icons/faCalendar';
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock';
import { EventService } from '../services/event.service';
import { EVENT_PARTS } from './event-parts';

/** The page of an event on phones and in narrow windows. */
@Component({
  // Merchants style it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'event-mobile',
  imports: [EVENT_PARTS],
  templateUrl: './event-mobile.component.html',
  styleUrls: ['./event-cards.css', './event-mobile.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventMobileComponent {
  protected readonly service = inject(EventService);
  protected readonly icons = { day: faCalendar, time: faClock };
}
