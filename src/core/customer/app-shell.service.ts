/*
 * Passes requests from elements on to the phone app's shell, its native bridge and its logins.
 * Most members are wrapped in `mobileAppOnly`, which makes them answer undefined outside the app.
 * The shell is looked up at each call, and a function it lacks is skipped.
 */
import { Injectable, inject } from '@angular/core';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';
import type { ThingToBuy } from '../../shared/purchase-kinds';
import type { AppServices } from '../../shared/window';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { mobileAppOnly } from './mobile-app-only';

/** What elements ask of the phone app around them: its shell and the logins of the phone. Elsewhere nothing happens. */
@Injectable({ providedIn: 'root' })
export class AppShellService {
  private readonly config = inject(ConfigManagerService);

  get appServices(): AppServices | undefined {
    return window.ostrelWidget?.appServices;
  }

  get googleClientId(): string {
    return this.appServices?.googleClientId ?? '';
  }

  /**
   * Outside the app this gives undefined and not false, so test it for truth.
   */
  readonly isNativeApp = mobileAppOnly(() => Boolean(nativeBridge()));

  readonly setAppTitle = mobileAppOnly((title: string) => this.appServices?.setAppTitle?.(title));

  readonly sequenceAppPostLogout = mobileAppOnly(() => this.appServices?.sequenceAppPostLogout?.());

  readonly updateAppCustomer = mobileAppOnly((customer: object) => this.appServices?.updateAppCustomer?.(customer));

  readonly goBack = mobileAppOnly(() => this.appServices?.goBack?.());

  readonly isAppPlatform = mobileAppOnly((platform: string) => this.appServices?.isAppPlatform?.(platform));

  readonly setAppSpinnerState = mobileAppOnly((on: boolean) => {
    const spinner = this.appServices?.appSpinner;
    if (on) spinner?.start();
    else spinner?.stop();
  });

  /** Opens the phone's own login. Its answer differs from provider to provider. */
  readonly socialLoginWith = mobileAppOnly(
    (provider: string, onSuccess: (answer: never) => void, onFailure?: (reason: unknown) => void) => {
      // The second handler covers a failed loading of the module alone; an error thrown by
      // `phoneLogin` does not reach it.
      import('./phone-login').then(
        ({ phoneLogin }) => phoneLogin(provider, onSuccess, this.googleClientId, onFailure),
        (failure: unknown) => {
          Logger.error(`[AppShellService] ${provider} login could not be loaded:`, failure);
          onFailure?.(failure);
        },
      );
    },
  );

  getTickets(wanted: ThingToBuy): void {
    // Not wrapped like the others, so it asks the configuration itself.
    if (this.config.isMobileApp) window.ostrelWidget?.getTickets?.(wanted);
  }
}
