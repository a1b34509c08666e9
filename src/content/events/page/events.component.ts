import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { faCalendarXmark } from '@fortawesome/free-regular-svg-icons/faCalendarXmark';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { IconComponent } from '../../../core/display/icon.component';
import type { EventRecord, Identifier } from '../../../core/rest/answers';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { Event } from '../../../kit/sold/event';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { leavePage } from '../../../shared/leave-page';
import type { EntityReference } from '../../../shared/rest-path';
import { EVENTS_PAGE, eventPage } from '../../../shared/store-pages';
import { EventsCalendarComponent } from '../calendar/events-calendar.component';
import { EventsContainerComponent } from '../list/events-container.component';
import { EventsService } from '../services/events.service';
import type { EventsFilterTab } from './event-filters';
import { EventsFilterComponent } from './events-filter.component';
import { OpenedEventComponent } from './opened-event.component';

const PAGE_SIZE = 30;
const PANEL = 'qz-events-';

/** The events of a store or of its chain, as a list or as a calendar. */
@Component({
  selector: 'qz-events',
  imports: [
    EventsCalendarComponent,
    EventsContainerComponent,
    EventsFilterComponent,
    IconComponent,
    LoadFailureComponent,
    NgTemplateOutlet,
    OpenedEventComponent,
    SpinnerComponent,
  ],
  templateUrl: './events.component.html',
  styleUrl: './events.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsComponent {
  /** Called with the event that somebody wants to see, in place of opening its page. */
  readonly eventClick = input<(event: EventRecord) => void>();
  /** The events stand in a panel of a page that is about something else. It shows single events, too. */
  readonly isInPanel = input(false, { transform: booleanAttribute });
  /** The event that a panel shows first: the address of its page, as links to it have it. That of the list shows none. */
  readonly address = input<URL>();

  private readonly config = inject(ConfigManagerService);
  private readonly service = inject(EventsService);

  protected readonly openedId = linkedSignal<Identifier | undefined>(() =>
    // The name of an event's page ends with its number.
    this.address()?.pathname.split(`${EVENTS_PAGE}/`)[1]?.split('-').at(-1),
  );

  protected readonly panelId = PANEL;
  protected readonly noEvents = faCalendarXmark;
  protected readonly filter = signal<EventsFilterTab | undefined>(undefined);
  protected readonly events = latestLoad<readonly Event[]>();
  /** Until then, what the page put inside may be a list of the events to come. */
  protected readonly isFirstLook = computed(
    () => !this.events.value() && (this.filter()?.value ?? 'upcoming') === 'upcoming',
  );
  protected readonly associatedMerchants = computed(() => this.config.config?.merchantConfigs ?? []);

  /** The entity that keeps the events: the owner of the store's stock, else its chain, else the store. */
  private readonly owner = computed<EntityReference | undefined>(
    () => {
      const { currentMerchant: store, actualEntity } = this.config;
      if (!actualEntity || !store) return undefined;
      return store.inventory_owner ?? { id: store.chain?.id ?? store.id, type: 'merchant' };
    },
    // Other changes of the configuration load nothing anew.
    { equal: (one, other) => one?.id === other?.id && one?.type === other?.type },
  );

  constructor() {
    effect(() => {
      const [filter, owner] = [this.filter(), this.owner()];
      if (filter && owner) untracked(() => void this.events.run(() => this.fetch(owner, filter)));
    });
  }

  protected readonly eventClicked = (event: EventRecord): void => {
    const open = this.eventClick();
    if (open) open(event);
    else if (this.isInPanel()) this.openedId.set(event.id);
    else leavePage(eventPage(event.slug || event.id));
  };

  protected readonly goBack = (): void => this.openedId.set(undefined);

  private async fetch(owner: EntityReference, { calendar, params }: EventsFilterTab): Promise<readonly Event[]> {
    if (calendar) return this.fetchAll(owner, { ...params, order_by: 'start_time ASC' });
    const { events } = await this.service.getEvents(owner, 0, PAGE_SIZE, params);
    return events.map((event) => new Event(event));
  }

  /** A day of the calendar that looks empty has to be. */
  private async fetchAll(owner: EntityReference, params: EventsFilterTab['params']): Promise<readonly Event[]> {
    const all = new Map<unknown, Event>();
    for (let skip = 0; ; skip += PAGE_SIZE) {
      const { events } = await this.service.getEvents(owner, skip, PAGE_SIZE, params);
      const known = all.size;
      for (const event of events) all.set(event.id, new Event(event));
      // A server that does not skip would send the same page for ever.
      if (events.length < PAGE_SIZE || all.size === known) return [...all.values()];
    }
  }
}
