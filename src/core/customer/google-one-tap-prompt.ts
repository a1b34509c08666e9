/*
 * Adds a hidden iframe with the widget host's login page and turns the message that comes back
 * into a sign-in. Both halves depend on widgetHost(): it gives the frame's address and the one
 * origin whose messages count. The token is exchanged for a customer record, which the session
 * then takes over.
 */
import { widgetHost } from '../../shared/assets';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import type { ConfigReader } from '../configuration/config-reader';
import type { ToastService } from '../toasts/toast.service';
import type { CustomerManager } from './customer-manager';

export interface OneTapMessage {
  readonly key?: string;
  readonly token?: string;
}

export function injectPrompt(config: ConfigReader): void {
  const frame = document.createElement('iframe');
  frame.id = 'google-one-tap-auth-iframe';
  frame.style.display = 'none';
  frame.src = `${widgetHost()}/google_one_tap_login.html?googleClientId=${encodeURIComponent(config.googleAuthClientId)}`;
  document.body.append(frame);
}

/** Signs in the account that the customer chose in the frame's prompt. */
export async function answerPrompt(
  { origin, data }: MessageEvent<OneTapMessage | undefined>,
  customers: CustomerManager,
  config: ConfigReader,
  toasts: ToastService,
): Promise<void> {
  const { key, token } = data ?? {};
  // Window messages can come from any frame or script, so others are dropped silently, without a
  // toast.
  if (origin !== new URL(widgetHost()).origin || key !== 'googleOneTapAuthSuccess' || !token) return;
  try {
    const customer = await customers.googleSignIn(token, config.actualEntity?.id, '');
    // Awaited inside the try, so that a failure while taking over the customer is also logged and
    // shown.
    await customers.afterCustomerSignIn(customer);
  } catch (failure) {
    Logger.error('handleAuthError', errorText(failure));
    toasts.error('error signing in, please try again');
  }
}
