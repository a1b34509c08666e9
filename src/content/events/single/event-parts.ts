import { IconComponent } from '../../../core/display/icon.component';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import { ShareComponent } from '../../../kit/share/share.component';
import { EventTimePipe } from '../days/event-time.pipe';
import { TicketsConfigComponent } from '../row/tickets-config.component';
import { OwnLinksDirective } from '../services/own-links.directive';
import { BuyOrAttendButtonComponent } from '../ticket/buy-or-attend-button.component';
import { EventLinksComponent } from './event-links.component';
import { EventMapComponent } from './event-map.component';
import { EventProductsComponent } from './event-products.component';
import { EventStoreChoiceComponent } from './event-store-choice.component';

/** What the page of an event is made of, whichever way it is laid out. */
export const EVENT_PARTS = [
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
] as const;
