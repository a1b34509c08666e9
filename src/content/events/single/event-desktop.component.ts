import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faCalendar } from '@fortawesome/free-solid-svg-icons/faCalendar';
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock';
import { faLink } from '@fortawesome/free-solid-svg-icons/faLink';
import { IconComponent } from '../../../core/display/icon.component';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import { ShareComponent } from '../../../kit/share/share.component';
import { EventTimePipe } from '../days/event-time.pipe';
import { TicketsConfigComponent } from '../row/tickets-config.component';
import { EventService } from '../services/event.service';
import { OwnLinksDirective } from '../services/own-links.directive';
import { BuyOrAttendButtonComponent } from '../ticket/buy-or-attend-button.component';
import { EventLinksComponent } from './event-links.component';
import { EventMapComponent } from './event-map.component';
import { EventProductsComponent } from './event-products.component';
import { EventStoreChoiceComponent } from './event-store-choice.component';

/** The page of an event where there is room for columns. */
@Component({
  // Merchants style it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'event-desktop',
  imports: [
    BuyOrAttendButtonComponent,
    EventLinksComponent,
    EventMapComponent,
    EventProductsComponent,
    EventStoreChoiceComponent,
    EventTimePipe,
    IconComponent,
    OwnLinksDirective,
    SafeHtmlDirective,
    ShareComponent,
    TicketsConfigComponent,
  ],
  templateUrl: './event-desktop.component.html',
  styleUrls: ['./event-cards.css', './event-desktop.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventDesktopComponent {
  protected readonly service = inject(EventService);
  protected readonly icons = { day: faCalendar, time: faClock, link: faLink };
}
