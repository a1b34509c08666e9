/*
 * Runs a wallet payment in a pop-up window and turns its result into a payment method. The order
 * is checked first, then its lines and this page's origin travel to the pop-up in the address.
 * From there on the two windows exchange messages: the pop-up says that it is ready, gets the
 * gateway's session data in return, and ends with a nonce, a cancellation or its closing. Whatever
 * comes first settles the payment, and the listener, the timer and the window go with it.
 */
import { Injectable, inject } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { CustomerModel } from '../../core/models/customer';
import type { PriceDescriptor } from '../../core/rest/answers';
import { Refusal } from '../../core/rest/request-outcome';
import { costsAnything, totalLine } from '../../kit/price-lines/price-lines';
import { widgetHost } from '../../shared/assets';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { PaymentMethod } from '../../shared/payment-method';
import { PaymentGatewayService } from '../gateways/payment-gateway.service';
import {
  PAYMENT_DATA,
  WALLETS,
  type PaymentData,
  type WalletPopupMessage,
  type WalletType,
  encodePaymentData,
  parseMessage,
} from './wallet-protocol';

const SIZE = 600;
const LOOK_MS = 100;
/** Details below another line. */
const DETAIL = '•';

/**
 * Keyed by the type of the message that ends the wait. A wallet's message without a nonce has no
 * entry here, so it gets the text for an unknown result.
 */
const ENDINGS: Readonly<Record<string, string>> = {
  closed: 'Payment window closed, please try again',
  cancel: 'Payment canceled, please try again',
};

/** Over the middle of the browser's window. In a frame of another site only the frame's own is known. */
function place(): string {
  let { outerWidth, outerHeight, screenX, screenY } = window;
  // Reading the size of a foreign top window throws at the first property, before anything is
  // assigned, so all four values stay those of the frame.
  try {
    ({ outerWidth, outerHeight, screenX, screenY } = window.top ?? window);
  } catch {
    // The page around this one belongs to somebody else.
  }
  // Half the browser's height, moved by its place on the screen, less half the pop-up: 1000 high
  // at 50 gives 500 + 50 - 300 = 250.
  const top = outerHeight / 2 + screenY - SIZE / 2;
  const left = outerWidth / 2 + screenX - SIZE / 2;
  const bars = ['toolbar', 'location', 'directories', 'status', 'menubar', 'scrollbars', 'resizable', 'copyhistory'];
  return [...bars.map((bar) => `${bar}=no`), `width=${SIZE},height=${SIZE},top=${top},left=${left}`].join(',');
}

/** Lets the customer pay with Google Pay or Apple Pay, in a small window of the widget host. */
@Injectable({ providedIn: 'root' })
export class WalletPaymentsService {
  private readonly config = inject(SellerConfig);
  private readonly gateways = inject(PaymentGatewayService);

  /**
   * Call it in the customer's click, or the browser keeps the window shut. Gives a payment for exactly the total of the
   * lines, or fails with a sentence.
   */
  async initiateWalletPayment(
    lines: readonly PriceDescriptor[] | undefined,
    customer: CustomerModel,
    walletType: WalletType,
    guestToken?: string,
  ): Promise<PaymentMethod> {
    const gateway = this.config.currentPaymentGatewayName ?? '';
    if (!PaymentMethod.WALLET_GATEWAYS.includes(gateway)) throw new Refusal('Current payment gateway is not supported');
    if (!lines?.length) throw new Refusal('Order details are not ready yet, please try again');

    // Lines without a total pass this check; only a total that costs nothing is refused here.
    if (totalLine(lines) && !costsAnything(lines)) {
      throw new Refusal(
        `There is nothing left to pay with ${WALLETS[walletType]}. Please choose another payment method`,
      );
    }

    // Nothing may be awaited between the start of this method and `window.open`, or the call would
    // no longer belong to the click.
    const data = encodePaymentData(this.paymentData(lines, walletType));
    const address = `${widgetHost()}/unified_payments_${gateway}.html?${PAYMENT_DATA}=${data}`;
    const popup = window.open(address, 'Complete your Order', place());
    if (!popup) throw new Refusal('Your browser did not open the payment window. Please allow it to, and try again');
    const session = () => this.gateways.getGatewaySessionParams(customer, gateway, guestToken);
    const { type, nonce } = await this.follow(popup, session);
    const sender = customer.isGuestCustomerCheckout ? { id: 'guest-checkout-payment-sender-id' } : customer;
    return type === 'google_pay'
      ? PaymentMethod.createGooglePay(sender, gateway, nonce)
      : PaymentMethod.createApplePay(sender, gateway, nonce);
  }

  private paymentData(lines: readonly PriceDescriptor[], wallet_type: WalletType): PaymentData {
    // Details stay behind. Values become text because the pop-up strips the dollar sign and commas
    // from the total with string methods, and it addresses its messages to `origin`.
    return {
      price_descriptors: lines
        .filter(({ title }) => !title.startsWith(DETAIL))
        .map(({ key, title, value }) => ({ key, title, value: String(value) })),
      wallet_type,
      timestamp: new Date().toISOString(),
      merchant_name: this.config.currentMerchant?.name,
      site_name: this.config.config?.siteName,
      origin: window.location.origin,
    };
  }

  /** Until the first result, cancellation or closing. */
  private follow(popup: Window, session: () => Promise<unknown>): Promise<{ type: WalletType; nonce: string }> {
    // Messages name their sender by bare origin, so a path in the host's address has to go before
    // the two are compared.
    const host = new URL(widgetHost(), document.baseURI).origin;
    const end = new AbortController();
    return new Promise<{ type: WalletType; nonce: string }>((resolve, reject) => {
      // Notices a window that went away without a word. Once the promise is settled, a further
      // `reject` or `resolve` changes nothing.
      const looking = setInterval(() => {
        if (popup.closed) reject(new Refusal('Payment window was closed, please try again'));
      }, LOOK_MS);
      end.signal.addEventListener('abort', () => clearInterval(looking));

      // The session is fetched only when the pop-up asks, as a message sent before it listens
      // would be lost. A failure here ends the payment.
      const answer = async () => {
        try {
          const message: WalletPopupMessage = { type: 'gateway_client_token', data: await session() };
          popup.postMessage(JSON.stringify(message), host);
        } catch (failure) {
          reject(new Refusal(errorText(failure)));
        }
      };
      const hear = ({ origin, source, data }: MessageEvent) => {
        // On the hosted storefront, other frames and the page itself have the same origin.
        if (origin !== host || source !== popup) return;
        const message = parseMessage(data);
        if (!message) return Logger.warn('Failed parsing a message from the payment window, ignoring');
        const { type } = message;
        if (type === 'ready') return void answer();
        // Cancelling and closing carry no data; without the empty object, taking `result` from it
        // would throw and their sentence would never reach the customer.
        const { result } = (message.data ?? {}) as { readonly result?: { readonly nonce?: string } };
        if ((type === 'google_pay' || type === 'apple_pay') && result?.nonce) resolve({ type, nonce: result.nonce });
        else reject(new Refusal(ENDINGS[type] ?? 'Received an unknown payment result, please try again'));
      };
      window.addEventListener('message', hear, { signal: end.signal });
    }).finally(() => {
      // Runs after success as well as failure: aborting removes the message listener and stops the
      // timer together.
      end.abort();
      popup.close();
    });
  }
}
