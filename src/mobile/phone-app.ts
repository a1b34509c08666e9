import {
  ApplicationRef,
  type ComponentRef,
  EnvironmentInjector,
  Injectable,
  type Type,
  createComponent,
  inject,
} from '@angular/core';
import { GlobalConfigInitializer } from '../core/configuration/global-config-initializer';
import type { RawGlobalConfig } from '../core/configuration/global-config';
import { DialogOpener } from '../core/dialogs/dialog-opener';
import { VornNetService } from '../core/rest/vorn-net.service';
import { OfflinePageComponent, SystemDownPageComponent } from '../engagement';
import { SpinnerService } from '../kit/dialogs/spinner.service';
import { StorageService } from '../kit/storage/storage.service';
import { ScreenHistory, SideMenu, States } from '../screens';
import { Logger } from '../shared/logger';
import { nativeBridge } from '../shared/native-bridge';
import { restPath } from '../shared/rest-path';
import { settings } from '../shared/settings';
import type { AppServices } from '../shared/window';
import { AppSession } from './app-session';
import { AppShellComponent } from './app-shell.component';
import { AppActions } from './navigation/app-actions';
import { phoneScreens } from './navigation/phone-screens';

const CHECKOUTS = ['checkout', 'paymentForm', 'unifiedCheckout'];

/** The phone app on its page: in which order it comes alive, and what the phone and the elements ask of it. */
@Injectable({ providedIn: 'root' })
export class PhoneApp {
  private readonly actions = inject(AppActions);
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly configuration = inject(GlobalConfigInitializer);
  private readonly dialogs = inject(DialogOpener);
  private readonly history = inject(ScreenHistory);
  private readonly menu = inject(SideMenu);
  private readonly network = inject(VornNetService);
  private readonly session = inject(AppSession);
  private readonly spinner = inject(SpinnerService);
  private readonly states = inject(States);
  private readonly storage = inject(StorageService);

  async start(): Promise<void> {
    (window.ostrelWidgetLoaderConfig ??= {}).currentMerchantId = settings.appMerchantId;
    this.storage.initWebMobile();
    this.serveElements();
    await this.loadConfiguration();
    this.states.register(...phoneScreens());
    // Whatever the address says, the app begins at home.
    this.states.guard(({ from, to }) => (from || to === 'core.views' ? undefined : { name: 'core.views' }));
    this.history.follow();
    this.states.onTransition(({ to }) => {
      // What was ordered can't be ordered again: back leads to where the shopping began.
      while (to === 'unifiedConfirmation' && CHECKOUTS.includes(this.history.previous?.name ?? '')) {
        this.history.removePrevious();
      }
    });
    this.session.start();
    this.actions.serve();
    document.addEventListener('backbutton', () => this.goBack());
    this.show(AppShellComponent);
    this.states.start();
    window.dispatchEvent(new Event('QZ_ostrelWidgetReady'));
    nativeBridge()?.splash?.hide();
  }

  private serveElements(): void {
    const services = ((window.ostrelWidget ??= {}).appServices ??= {});
    Object.assign(services, {
      // They cover the app while somebody signs in.
      appSpinner: this.spinner,
      googleClientId: settings.googleAuthClientId,
      isAppPlatform: (name) => name.toLowerCase() === nativeBridge()?.platform?.toLowerCase(),
      systemIsDown: () => this.states.go('systemDown'),
    } satisfies AppServices);
  }

  /** Without the store's configuration there is nothing to show but that it is missing. */
  private async loadConfiguration(): Promise<void> {
    try {
      const raw = await this.network.getJSON<RawGlobalConfig>(restPath`app_data/${settings.appBundleId}.json`);
      window.qzRawGlobalConfig = { ...raw, isMobileApp: true };
      this.configuration.initializeIfPossible();
    } catch (failure) {
      Logger.error('[PhoneApp] The configuration could not be loaded', failure);
      await this.anotherTry();
      await this.loadConfiguration();
    }
  }

  /** Stands in the place of the app until the customer wants to begin again. */
  private async anotherTry(): Promise<void> {
    let page: ComponentRef<unknown> | undefined;
    await new Promise<void>((again) => {
      page = navigator.onLine
        ? this.show(SystemDownPageComponent, { resetAppCallback: again })
        : this.show(OfflinePageComponent, { checkConnectionCallback: () => navigator.onLine && again() });
      window.addEventListener('online', () => again(), { once: true });
      nativeBridge()?.splash?.hide();
    });
    page?.destroy();
  }

  /** On an element of its own: a component empties the one that it is given. */
  private show<C>(component: Type<C>, inputs: Readonly<Record<string, unknown>> = {}): ComponentRef<C> {
    const hostElement = document.createElement('div');
    document.body.prepend(hostElement);
    const shown = createComponent(component, { environmentInjector: this.environmentInjector, hostElement });
    for (const [name, value] of Object.entries(inputs)) shown.setInput(name, value);
    this.application.attachView(shown.hostView);
    return shown;
  }

  private goBack(): void {
    if (this.dialogs.closeTop()) return;
    if (this.menu.isOpen()) this.menu.toggle(false);
    else if (!this.history.back()) nativeBridge()?.exitApp?.();
  }
}
