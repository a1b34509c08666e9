import { Directive, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { EventRecord } from '../../../core/rest/answers';
import { eventPage } from '../../../shared/store-pages';

/**
 * Leads to an event's own page from inside its card, so that it can be opened beside the list and by key. In the phone
 * app the card around it takes the click.
 */
@Directive({
  selector: 'a[qzEventLink]',
  host: { role: 'link', tabindex: '0', '[attr.href]': 'address()' },
})
export class EventLinkDirective {
  readonly qzEventLink = input.required<EventRecord>();

  private readonly config = inject(ConfigManagerService);
  protected readonly address = computed(() => {
    const { slug, id } = this.qzEventLink();
    return this.config.isMobileApp ? undefined : eventPage(slug || id);
  });
}
