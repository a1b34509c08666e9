/*
 * Lists the event tickets a customer ordered from the main merchant, a page at a time. The list
 * component gets a definition whose fetch asks the server, brings both shapes of answer into one,
 * and notes whether any rows came. A signal for emptiness then decides whether the link to all
 * events appears. The callback for closing a host's dialog goes to the ticket cards through the
 * shared event service.
 */
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input, signal } from '@angular/core';
import { EventService } from '../../content';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { SentOrder } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import type { ListPage, ListQuestion, ResourceListDefinition } from '../lists/list-definition';
import { ResourceListPageComponent } from '../lists/page/resource-list-page.component';
import { SearchParamsService } from '../lists/search/search-params.service';
import { MyEventItemComponent } from './my-event-item.component';

const SEARCH = { text_search_matches: 'Description' } as const;

/** The tickets that the customer has ordered, for events to come and those that are over. */
@Component({
  selector: 'qz-my-events',
  imports: [MyEventItemComponent, PageNavigationDirective, ResourceListPageComponent],
  template: `
    @for (customer of customers(); track customer) {
      <qz-resource-list-page [list]="list">
        <ng-template let-ticket><qz-my-event-item [eventTicket]="ticket" /></ng-template>
      </qz-resource-list-page>
    }
    @if (isEmpty()) {
      <p><a class="qz-button-outline" qzPageNavigation="EVENTS">See All Events</a></p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      text-align: center;
    }
    a {
      display: inline-grid;
      place-items: center;
      min-height: 44px;
      margin: 0;
      text-decoration: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MyEventsComponent implements OnInit {
  /** Closes the dialog in which a host shows the list, before an event is opened. */
  readonly hideMobileAppMyEventsModal = input<() => void>();

  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly service = inject(EventService);
  private readonly customer = inject(CustomerManager);

  /** Another customer gets a list of his own. */
  protected readonly customers = computed(() => {
    // Holds one id or none. The template tracks by that id, so a change of customer destroys the
    // list and builds a new one, and rows of the former customer can't stay. Without an id there
    // is no list and no request.
    const { id } = this.customer.getCustomer();
    return id === undefined ? [] : [id];
  });
  protected readonly isEmpty = signal(false);
  protected readonly list: ResourceListDefinition<SentOrder> = {
    resourceType: 'ticket',
    headers: [],
    searchByOptions: SEARCH,
    searchParamsService: new SearchParamsService([], 'text_search_matches', SEARCH),
    skipMetadata: true,
    // The arrow function keeps this bound when the list calls it.
    fetch: (question) => this.fetch(question),
  };

  ngOnInit(): void {
    // Inputs have no value yet in the constructor, so the handover waits until here.
    this.service.hideMobileAppMyEventsModal = this.hideMobileAppMyEventsModal();
  }

  private async fetch({ criteria, skip, limit }: ListQuestion): Promise<ListPage<SentOrder>> {
    // Takes the link away while a new request is under way, for example after the customer
    // changed.
    this.isEmpty.set(false);
    const answer = await this.vornNet.getSentOrders({
      payment_receiver: `${this.config.mainMerchantId}_merchant`,
      with_count: 1,
      ransack_criteria: criteria,
      item_reference_type: 'EVENT_TICKET',
      skip,
      limit,
    });
    // The answer is either an object with orders and a count or a bare array. For an array of 3
    // orders the count becomes 3.
    const page = 'orders' in answer ? answer : { orders: answer, order_count: answer.length };
    // A search without matches counts as empty too and brings up the link.
    this.isEmpty.set(page.orders.length === 0);
    return { rows: page.orders, total: page.order_count ?? 0 };
  }
}
