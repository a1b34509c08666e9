/*
 * Shows a placed order from two sources: the answer passed in as response, and the record of the
 * same order that PurchaseSources finds. Computed signals derive what the template shows,
 * preferring the loaded record, so the page can fill at once and gain detail later. The order's
 * store is loaded separately, with fallbacks until it is there. ngOnInit starts both loads, and an
 * effect opens the congratulations if store credit was earned.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  type TemplateRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faClock } from '@fortawesome/free-regular-svg-icons/faClock';
import { faCreditCard } from '@fortawesome/free-solid-svg-icons/faCreditCard';
import { faLocationDot } from '@fortawesome/free-solid-svg-icons/faLocationDot';
import { faMedal } from '@fortawesome/free-solid-svg-icons/faMedal';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { faShareNodes } from '@fortawesome/free-solid-svg-icons/faShareNodes';
import {
  type ConfirmationDetails,
  CustomerService,
  OrderStatusComponent,
  PurchaseSources,
  confirmationFromProductOrder,
  openDeliveryTracking,
} from '../../account';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import { sameId } from '../../core/models/same-id';
import type { PlacedOrder } from '../../core/rest/answers';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { ScheduleDayPipe } from '../../kit/display/schedule-day.pipe';
import { ScheduleTimePipe } from '../../kit/display/schedule-time.pipe';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { positionOf } from '../../kit/maps/position-of';
import { MessageService } from '../../kit/messages/message.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { PhoneFormatPipe, streetMap, wholeAddress } from '../../locations';
import { ProductImageComponent, nameWithOption } from '../../product';
import { PhoneServices } from '../native/phone-services';
import { ShareService } from '../native/share.service';
import { type AppStore, MerchantsService } from '../shell/merchants.service';
import { orderDate } from './order-date';
import { ReviewQuestion } from './review-question';

/** What the server said to the order; after a broken line, no more than which order it was. */
export type OrderAnswer = Partial<Omit<PlacedOrder, 'order'>> & {
  /**
   * Partial at both levels, so the code below reaches these fields with optional chaining and a
   * fallback.
   */
  readonly order?: Partial<PlacedOrder['order']>;
};

const CONGRATULATIONS_MS = 1000;
const MAP_HEIGHT = 150;

/** The thanks for an order of the older checkout, with all that was ordered, and how far it is. */
@Component({
  selector: 'qz-confirmation-screen',
  imports: [
    IconComponent,
    LoadFailureComponent,
    MoneyPipe,
    OrderStatusComponent,
    PhoneFormatPipe,
    ProductImageComponent,
    SafeHtmlDirective,
    ScheduleDayPipe,
    ScheduleTimePipe,
    SpinnerComponent,
  ],
  templateUrl: './confirmation.screen.html',
  styleUrl: './confirmation.screen.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationScreenComponent implements OnInit {
  /**
   * With the empty default, a screen opened without an answer has no order to show, and its store
   * falls back to the app's own.
   */
  readonly response = input<OrderAnswer>({});

  private readonly dialogs = inject(DialogOpener);
  private readonly merchants = inject(MerchantsService);
  private readonly messages = inject(MessageService);
  private readonly purchases = inject(PurchaseSources);
  private readonly review = inject(ReviewQuestion);
  private readonly share = inject(ShareService);
  private readonly congratulations = viewChild.required<TemplateRef<unknown>>('congratulations');
  protected readonly customers = inject(CustomerService);
  protected readonly phone = inject(PhoneServices);

  /**
   * A template sees only members of its class, so the imported function needs a field.
   */
  protected readonly nameWithOption = nameWithOption;
  protected readonly icons = {
    ...{ card: faCreditCard, clock: faClock, map: faLocationDot, medal: faMedal, phone: faPhone, share: faShareNodes },
  };

  /** The order as the history has it, which also knows how far it is. */
  protected readonly record = latestLoad<ConfirmationDetails>();
  /**
   * Null until there is something to show. Only an answer with single_product_orders can be
   * converted at once; one that knows just the id waits for the record. Once loaded, the record
   * replaces the converted answer.
   */
  protected readonly order = computed(() => {
    const { order } = this.response();
    const answered = order?.single_product_orders ? confirmationFromProductOrder(order as PlacedOrder['order']) : null;
    return this.record.value() ?? answered;
  });
  /**
   * The assertion holds only while order() isn't null. Computed signals are lazy, so this one and
   * the others that assert an order must be read only where an order is known to exist.
   */
  protected readonly orderDate = computed(() => orderDate(this.order()!));
  /** The date alone does not say when today. */
  protected readonly pickupWindow = computed(() => {
    const { deliveryWindow, shouldShowPickUpTime } = this.order()!;
    return shouldShowPickUpTime && deliveryWindow !== 'Now' ? deliveryWindow : undefined;
  });
  protected readonly itemCount = computed(() => {
    // A count in the answer wins, even 0, since ?? passes over null and undefined alone. Otherwise
    // the quantities are added: '2', 3 and a missing one give 2 + 3 + 0 = 5. Number() keeps texts
    // from being joined instead of added.
    const count = this.response().order?.total_products;
    return count ?? this.order()!.lineItems!.reduce((sum, { quantity }) => sum + (Number(quantity) || 0), 0);
  });
  protected readonly priceLines = computed(() =>
    (this.order()!.priceDescriptors ?? []).filter(({ key }) => key !== 'total_amount'),
  );
  /** A wallet says nothing about the card behind it. */
  protected readonly purchaseCard = computed(() => {
    const method = this.order()!.paymentMethod;
    return method?.isCreditCard ? method : undefined;
  });
  /**
   * With || an empty text also falls through to the address in the order, which ?? would not do.
   */
  protected readonly address = computed(
    () => wholeAddress(this.response().user?.delivery_address) || this.order()!.deliveryAddress,
  );

  /** The order's store, which may be another than the app's. */
  private readonly loadedStore = latestLoad<AppStore>();
  protected readonly isReady = computed(() => this.loadedStore.state() === 'ready');
  /**
   * The loaded store comes first, then the app's current one if it is the order's, and last a stub
   * made from the order. If the app shows store 1 and the order went to store 2, the stub stands
   * in until store 2 has loaded, so store 1's name never appears on it.
   */
  protected readonly store = computed((): AppStore => {
    const { paymentReceiverName: name, paymentReceiverPhoneNumber: phone_number } = this.order() ?? {};
    const current = this.merchants.merchantData();
    const own = sameId(current.id, this.storeId) ? current : undefined;
    return this.loadedStore.value() ?? own ?? { id: this.storeId, name, phone_number: phone_number ?? undefined };
  });
  protected readonly merchantMap = computed(() => {
    const place = positionOf(this.store()) ?? positionOf({ coordinates: this.order()?.paymentReceiverCoordinates });
    // Half of the page's width less 40, cut to a whole number: a body 390 wide gives (390 - 40) /
    // 2 = 175. Without a known position there is no map.
    return place && streetMap(place, Math.trunc((document.body.clientWidth - 40) / 2), MAP_HEIGHT);
  });
  protected readonly isMapMissing = signal(false);

  protected readonly isSocialAvaliable = this.share.isPluginAvaliable();
  protected readonly hasRefferAFriend = computed(
    () => this.isSocialAvaliable && Boolean(this.customers.getInviteMessage()),
  );

  /**
   * The answer's sum goes before the order's, even when it is 0; without either, nothing was
   * earned.
   */
  private readonly earned = computed(
    () => this.response().order?.store_credit_earned ?? this.order()?.preApprovalStoreCredit ?? 0,
  );
  protected readonly earnedCreditFormatted = computed(() =>
    this.customers.formatStoreCredit(this.earned(), this.store()),
  );

  constructor() {
    // Runs again when the earned sum changes, for instance from 0 to 5 as the record arrives. The
    // cleanup stops a timer still pending from the run before, and also when the screen is
    // destroyed, so no dialog opens over another screen.
    effect((onCleanup) => {
      if (!this.earned()) return;
      const timer = setTimeout(() => untracked(() => this.showCongratsNow()), CONGRATULATIONS_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  /**
   * Inputs are not set yet in the constructor, so whatever depends on response starts here.
   */
  ngOnInit(): void {
    const { id, transaction_note: note } = this.response().order ?? {};
    void this.loadedStore.run(() => this.merchants.getMerchant(this.storeId));
    // Without an id there is nothing to look up, and the page has only the answer to go by.
    if (id !== undefined) void this.record.run(() => this.purchases.find('products', id));
    if (note) this.messages.Warning(note, 'Warning');
    this.review.askSoon();
  }

  protected showDeliveryTrackingModal(): void {
    openDeliveryTracking(this.dialogs, this.order()!);
  }

  protected shareWithSocialMedia(): void {
    const { name, app_info: app } = this.store();
    const message = `I just used ${name}'s app check it out at ${app?.unified_link ?? ''}`;
    // The customer's invitation wins if sharing is available and there is one; otherwise the
    // general message is used. It has to be set before social(), which is called without a text.
    this.share.setCustomerMessage((this.hasRefferAFriend() && this.customers.getInviteMessage()) || message);
    this.share.social();
  }

  private showCongratsNow(): void {
    // A required view child throws if it is read before the view exists; the arrow puts the
    // reading off until the dialog asks for it.
    const panel = this.dialogs.open(() => this.congratulations(), {
      panelClass: 'popup',
      width: '340px',
      maxWidth: '92vw',
      ariaLabel: 'Congratulations!',
    });
    this.review.askAfter(panel);
  }

  /**
   * The store named in the answer, or else the app's current one. As a getter over signals it is
   * tracked by computed values that read it, such as store.
   */
  private get storeId() {
    return this.response().order?.payment_receiver?.id ?? this.merchants.merchantData().id!;
  }
}
