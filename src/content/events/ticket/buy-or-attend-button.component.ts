/*
 * Decides which ticket buttons an event gets and what they do. On the event's page an effect looks
 * up the customer's order once the customer is ready, and the computed values derive visibility,
 * text and icon from it; in a list no order is looked up and only the buy button can appear. A key
 * of customer and event ties each lookup, dialog and cancellation to whom it was started for, so
 * an answer that arrives after a change is dropped. A click then leads to the dialog of the past
 * order, the app shell or the checkout page.
 */
import type { DialogRef } from '@angular/cdk/dialog';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { faCalendarCheck } from '@fortawesome/free-solid-svg-icons/faCalendarCheck';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { faTicket } from '@fortawesome/free-solid-svg-icons/faTicket';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { AppShellService } from '../../../core/customer/app-shell.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { DialogOpener } from '../../../core/dialogs/dialog-opener';
import { IconComponent } from '../../../core/display/icon.component';
import type { Identifier } from '../../../core/models/product-record';
import { sameId } from '../../../core/models/same-id';
import type { SentOrder } from '../../../core/rest/answers';
import { ToastService } from '../../../core/toasts/toast.service';
import { formatMoney } from '../../../kit/display/money.pipe';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import type { Event } from '../../../kit/sold/event';
import { errorText } from '../../../shared/error-text';
import { isFocusFree } from '../../../shared/focus-place';
import { leavePage } from '../../../shared/leave-page';
import { offerCheckoutPage } from '../../../shared/store-pages';
import type { PastOrderDialogData } from '../past-order/past-order.component';
import { EventsService, REFUNDED } from '../services/events.service';

/** Sells tickets for an event, or takes who comes. On the event's own page it also shows those that one has. */
@Component({
  selector: 'qz-buy-or-attend-button',
  imports: [IconComponent, SpinnerComponent],
  templateUrl: './buy-or-attend-button.component.html',
  styleUrl: './buy-or-attend-button.component.css',
  host: { '[class.events-list-view]': 'eventsListView()', '[class.full-width]': 'fullWidth()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BuyOrAttendButtonComponent {
  readonly event = input.required<Event>();
  /** Where one wants to go, of the stores that take part. */
  readonly storeId = input<Identifier>();
  readonly fullWidth = input(false);
  /** Among many events nobody's tickets are looked for. */
  readonly eventsListView = input(false);

  private readonly events = inject(EventsService);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly appShell = inject(AppShellService);
  private readonly dialogs = inject(DialogOpener);
  private readonly toasts = inject(ToastService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly buyIcon = faTicket;
  /**
   * Undefined means either no tickets or not looked up yet; loadedInfo tells the two apart.
   */
  protected readonly ticket = signal<SentOrder | undefined>(undefined);
  /** The customer and event whose tickets are known; another customer has others. */
  private readonly lookedUp = signal<string | undefined>(undefined);
  /**
   * Customer 5 and event 12 give "5 12". As a string it compares by value, so a new event object
   * with the same id starts no second lookup.
   */
  private readonly wanted = computed(() => {
    const { id, isReady } = this.customers.getCustomer();
    return isReady ? `${id} ${this.event().id}` : undefined;
  });
  /**
   * Without the check for undefined, a customer who isn't ready would count as looked up, since
   * both keys start as undefined.
   */
  protected readonly loadedInfo = computed(
    () => this.eventsListView() || (this.wanted() !== undefined && this.wanted() === this.lookedUp()),
  );
  /**
   * Kept so that a new lookup can close a dialog which shows the order of the customer or event
   * before.
   */
  private dialog?: DialogRef;

  /**
   * Sold out is tested first, so it also wins for a free event.
   */
  protected readonly buyTicketText = computed(() => {
    const event = this.event();
    if (event.isSoldOut) return 'Sold Out';
    return event.isFree ? 'RSVP Here!' : `Get Tickets (${formatMoney(event.price)})`;
  });
  protected readonly getTicketText = computed(() => {
    if (!this.ticket()) return this.buyTicketText();
    return this.event().isFree ? "RSVP'd" : 'View Your Tickets';
  });
  protected readonly buyTicketIcon = computed(() => {
    if (!this.ticket()) return faTicket;
    return this.event().isFree ? faCheck : faCalendarCheck;
  });

  /**
   * This button serves both cases on the event's page: with an order it opens the tickets unless
   * they were refunded, and without one it sells until the sale ends. An order stays reachable
   * after the sale has ended.
   */
  protected readonly shouldShowGetTicket = computed(() => {
    if (this.eventsListView() || !this.loadedInfo() || !this.config.isMerchant) return false;
    const ticket = this.ticket();
    return ticket ? ticket.order_state !== REFUNDED : !this.event().hasSaleEnded;
  });
  /**
   * On the event's page this appears only beside or in place of an existing order, because without
   * one the other button already sells. In a list it is the only button.
   */
  protected readonly shouldShowBuyTicket = computed(
    () => (this.eventsListView() || (this.loadedInfo() && Boolean(this.ticket()))) && !this.event().hasSaleEnded,
  );

  constructor() {
    effect(() => {
      const wanted = this.wanted();
      // Untracked, because the lookup reads the event and customer signals before its first await;
      // they would otherwise become triggers of this effect too.
      if (wanted && !this.eventsListView()) untracked(() => void this.fetchTicketsData(wanted));
    });
  }

  /** Opens the tickets that one has, or the checkout. */
  protected getTickets(): void {
    const order = this.ticket();
    if (order) void this.showTickets(order);
    else this.buyTickets();
  }

  protected buyTickets(): void {
    const { id } = this.event();
    const here = this.config.merchantId;
    // The chosen store counts only if the event finds it among its own; otherwise the merchant of
    // this page sells.
    const merchantId = this.event().storeAt(this.storeId(), here)?.id ?? here;
    if (this.config.isMobileApp) this.appShell.getTickets({ merchantId, context: 'event', contextId: id });
    else {
      // The merchant is named in the address only when it differs from the page's own.
      const elsewhere = sameId(merchantId, here) ? undefined : merchantId;
      leavePage(offerCheckoutPage({ 'event-id': id, 'merchant-id': elsewhere }));
    }
  }

  private async fetchTicketsData(wanted: string): Promise<void> {
    // The old dialog and order go before the request, so nothing of the former customer stays
    // while the new answer is on its way.
    this.dialog?.close();
    this.ticket.set(undefined);
    const { loose_reference } = this.event();
    let ticket: SentOrder | undefined;
    if (this.customers.getCustomer().isLoggedIn && loose_reference) {
      // The server answers a customer without tickets like a failure. He can buy some either way.
      ticket = await this.events.gotEventsTickets(undefined, loose_reference).catch(() => undefined);
    }
    // Customer or event may have changed during the request. The lookup started for the new key
    // sets the state then, and this late answer must not overwrite it.
    if (wanted !== this.wanted()) return;
    this.ticket.set(ticket);
    // Marks the key as known also when no ticket was found, which is what lets the button for
    // buying appear.
    this.lookedUp.set(wanted);
  }

  private async showTickets(order: SentOrder): Promise<void> {
    // Remembers whom the dialog is for, since both the import of its code and a cancellation take
    // time.
    const wanted = this.wanted();
    const data: PastOrderDialogData = {
      order,
      event: this.event(),
      onBuyAgain: () => this.buyTickets(),
      // The cancelled order replaces the old one, so the buttons follow it at once, and it is
      // returned to the dialog as well. A failure passes on to the dialog and leaves the ticket as
      // it was.
      onCancelRsvp: async () => {
        const cancelled = await this.events.cancelRsvp(order);
        if (wanted === this.wanted()) this.ticket.set(cancelled);
        return cancelled;
      },
    };
    try {
      this.dialog = await this.dialogs.show(
        () => import('../past-order/past-order.component').then((module) => module.PastOrderComponent),
        { data, width: 'min(450px, calc(100vw - 32px))', panelClass: 'address-selector-dialog-container' },
      );
      // The button that opened it is gone when the place was given back.
      this.dialog.closed.subscribe(() => {
        // Focus moves only when nothing else holds it, so a place the customer has since chosen is
        // kept.
        if (isFocusFree()) this.host.querySelector<HTMLElement>('button:enabled')?.focus();
      });
      // A lookup that began while the dialog was still loading couldn't close it, as the field
      // didn't hold it yet. This closes it afterwards.
      if (wanted !== this.wanted()) this.dialog.close();
    } catch (failure) {
      this.toasts.error(errorText(failure));
    }
  }
}
