import { ApplicationRef, EnvironmentInjector, Injectable, createComponent, inject } from '@angular/core';
import { GlobalConfigInitializer } from '../core/configuration/global-config-initializer';
import type { RawGlobalConfig } from '../core/configuration/global-config';
import { CustomerManager } from '../core/customer/customer-manager';
import { DialogOpener } from '../core/dialogs/dialog-opener';
import type { ProductRecord } from '../core/models/product';
import { VornNetService } from '../core/rest/vorn-net.service';
import { ScreenHistory, SideMenu, States } from '../screens';
import { nativeBridge } from '../shared/native-bridge';
import { registerRemote } from '../shared/remote-functions';
import { restPath } from '../shared/rest-path';
import { settings } from '../shared/settings';
import { AppShellComponent } from './app-shell.component';
import { PHONE_SCREENS } from './navigation/phone-screens';

interface AppAction {
  readonly action: string;
  readonly params?: unknown;
}

/** The phone app on its page: in which order it comes alive, and what the phone and the elements ask of it. */
@Injectable({ providedIn: 'root' })
export class PhoneApp {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly configuration = inject(GlobalConfigInitializer);
  private readonly customers = inject(CustomerManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly history = inject(ScreenHistory);
  private readonly menu = inject(SideMenu);
  private readonly network = inject(VornNetService);
  private readonly states = inject(States);

  async start(): Promise<void> {
    (window.ostrelWidgetLoaderConfig ??= {}).currentMerchantId = settings.appMerchantId;
    await this.loadConfiguration();
    this.states.register(...PHONE_SCREENS);
    // Whatever the address says, the app begins at home.
    this.states.guard(({ from, to }) => (from || to === 'core.views' ? undefined : { name: 'core.views' }));
    this.history.follow();
    this.followCustomer();
    registerRemote('App_performAction', ({ action, params }: AppAction) => this.perform(action, params));
    document.addEventListener('backbutton', () => this.goBack());
    this.show();
    this.states.start();
    window.dispatchEvent(new Event('QZ_ostrelWidgetReady'));
    nativeBridge()?.splash?.hide();
  }

  private async loadConfiguration(): Promise<void> {
    const raw = await this.network.getJSON<RawGlobalConfig>(restPath`app_data/${settings.appBundleId}.json`);
    window.qzRawGlobalConfig = { ...raw, isMobileApp: true };
    this.configuration.initializeIfPossible();
  }

  /** An element of its own: a component empties the one that it is given. */
  private show(): void {
    const hostElement = document.createElement('div');
    document.body.prepend(hostElement);
    const shell = createComponent(AppShellComponent, { environmentInjector: this.environmentInjector, hostElement });
    this.application.attachView(shell.hostView);
  }

  /** Kept screens hold what they showed the customer before: his orders, his addresses, his coupon. */
  private followCustomer(): void {
    let shownTo = this.customers.getCustomer().id;
    this.customers.onChange(
      ({ id }) => {
        const isOther = Boolean(shownTo) && id !== shownTo;
        shownTo = id;
        if (isOther) this.states.go('core.views', {}, { renew: 'all', replace: true });
      },
      false,
      true,
    );
  }

  private perform(action: string, params: unknown): void {
    if (action === 'openProduct') this.states.go('core.product', { product: params as ProductRecord });
  }

  private goBack(): void {
    if (this.dialogs.closeTop()) return;
    if (this.menu.isOpen()) this.menu.toggle(false);
    else if (!this.history.back()) nativeBridge()?.exitApp?.();
  }
}
