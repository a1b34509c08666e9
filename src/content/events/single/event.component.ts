import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { faCalendarXmark } from '@fortawesome/free-regular-svg-icons/faCalendarXmark';
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { IconComponent } from '../../../core/display/icon.component';
import type { Identifier } from '../../../core/models/product-record';
import { windowWidth } from '../../../core/utilities/window-width';
import { loadCleaner } from '../../../kit/html/safe-html.directive';
import { PageNavigationDirective } from '../../../kit/navigation/page-navigation.directive';
import type { Event } from '../../../kit/sold/event';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { PageAddress } from '../../../shared/page-address';
import { EventService } from '../services/event.service';
import { openHere } from '../services/open-here';
import { EventDesktopComponent } from './event-desktop.component';
import { EventMobileComponent } from './event-mobile.component';

/**
 * One event with all that there is to know of it, and the way to its tickets. What the page put inside stays until the
 * event has come.
 */
@Component({
  selector: 'qz-event',
  imports: [
    EventDesktopComponent,
    EventMobileComponent,
    IconComponent,
    LoadFailureComponent,
    NgTemplateOutlet,
    PageNavigationDirective,
  ],
  templateUrl: './event.component.html',
  styleUrl: './event.component.css',
  host: { '[class.event-is-loading]': 'eventIsLoading()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventComponent {
  /** The event to show. Without it, the page's address names one as "event-id". */
  readonly eventId = input<Identifier | null>();
  /** Called by whoever wants to see the other events, in place of opening their page. */
  readonly goBack = input<() => void>();

  private readonly config = inject(ConfigManagerService);
  protected readonly service = inject(EventService);

  protected readonly openHere = openHere;
  protected readonly icons = { back: faArrowLeft, none: faCalendarXmark };
  protected readonly isMobileApp = this.config.isMobileApp;
  protected readonly mobile = computed(() => windowWidth() < 850);
  protected readonly placeholderWidths = Array.from({ length: 22 }, () => Math.round(Math.random() * 750));

  protected readonly load = latestLoad<Event | undefined>();
  protected readonly eventIsLoading = computed(() => ['idle', 'loading'].includes(this.load.state()));

  private readonly seller = computed(() => this.config.actualEntityStr);

  constructor() {
    effect(() => {
      const id = this.eventId() || new PageAddress().get('event-id');
      if (!this.seller()) return;
      untracked(() => void this.load.run(async () => (id ? this.withWords(id) : undefined)));
    });
  }

  /** The words of an event are markup. If they came later than it, they would push its buttons away under the thumb. */
  private async withWords(id: Identifier): Promise<Event | undefined> {
    const [event] = await Promise.all([this.service.init(id), loadCleaner()]);
    return event;
  }
}
