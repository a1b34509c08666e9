import { loadScript } from '../../shared/load-script';
import { settings } from '../../shared/settings';

export interface StripeElement {
  mount(place: HTMLElement): void;
  on(event: 'ready', listener: () => void): void;
  focus(): void;
  destroy(): void;
}

/** The parts of the processor Stripe's library that the client calls. */
export interface StripeClient {
  elements(): { create(kind: 'cardNumber' | 'cardExpiry' | 'cardCvc', options?: object): StripeElement };
  createPaymentMethod(options: {
    readonly type: 'card';
    readonly card: StripeElement;
    readonly billing_details: object;
  }): Promise<{ readonly paymentMethod?: { readonly id: string }; readonly error?: { readonly message?: string } }>;
}

declare global {
  interface Window {
    Stripe?: (publishableKey: string) => StripeClient;
  }
}

export async function loadStripe(publishableKey: string): Promise<StripeClient> {
  if (!settings.stripeScript) throw new Error('This payment processor is switched off.');
  await loadScript(settings.stripeScript);
  return window.Stripe!(publishableKey);
}
