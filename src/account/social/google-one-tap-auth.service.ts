/*
 * Signs a customer in with the token that a hidden frame of the widget host sends by message.
 * Listening begins when the service is created and ends when it is destroyed, whereas the frame is
 * added only by a call to injectIframe. A failed sign-in is logged and shown as a toast.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ToastService } from '../../core/toasts/toast.service';
import { widgetHost } from '../../shared/assets';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import type { OneTapSuccess } from './social-messages';

const FRAME = 'google-one-tap-auth-iframe';

/** Google's own prompt above the page, for pages whose scripts ask for it. Nothing here does. */
@Injectable({ providedIn: 'root' })
export class GoogleOneTapAuthService {
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly toasts = inject(ToastService);

  constructor() {
    // Held in a constant because removing a listener takes the very function that was added.
    const listener = (event: MessageEvent<Partial<OneTapSuccess> | null>) => void this.signIn(event);
    window.addEventListener('message', listener);
    inject(DestroyRef).onDestroy(() => window.removeEventListener('message', listener));
  }

  injectIframe(): void {
    // The element's id marks the frame as present, so repeated calls add it just once.
    if (document.getElementById(FRAME)) return;
    const frame = document.createElement('iframe');
    frame.id = FRAME;
    frame.style.display = 'none';
    frame.src = `${widgetHost()}/google_one_tap_login.html?googleClientId=${encodeURIComponent(this.config.googleAuthClientId)}`;
    document.body.append(frame);
  }

  /** The account that the customer chose in the prompt. */
  private async signIn({ origin, data }: MessageEvent<Partial<OneTapSuccess> | null>): Promise<void> {
    const { key, token } = data ?? {};
    // Other windows and scripts can post messages here too, so the origin is compared before the
    // token is used. What doesn't fit is dropped silently, as it may be meant for another
    // listener.
    if (origin !== new URL(widgetHost()).origin || key !== 'googleOneTapAuthSuccess' || !token) return;
    try {
      const customer = await this.customers.googleSignIn(token, this.config.actualEntity?.id, '');
      await this.customers.afterCustomerSignIn(customer);
    } catch (failure) {
      Logger.error('handleAuthError', errorText(failure));
      this.toasts.error('error signing in, please try again');
    }
  }
}
