/*
 * Runs the wizard around one corporate order: it follows the customer, opens the order for that
 * customer and store, and keeps the index of the step on show. The order services are provided by
 * this component, so its steps share one set of them and a second wizard on the page has its own.
 * Every change of step passes through setSelectedTab; Continue and Back go there by way of goTo,
 * which also moves the focus to the new heading.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { IconComponent } from '../../../core/display/icon.component';
import type { CustomerModel } from '../../../core/models/customer';
import type { Identifier } from '../../../core/models/product';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { PAGE_LINKS } from '../../../kit/navigation/page-links';
import { until } from '../../../kit/state/until';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { TabListComponent } from '../../../kit/tabs/tab-list.component';
import { leavePage } from '../../../shared/leave-page';
import { isStoreSite } from '../../../shared/store-pages';
import { CorporateOrderItemsComponent } from '../items/corporate-order-items.component';
import { CurrentCorporateOrder } from '../order/current-corporate-order';
import { OrderGoods } from '../order/order-goods';
import { SeenGifts } from '../order/seen-gifts';
import { SavesUnderWay } from '../order/saves-under-way';
import { CorporateOrdersRecipientsComponent } from '../recipients/corporate-orders-recipients.component';
import { RecipientSaves } from '../recipients/recipient-saves';
import { TypingOverReloads } from '../recipients/typing-over-reloads';
import { CorporateOrdersReviewComponent } from '../review/corporate-orders-review.component';

/**
 * The sequence matters: the selected step is an index into this list, Continue and Back add or
 * take 1, and setSelectedTab relies on the items being at 0.
 */
const TABS = [
  { title: 'Items', value: 'items' },
  { title: 'Recipients', value: 'recipients' },
  { title: 'Review', value: 'review' },
] as const;

type Step = (typeof TABS)[number]['value'];

/**
 * Counts the wizards made on this page, so that each gets its own prefix for panel ids: the first
 * has "qz-corporate-order-1-", the next "qz-corporate-order-2-".
 */
let wizards = 0;

/** Prepares one gift for many people at a store, in three steps: the goods, who gets them, and a look at all of it. */
@Component({
  selector: 'qz-corporate-orders',
  imports: [
    CorporateOrderItemsComponent,
    CorporateOrdersRecipientsComponent,
    CorporateOrdersReviewComponent,
    IconComponent,
    LoadFailureComponent,
    SpinnerComponent,
    TabListComponent,
  ],
  providers: [CurrentCorporateOrder, OrderGoods, RecipientSaves, SavesUnderWay, SeenGifts, TypingOverReloads],
  templateUrl: './corporate-orders.component.html',
  styleUrl: './corporate-orders.component.css',
  // The cart's own panel would open over the steps, and lead to another checkout.
  host: { 'data-qz-shows-cart': '' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateOrdersComponent {
  static readonly needs = ['merchant-id', 'container-id'] as const;

  /** The store that sends the gifts. */
  readonly merchantId = input<Identifier>();
  /** The content of the store from which the goods are chosen. */
  readonly containerId = input<Identifier>();

  private readonly customers = inject(CustomerManager);
  private readonly current = inject(CurrentCorporateOrder);
  /** Follows the carts, whichever step is shown. */
  private readonly goods = inject(OrderGoods);
  private readonly gifts = inject(SeenGifts);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly done = faCheck;
  protected readonly tabs = TABS;
  protected readonly titles = TABS.map(({ title }) => title);
  protected readonly panelId = `qz-corporate-order-${++wizards}-`;
  protected readonly selected = signal(0);
  /** The place of the recipient whom the review has found incomplete. */
  protected readonly focusedRecipient = signal<number | undefined>(undefined);

  /** Unknown until the first announcement. */
  protected readonly customer = signal<CustomerModel | undefined>(undefined);
  /**
   * Narrowed to the id on purpose: a new customer object with the same id leaves this value equal,
   * so the effect below does not clear and reopen the order while somebody works on it.
   */
  protected readonly customerId = computed(() => this.customer()?.id);
  /**
   * The very load that CurrentCorporateOrder holds, not a copy, so clearing it here clears it for
   * whoever else reads it.
   */
  protected readonly order = this.current.load;

  constructor() {
    // A service provided by a component is created only when something injects it. The instance is
    // not needed here, only its creation.
    inject(TypingOverReloads);
    const isKnown = this.customers.getCustomer().isReady;
    // What onChange returns is handed to onDestroy as the callback, which ties the listening to
    // the life of the wizard.
    inject(DestroyRef).onDestroy(this.customers.onChange((customer) => this.customer.set(customer), isKnown));
    effect(() => {
      // Both are read before anything else, so a change of either one runs the effect again. Until
      // both are known, the order stays cleared.
      const [customerId, merchantId] = [this.customerId(), this.merchantId()];
      // The recipients' names and addresses are nobody else's business.
      this.order.clear();
      if (customerId !== undefined && merchantId !== undefined) untracked(() => void this.current.open(merchantId));
    });
  }

  /**
   * Changes the step at once; the work for the gifts follows later. The old index has to be looked
   * at before it is overwritten, because only a choice made from the first step reports the gifts
   * as chosen, and that waits until the goods are no longer waiting.
   */
  setSelectedTab(index: number): void {
    if (this.selected() === 0) void until(() => !this.goods.isWaiting(), this.injector).then(() => this.gifts.chosen());
    this.focusedRecipient.set(undefined);
    this.selected.set(index);
  }

  continueClicked(): void {
    this.goTo(this.selected() + 1);
  }

  backClicked(): void {
    this.goTo(this.selected() - 1);
  }

  /**
   * An order that is not loaded completes no step. The review counts as done only once the order
   * is placed, not when it has been looked at.
   */
  isStepCompleted(step: Step): boolean {
    const order = this.order.value();
    if (!order) return false;
    if (step === 'items') return order.getSingleProductOrders().length > 0;
    return step === 'recipients' ? order.hasRecipients() : order.isPlaced();
  }

  protected showRecipient(place: number): void {
    // This clears focusedRecipient, so the place must be set after it. The other way round, no
    // form would be opened.
    this.setSelectedTab(TABS.findIndex(({ value }) => value === 'recipients'));
    this.focusedRecipient.set(place);
  }

  /** Leads back here. On a merchant's page without our panels, its profile icon knows how people sign in. */
  protected login(): void {
    const icon = document.getElementById('qz-customer-profile-icon-container');
    if (icon && !isStoreSite() && !window.ostrelWidget?.showHere) icon.click();
    else leavePage(PAGE_LINKS.LOGIN.address());
  }

  private goTo(index: number): void {
    this.setSelectedTab(index);
    // The heading of the new step is not in the document until Angular has drawn it. The injector
    // is passed along because a click handler runs outside an injection context.
    afterNextRender({ write: () => this.host.querySelector('h2')?.focus() }, { injector: this.injector });
  }
}
