/*
 * Runs a checkout from loading its strategy to handing over the placed order. The strategy for the
 * context is loaded on init; once it, the configuration and the customer are ready, the effects
 * start the total, the choices and the tracking. The template then draws the strategy's sections,
 * a login or an obstacle, and placeOrder passes the live conditions to the placing service. A
 * successful order ends in one place, which decides between a confirmation page, a callback, the
 * app's own screen and an output.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  Injector,
  type OnInit,
  computed,
  effect,
  inject,
  input,
  output,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { loadPatiently } from '../../shared/load-patiently';
import type { Identifier } from '../../core/models/product';
import { NavigationUtil } from '../../core/utilities/navigation-util';
import { BuyerComponent } from '../../kit/display/buyer.component';
import { customerLabel } from '../../kit/display/customer-label';
import { CoveredTopDirective } from '../../kit/display/covered-top.directive';
import type { Merchant } from '../../kit/merchant/merchant';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { ShownSteps } from '../../kit/steps/shown-steps';
import { keepGuestToken } from '../../shared/guest-token';
import { leavePage, reloadPage } from '../../shared/leave-page';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import type { PlacedPurchase } from '../../shared/purchases';
import { HOME_PAGE, isStoreSite, orderConfirmationPage } from '../../shared/store-pages';
import { PurchaseEnd } from '../framework/purchase-end';
import { CheckoutChoices } from '../framework/checkout-choices';
import { CHECKOUT_PARTS } from '../framework/checkout-parts';
import { CheckoutMessages } from '../framework/checkout-messages';
import type { CheckoutStrategy } from '../framework/checkout-strategy';
import { CheckoutTotal } from '../framework/checkout-total';
import { CheckoutVisit } from '../framework/checkout-visit';
import { CHECKING, OrderPlacing } from '../framework/order-placing';
import { StepsConfig } from '../framework/steps-config';
import { STRATEGIES } from '../strategies/strategy-table';
import { CheckoutErrorComponent } from './checkout-error.component';
import { CheckoutLoginComponent } from './checkout-login.component';
import { CheckoutStepsComponent } from './checkout-steps.component';
import { CheckoutWaitComponent } from './checkout-wait.component';
import { MissingProducts } from './missing-products';
import { OrderInDoubtComponent } from './order-in-doubt.component';
import { PayPanelComponent } from './pay-panel.component';
import { type CheckoutView, keepShoppersPlace } from './shoppers-place';
import { UpsellItemComponent } from './upsell-item.component';

/**
 * The host's own way to go on after an order. Its result is ignored, and when it is given, neither
 * the confirmation page nor the placed output is used.
 */
export type OrderPlacedCallback = (order: PlacedPurchase) => unknown;

/** The page of every checkout. What is bought, and how, is the business of the strategy that fits the context. */
@Component({
  selector: 'qz-checkout-flow',
  imports: [
    BuyerComponent,
    CheckoutErrorComponent,
    CheckoutLoginComponent,
    CheckoutStepsComponent,
    CheckoutWaitComponent,
    LoadFailureComponent,
    OrderInDoubtComponent,
    PayPanelComponent,
    UpsellItemComponent,
  ],
  providers: [CHECKOUT_PARTS, MissingProducts],
  templateUrl: './checkout-flow.component.html',
  styleUrls: ['../../kit/forms/link-button.css', './checkout-flow.component.css'],
  hostDirectives: [CoveredTopDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutFlowComponent implements OnInit {
  /** Without it, the products of a cart. */
  readonly context = input<PurchaseKind>();
  readonly contextId = input<Identifier | null>();
  readonly merchant = input.required<Merchant>();
  readonly cartId = input<Identifier | null>();
  readonly address = input<string | null>();
  readonly showHeading = input(true);
  readonly selectedGiftCardPriceValue = input<number>();
  readonly orderPlacedCallback = input<OrderPlacedCallback>();
  readonly onGoBack = output<void>();
  readonly onContinueShopping = output<void>();
  /** The page is to show the confirmation in place of the checkout. */
  readonly placed = output<PlacedPurchase>();

  /**
   * Kept for later use: inject() can't be called after an await, and the strategy's own injector
   * needs a parent.
   */
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly config = inject(SellerConfig);
  private readonly customers = inject(CustomerManager);
  private readonly purchaseEnd = inject(PurchaseEnd);
  private readonly analytics = inject(AnalyticsManager);
  private readonly choices = inject(CheckoutChoices);
  private readonly total = inject(CheckoutTotal);
  protected readonly visit = inject(CheckoutVisit);
  protected readonly placing = inject(OrderPlacing);
  protected readonly stepsConfig = inject(StepsConfig);
  private readonly shownSteps = inject(ShownSteps);
  protected readonly messages = inject(CheckoutMessages);

  protected readonly checking = CHECKING;
  protected readonly appMode = this.config.isMobileApp;
  /**
   * Undefined until the strategy's code has arrived, then set once. Code that reads it with an
   * exclamation mark relies on isReady, which can't become true before that.
   */
  protected readonly strategy = signal<CheckoutStrategy | undefined>(undefined);

  protected readonly customer = this.visit.customer;
  /**
   * A guest counts only if the strategy allows guest checkout, so the same guest may see the steps
   * for one kind of purchase and the login for another.
   */
  protected readonly loggedInOrGuest = computed(() => {
    const { isLoggedIn, isGuestCustomerCheckout } = this.customer();
    return isLoggedIn || (isGuestCustomerCheckout && Boolean(this.strategy()?.canSupportGuestCheckout));
  });
  protected readonly userInfoLabel = computed(() => customerLabel(this.customer()));

  /** Once it is there it stays: later loads of carts and customers happen beside the steps. */
  protected readonly isReady = linkedSignal<boolean, boolean>({
    source: () => {
      // An empty configuration counts as loaded too; waiting for 'ready' alone would leave such a
      // checkout loading for good.
      const isConfigured = ['ready', 'empty'].includes(this.stepsConfig.checkoutConfig.state());
      return isConfigured && this.customer().isReady && Boolean(this.strategy()?.isLoaded()) && this.visit.isAtSeller();
    },
    // The previous value is carried over: after false, true, false from the source, the result
    // stays true, so the steps aren't torn down during a reload.
    computation: (isReady, before) => isReady || Boolean(before?.value),
  });
  /**
   * Visitors who still have to sign in get just the order summary. A strategy without one gives an
   * empty list, since flat() removes the empty array put in its place.
   */
  protected readonly sections = computed(() => {
    const strategy = this.strategy()!;
    if (this.loggedInOrGuest()) return this.stepsConfig.shownOf(strategy.sections());
    return [strategy.orderSummarySection() ?? []].flat();
  });

  /** The first step that keeps the order from being placed. */
  protected readonly missingStep = computed(() => {
    const steps = this.loggedInOrGuest() ? this.sections().flatMap((section) => section.steps) : [];
    // Steps that aren't registered, or have no canCheckout, don't hold the order back. A pending
    // step isn't reported as missing either, so the shopper isn't sent to a step that is still
    // working.
    return steps.find(({ value }) => {
      const step = this.shownSteps.find(value);
      return step?.canCheckout?.() === false && !step.isPending?.();
    })?.value;
  });

  /**
   * Needs every condition at once. The total must be settled and have at least one price line, so
   * an order can't be placed against a price that is still being worked out. It is handed to the
   * placing service as a signal, which can be read again later with its current value.
   */
  protected readonly canPlaceOrder = computed(
    () =>
      this.loggedInOrGuest() &&
      !this.placing.isInDoubt() &&
      !this.placing.isUnread() &&
      this.missingStep() === undefined &&
      this.total.isSettled() &&
      Boolean(this.total.priceDescriptors()?.length) &&
      !this.strategy()?.tooFew?.() &&
      Boolean(this.strategy()?.isComplete()),
  );

  /** Nothing while the checkout is on its way, or an order. */
  private readonly view = computed<CheckoutView>(() => {
    if (!this.isReady() || this.placing.isBusy() || this.placing.isInDoubt()) return undefined;
    // The obstacle comes before the login: there is no point in asking somebody to sign in for
    // something that can't be bought.
    if (this.strategy()!.obstacle()) return 'obstacle';
    return this.loggedInOrGuest() ? 'steps' : 'login';
  });

  constructor() {
    // Gives the visit this component with its signal inputs. It comes before the effects, which
    // already read from the visit.
    this.visit.request = this;
    keepShoppersPlace(this.view);
    // Once the order is placed, the total follows nothing any more. The call is untracked, so
    // signals read inside follow don't make this effect run again.
    effect(() => {
      // What the store has switched off has no price either.
      const strategy = this.isReady() && this.placing.state() !== 'placed' ? this.strategy() : undefined;
      untracked(() => this.total.follow(strategy));
    });
    // The purchase is read only to make the effect depend on it: a change of customer or cart that
    // alters it begins the choices anew.
    effect(() => {
      // Many a page stays while somebody signs in or out on it.
      this.visit.purchase();
      if (this.isReady()) untracked(() => this.choices.begin(this.visit));
    });
    // Depends on isReady alone, which never goes back to false, so the start of a checkout is
    // tracked once for each component.
    effect(() => {
      if (this.isReady()) untracked(() => this.strategy()!.trackBeginCheckout());
    });
    // Runs when the page is ready and again whenever the purchase changes. If an earlier order got
    // no answer, it presses the button on the shopper's behalf, and the placing service takes it
    // from there.
    effect(() => {
      // Whoever signs in here may have ordered before the page was loaded anew.
      this.visit.purchase();
      if (this.isReady()) untracked(() => this.placing.isUnanswered() && void this.placeOrder());
    });
    // Gets the signal itself and not its value, since no strategy has been loaded at this point.
    inject(MissingProducts).follow(this.strategy);
    // An obstacle shown to a signed-in customer may just mean that his session has ended, so a
    // renewal is offered.
    effect(() => {
      if (this.isReady() && this.strategy()?.obstacle() && this.customer().isLoggedIn) void this.renewSession();
    });
    // The session had ended, the order was refused, and the shopper has signed in above the page.
    this.destroyRef.onDestroy(
      this.customers.onChange(() => {
        this.messages.clear();
        // The total is fetched again only after an error; one that loaded well isn't asked for a
        // second time here.
        if (this.total.error()) this.total.renew();
      }),
    );
    // The page that a browser brings back after an order still has the old cart on it.
    const renew = ({ persisted }: PageTransitionEvent) =>
      persisted && this.placing.state() === 'placed' && reloadPage();
    window.addEventListener('pageshow', renew);
    // The listener sits on the window and would outlive the component, so it is taken off by the
    // same function reference.
    this.destroyRef.onDestroy(() => window.removeEventListener('pageshow', renew));
  }

  ngOnInit(): void {
    // Not in the constructor, because the context input has no value from the host until now.
    void this.chooseStrategy();
  }

  protected placeOrder(): Promise<void> {
    // Held in a constant so that finish and refuse deal with the very strategy the order was
    // placed with.
    const strategy = this.strategy()!;
    return this.placing.press(strategy, {
      mayOrder: this.canPlaceOrder,
      isPending: this.shownSteps.isPending,
      begin: () => this.messages.clear(),
      finish: (orderId) => this.end(orderId, strategy),
      refuse: (failure) => {
        // Gives the step that the refusal is about; an empty answer is tracked as "no step".
        const step = this.messages.refused(failure, strategy);
        // The server's words may name the customer, which is nothing for trackers.
        this.analytics.trackException({ description: `Order refused: ${step || 'no step'}`, fatal: false });
      },
    });
  }

  protected signOut(): void {
    void this.customers.signOut();
  }

  protected goBack(): void {
    if (this.appMode) this.onGoBack.emit();
    else NavigationUtil.goBack();
  }

  protected continueShopping(): void {
    if (this.appMode) this.onContinueShopping.emit();
    else leavePage(HOME_PAGE);
  }

  /** To somebody whose session has ended, his cart looks empty. */
  private async renewSession(): Promise<void> {
    // Loaded only when needed. The page may be gone by the time the code arrives, hence the check
    // before anything is offered.
    const { SessionRenewal } = await loadPatiently(() => import('../../account'));
    if (!this.destroyRef.destroyed) await this.injector.get(SessionRenewal).offer();
  }

  private async chooseStrategy(): Promise<void> {
    const { strategy: type, providers } = await loadPatiently(STRATEGIES[this.context() ?? 'products']);
    // Left before its code came.
    if (this.destroyRef.destroyed) return;
    // A child of this component's injector, so the strategy and its providers share the
    // component's own services, such as those in CHECKOUT_PARTS.
    const injector = Injector.create({ providers: [...providers], parent: this.injector });
    // An injector made by hand isn't destroyed along with the component, so services inside it
    // would never get their destroy hooks without this.
    this.destroyRef.onDestroy(() => injector.destroy());
    this.strategy.set(injector.get(type));
  }

  private end(orderId: Identifier, strategy: CheckoutStrategy): void {
    // Read before strategy.finish() runs, so the confirmation doesn't depend on what finishing
    // leaves of the status.
    const { coupon, guestCustomerDetails } = strategy.status().checkoutData;
    const guestToken = guestCustomerDetails?.guestCustomerToken;
    const context = this.context() ?? 'products';
    strategy.finish();
    const { isLeft } = this.placing;
    const tellHost = this.orderPlacedCallback();
    // Only a store site without a callback, outside the app and with the shopper still here, moves
    // to the confirmation page. All other cases go on below and stay on this page.
    if (!isLeft && !tellHost && !this.appMode && isStoreSite()) {
      leavePage(
        orderConfirmationPage({
          'order-id': orderId,
          'order-context-type': context,
          'guest-customer-token': guestToken,
        }),
      );
      return;
    }
    const purchase = { id: orderId, context, guestToken, coupon };
    // Kept before any screen is told about the order, so a confirmation that needs the guest's
    // token can already find it.
    if (guestToken) keepGuestToken(orderId, guestToken);
    this.purchaseEnd.renewPage(purchase);
    // The token and the page renewal above are still dealt with, but no screen is opened for a
    // shopper who has gone elsewhere.
    if (isLeft) return;
    // Until the next screen is there, this one says that the order is placed. It is made anew for the next order.
    if (tellHost) tellHost(purchase);
    else if (this.appMode) this.purchaseEnd.open(orderId, context);
    else this.placed.emit(purchase);
  }
}
