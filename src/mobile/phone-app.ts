import { ApplicationRef, EnvironmentInjector, Injectable, createComponent, inject } from '@angular/core';
import { loadPatiently } from '../shared/load-patiently';
import { SpinnerService } from '../kit/dialogs/spinner.service';
import { MessageService } from '../kit/messages/message.service';
import { StorageService } from '../kit/storage/storage.service';
import { publishWindowClasses } from '../kit/window-classes/window-classes';
import { ScreenHistory, States } from '../screens';
import { Logger } from '../shared/logger';
import { nativeBridge } from '../shared/native-bridge';
import { registerRemote } from '../shared/remote-functions';
import { settings } from '../shared/settings';
import type { AppServices, Sender, WidgetNamespace } from '../shared/window';
import { AppSession } from './app-session';
import { AppShellComponent } from './app-shell.component';
import { BackButton } from './native/back-button';
import { CordavaMessageService } from './native/cordava-message.service';
import { CordavaService } from './native/cordava.service';
import { OutsideActions } from './native/outside-actions';
import { PushService } from './native/push.service';
import { AppActionsService } from './navigation/app-actions.service';
import { rowOf } from './navigation/app-screen';
import { CartBridge } from './navigation/cart-bridge';
import { CheckoutRoad } from './navigation/checkout-road';
import { NavigationGuard } from './navigation/navigation-guard';
import { PageExits } from './navigation/page-exits';
import { phoneScreens } from './navigation/phone-screens';
import { ProductsNavigationService } from './navigation/products-navigation.service';
import { AppConfigService } from './shell/app-config.service';
import { AppPreview } from './shell/app-preview';
import { InitAppService } from './shell/init-app.service';
import { writeLoaderConfiguration } from './shell/loader-configuration';
import { MainController } from './shell/main-controller';
import { MultiStoreAppService, rememberedStore } from './shell/multi-store-app.service';
import { OfflineService } from './shell/offline.service';
import { SessionKeeper } from './shell/session-keeper';
import { UnansweredPayment } from './shell/unanswered-payment';

interface ServedRequest {
  readonly method: string;
  readonly url: string;
  readonly data?: unknown;
  readonly bypass_key?: boolean;
  readonly patience?: number;
}

/** The phone's picture stands before the app until there is something to see, and no longer than this. */
const LONGEST_SPLASH_MS = 3000;
const SHORTEST_SPLASH_MS = 500;
/** From then on one sees that the app is waiting for an answer. */
const SLOW_MS = 1000;
const LONGEST_ANSWER_MS = 120_000;
const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

/** A slow phone is busy drawing for a while. Some don't tell when they have done it. */
const whenIdle = () =>
  'requestIdleCallback' in window
    ? new Promise((resolve) => window.requestIdleCallback(resolve, { timeout: LONGEST_SPLASH_MS }))
    : wait(SLOW_MS);

/** The phone app on its page: in which order it comes alive, and what the phone and the elements ask of it. */
@Injectable({ providedIn: 'root' })
export class PhoneApp {
  private readonly actions = inject(AppActionsService);
  private readonly application = inject(ApplicationRef);
  private readonly backButton = inject(BackButton);
  private readonly cartBridge = inject(CartBridge);
  private readonly config = inject(AppConfigService);
  private readonly injector = inject(EnvironmentInjector);
  private readonly exits = inject(PageExits);
  private readonly guard = inject(NavigationGuard);
  private readonly history = inject(ScreenHistory);
  private readonly initApp = inject(InitAppService);
  private readonly main = inject(MainController);
  private readonly navigation = inject(ProductsNavigationService);
  private readonly offline = inject(OfflineService);
  private readonly outside = inject(OutsideActions);
  private readonly phone = inject(CordavaService);
  private readonly keeper = inject(SessionKeeper);
  private readonly session = inject(AppSession);
  private readonly push = inject(PushService);
  private readonly preview = inject(AppPreview);
  private readonly road = inject(CheckoutRoad);
  private readonly spinner = inject(SpinnerService);
  private readonly states = inject(States);
  private readonly storage = inject(StorageService);
  private readonly stores = inject(MultiStoreAppService);

  async start(): Promise<void> {
    this.storage.initWebMobile();
    this.publish();
    this.phone.serveWindows();
    this.push.publish();
    if (nativeBridge()?.dialogs) this.injector.get(MessageService).initWith(this.injector.get(CordavaMessageService));
    const configuration = this.config.initConfig();
    // Most apps show the store that they showed last, so nobody waits for one answer after the other.
    this.initApp.expect(rememberedStore() ?? settings.appMerchantId);
    const slow = setTimeout(() => this.spinner.start(LONGEST_ANSWER_MS), SLOW_MS);
    void wait(LONGEST_SPLASH_MS).then(() => this.phone.hideSplash());
    const isConfigured = await configuration;
    clearTimeout(slow);
    this.spinner.stop();

    const hasStore = isConfigured && (!this.stores.isMultiStoreApp() || this.stores.initMultiStore());
    const first = hasStore ? 'core.views' : isConfigured ? 'multistore.main' : 'systemDown';
    this.states.register(...phoneScreens(this.config.appInformation()));
    // Whatever the address says, the app begins with its first screen.
    this.states.guard(({ from, to }) => (from || to === first ? undefined : { name: first }));
    this.guard.follow();
    this.history.follow();
    this.states.onTransition(({ to }) => {
      // What was ordered can't be ordered again: back leads to where the shopping began.
      if (rowOf(this.states, to).role !== 'confirmation') return;
      while (rowOf(this.states, this.history.previous?.name).role === 'checkout') this.history.removePrevious();
    });
    this.session.start();
    this.keeper.follow();
    this.actions.serve();
    this.cartBridge.serve();
    this.backButton.follow();
    this.exits.follow();
    this.offline.init();
    this.showShell();
    this.states.start();
    if (hasStore) this.injector.get(UnansweredPayment);
    const drawn = this.hideSplash();
    this.main.onOpened = () => void drawn.then(() => this.afterFirstScreen());
    if (!isConfigured) return this.offline.systemIsDown(() => this.config.askForConfig());
    // A customer who still has to pick a store sees what he has at the first one meanwhile.
    const opened = hasStore ? this.main.init() : writeLoaderConfiguration(this.config.appInformation());
    window.dispatchEvent(new Event('QZ_ostrelWidgetReady'));
    // A tapped message may have picked the store.
    if (!hasStore) this.outside.openWaiting();
    await opened;
  }

  /** What the elements, older scripts and a page around the app may ask for. */
  private publish(): void {
    const widget = (window.ostrelWidget ??= {});
    Object.assign((widget.appServices ??= {}), {
      // Scripts cover the app with it while somebody signs in.
      appSpinner: this.spinner,
      googleClientId: settings.googleAuthClientId,
      isAppPlatform: (name) => this.phone.isPlatform(name),
      systemIsDown: () => this.offline.systemIsDown(),
      sequenceAppPostLogout: () => this.session.afterSignOut(),
      goBack: () => this.navigation.goBack(),
      setAppTitle: (title) => this.setTitle(title),
    } satisfies AppServices);
    widget.getTickets = ({ merchantId, context, contextId }) => this.road.buy(context, contextId, { merchantId });
    widget.appConfigService = this.config as WidgetNamespace['appConfigService'];
    widget.initAppService = this.initApp;
    registerRemote('SDK_doJSON', ({ method, url, data, bypass_key, patience }: ServedRequest, { source }: Sender) =>
      // With the customer's session, so for nobody else.
      source === window
        ? window.VornNet?._doJSON?.(method, url, data, bypass_key, patience)
        : Promise.reject({ description: 'Only the app itself may send requests' }),
    );
    publishWindowClasses(this.injector, { AppActionsService });
    this.preview.serve();
  }

  private setTitle(title: string): void {
    if (this.states.current().name !== 'core.views') this.states.setTitle(title);
  }

  /** On an element of its own: a component empties the one that it is given. */
  private showShell(): void {
    const hostElement = document.createElement('div');
    document.body.prepend(hostElement);
    const shell = createComponent(AppShellComponent, { environmentInjector: this.injector, hostElement });
    this.application.attachView(shell.hostView);
  }

  /** Messages, reports and the store's popups: nobody waits for them. */
  private async afterFirstScreen(): Promise<void> {
    try {
      await this.initApp.contentLoaded;
      await whenIdle();
      const { MobileAppService } = await loadPatiently(() => import('./shell/mobile-app.service'));
      this.injector.get(MobileAppService).initClient();
    } catch (failure) {
      Logger.error('[PhoneApp] What follows the first screen could not be loaded', failure);
    }
  }

  private async hideSplash(): Promise<void> {
    await wait(SHORTEST_SPLASH_MS);
    await Promise.race([this.application.whenStable(), wait(LONGEST_SPLASH_MS)]);
    this.phone.hideSplash();
  }
}
