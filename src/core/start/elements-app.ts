import { EnvironmentInjector, Injectable, inject } from '@angular/core';
import { ELEMENTS_THERE } from '../../shared/elements-there';
import { Logger } from '../../shared/logger';
import { serveModules } from '../../shared/page-modules';
import { afterPageLoad } from '../../shared/page-elements';
import { isUnderTestRunner } from '../../shared/test-runner';
import type { WidgetNamespace } from '../../shared/window';
import { AnalyticsManager } from '../analytics/analytics-manager';
import { CartManager } from '../cart/cart-manager';
import { CartService } from '../cart/cart.service';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { GlobalConfigInitializer } from '../configuration/global-config-initializer';
import { CustomerManager } from '../customer/customer-manager';
import { defineElements } from '../elements/element-registry';
import { ELEMENTS } from '../elements/element-table';
import { loadPatiently } from '../../shared/load-patiently';
import { VornNetService } from '../rest/vorn-net.service';
import { later } from '../state/later';
import { ElementColorScheme } from '../style/element-color-scheme';
import { StyleUtil } from '../style/style-util';
import { BrowserUtil } from '../utilities/browser-util';
import { ModalInitiatorService } from './modal-initiator.service';
import { startPageModule } from './page-modules';
import type { PublishedElements } from './published';

const READY = 'QZ_ostrelWidgetReady';

interface StandaloneAction {
  readonly action: string;
  readonly params?: unknown;
}

/**
 * The component build on one page: its services, what it publishes on the window, and the order in which it comes
 * alive on the hosted storefront, on a merchant's site and in the phone app.
 */
@Injectable({ providedIn: 'root' })
export class ElementsApp {
  private readonly injector = inject(EnvironmentInjector);
  private readonly configuration = inject(GlobalConfigInitializer);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly analytics = inject(AnalyticsManager);
  private readonly modals = inject(ModalInitiatorService);
  private readonly cart = inject(CartService);
  private readonly carts = inject(CartManager);
  private readonly network = inject(VornNetService);

  /** A page that neither has the widget layer nor says so is treated as one that runs without it. */
  private readonly alone = Boolean(window.ostrelRunningWithoutInfra) || !window.ostrelWidget;
  /** Whether the page is being told that all is ready from here, which is no news here. */
  private isAnnouncing = false;

  start(): void {
    this.exposeToTestRunner();
    this.customers.follow(({ merchant }) => void (merchant?.id != null && this.followSupplyLink()), true);
    this.publish();
    if (this.alone) this.standIn();
    window.addEventListener(READY, () => this.ready());
    // The widget layer may have been ready before anyone here could hear it.
    if (!this.alone && window.ostrelWidget?.['isReady']) this.ready();
    defineElements(ELEMENTS, this.injector);
    serveModules((name) => startPageModule(name, this.injector));
    afterPageLoad(() => void this.startLate());
  }

  /** A page that asks for another start gets what it can see of one: its configuration read again, and a session. */
  restart(): void {
    this.configuration.initializeIfPossible();
    if (this.alone) this.standIn();
  }

  private async startLate(): Promise<void> {
    const { startLate } = await loadPatiently(() => import('./late-start'));
    // The page can be gone by then.
    if (!this.injector.destroyed) startLate(this.injector);
  }

  private ready(): void {
    if (this.isAnnouncing) return;
    if (!this.alone && (window.parent === window || isUnderTestRunner())) this.publish();
    if (this.config.actualEntity) void this.startAppSession();
  }

  /** The phone app follows the customer from store to store; what does so must listen before the session starts. */
  private async startAppSession(): Promise<void> {
    if (this.config.isMobileApp) {
      await import('../../account/phone-app/omni-app.service').then(
        ({ OmniAppService }) => this.injector.get(OmniAppService),
        (failure: unknown) => Logger.error('[ElementsApp] The store switch could not be loaded', failure),
      );
    }
    await this.customers.init();
  }

  /** Only a business has terms with the store. The service follows the customer from its creation on. */
  private followSupplyLink(): Promise<unknown> {
    return import('../../kit/supply-link/entity-metadata.service').then(
      ({ EntityMetadataService }) => this.injector.get(EntityMetadataService),
      (failure: unknown) => Logger.error('[ElementsApp] The terms of the business could not be loaded', failure),
    );
  }

  private perform({ action, params }: StandaloneAction): void {
    import('../../kit/actions/element-actions.service')
      .then((module) => this.injector.get(module.ElementActionsService).performStandAloneAction(action, params))
      .catch((failure: unknown) => Logger.error(`[ElementsApp] The action ${action} failed`, failure));
  }

  /** Does what the widget layer would have done: says that all is ready and starts the customer's session, once. */
  private standIn(): void {
    this.isAnnouncing = true;
    window.dispatchEvent(new CustomEvent(READY));
    this.isAnnouncing = false;
    window.ostrelWidgetReady?.();
    void this.customers.init();
  }

  private publish(): void {
    window.ostrelElements ??= this.services();
    if (this.alone) {
      const widget = (window.ostrelWidget ??= {});
      Object.assign((widget.utils ??= {}), {
        setSDKClientOrigin: (origin: string) => {
          window.ostrelWidgetLoaderConfig!.clientOrigin = origin;
        },
        remote_function: { call: () => undefined, register: () => undefined },
        color_scheme: ElementColorScheme,
        convertColorScheme: ElementColorScheme.convertColorScheme,
      });
    }
    const widget: WidgetNamespace | undefined = window.ostrelWidget;
    if (!widget) return;
    widget.configManager ??= this.config;
    widget.customerManager ??= this.customers;
    widget.analyticsManager ??= this.analytics;
    window.dispatchEvent(new CustomEvent(ELEMENTS_THERE));
  }

  private services(): PublishedElements {
    return {
      payments: {
        paymentMethods: later(async () =>
          this.injector.get((await import('../../payments/payment-methods.service')).PaymentMethodsService),
        ),
      },
      utils: {
        styleUtil: StyleUtil,
        browserUtil: BrowserUtil,
        color_scheme: ElementColorScheme,
        convertColorScheme: ElementColorScheme.convertColorScheme,
      },
      cartManager: this.carts,
      cartService: this.cart,
      modalInitiator: this.modals,
      analyticsManager: this.analytics,
      initializeConfigManger: this.configuration,
      customerManager: this.customers,
      customerService: later(async () =>
        this.injector.get((await import('../../account/customer/customer.service')).CustomerService),
      ),
      vornNet: this.network,
      load: async (name) => (await import('./load-part')).loadPart(name, this.injector) as never,
      triggerStandaloneAction: (request: StandaloneAction) => {
        if (Object.keys(request).length) this.perform(request);
      },
    };
  }

  private exposeToTestRunner(): void {
    if (!isUnderTestRunner()) return;
    Object.assign((window.qzExposed ??= {}), { customerService: this.customers, vornNet: this.network });
  }
}
