import { Injectable, inject } from '@angular/core';
import { lastValueFrom } from 'rxjs';
import { Logger } from '../../shared/logger';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { ToastService } from '../feedback/toast.service';
import type { CustomerManager } from './customer-manager';

interface OneTapMessage {
  readonly key?: string;
  readonly token?: string;
}

/**
 * The place where Google's one-tap prompt would start. It is not offered: nothing injects its frame or listens to it
 * as long as `init` is empty.
 */
@Injectable({ providedIn: 'root' })
export class GoogleOneTapAuthService {
  private readonly config = inject(ConfigManagerService);
  private readonly toasts = inject(ToastService);

  /** Called whenever a load finds nobody signed in. */
  // eslint-disable-next-line @typescript-eslint/no-empty-function
  init(_customers: CustomerManager): void {}

  injectIframe(): void {
    const frame = document.createElement('iframe');
    frame.id = 'google-one-tap-auth-iframe';
    frame.style.display = 'none';
    const client = encodeURIComponent(this.config.googleAuthClientId);
    frame.src = `${this.widgetHost}/google_one_tap_login.html?googleClientId=${client}`;
    document.body.append(frame);
  }

  /** Signs in the account that the customer chose in the frame's prompt. */
  async handleMessage(event: MessageEvent<OneTapMessage | undefined>, customers: CustomerManager): Promise<void> {
    const { key, token } = event.data ?? {};
    if (event.origin !== new URL(this.widgetHost).origin || key !== 'googleOneTapAuthSuccess' || !token) return;
    try {
      const customer = await lastValueFrom(customers.googleSignIn(token, this.config.actualEntity?.id, ''));
      await customers.afterCustomerSignIn(customer);
    } catch (failure) {
      Logger.error('handleAuthError', failure);
      this.toasts.error('error signing in, please try again');
    }
  }

  private get widgetHost(): string {
    return window.ostrelWidget?.hostName || window.location.origin;
  }
}
