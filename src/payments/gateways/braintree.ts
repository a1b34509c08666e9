import { loadScript } from '../../shared/load-script';
import { settings } from '../../shared/settings';

/** The parts of the processor Braintree's library 3.85.3 that the client calls. */
export interface BraintreeClient {
  request(options: {
    readonly endpoint: string;
    readonly method: string;
    readonly data: object;
  }): Promise<{ readonly creditCards: readonly { readonly nonce: string }[] }>;
}

export interface HostedFieldState {
  readonly container: HTMLElement;
  readonly isPotentiallyValid: boolean;
}

export interface HostedFields {
  on(
    event: 'validityChange',
    listener: (event: {
      readonly emittedBy: string;
      readonly fields: Readonly<Record<string, HostedFieldState>>;
    }) => void,
  ): void;
  tokenize(options: object): Promise<{ readonly nonce: string }>;
  focus(field: string): void;
  teardown(): Promise<void>;
}

/** A field of the processor's own, by the element that it fills. */
export interface HostedField {
  readonly container: HTMLElement;
  readonly placeholder: string;
}

export interface WalletInstance {
  createPaymentDataRequest(request: object): {
    readonly allowedPaymentMethods: [{ parameters: object }];
  };
  parseResponse(answer: unknown): Promise<{ readonly nonce: string }>;
}

export interface ApplePayInstance {
  createPaymentRequest(request: object): object;
  performValidation(options: { readonly validationURL: string; readonly displayName: string }): Promise<unknown>;
  tokenize(options: { readonly token: unknown }): Promise<{ readonly nonce: string }>;
}

interface Braintree {
  readonly client: { create(options: { readonly authorization: string }): Promise<BraintreeClient> };
  readonly hostedFields: {
    create(options: {
      readonly client: BraintreeClient;
      readonly styles: object;
      readonly fields: Readonly<Record<string, HostedField>>;
    }): Promise<HostedFields>;
  };
  readonly googlePayment: {
    create(options: {
      readonly client: BraintreeClient;
      readonly googlePayVersion: number;
      readonly googleMerchantId: string;
    }): Promise<WalletInstance>;
  };
  readonly applePay: { create(options: { readonly client: BraintreeClient }): Promise<ApplePayInstance> };
}

declare global {
  interface Window {
    braintree?: Braintree;
  }
}

/** Each part of the library is a file of its own. */
export async function loadBraintree(...parts: readonly string[]): Promise<Braintree> {
  if (!settings.braintreeLibrary) throw new Error('This payment processor is switched off.');
  await Promise.all(['client', ...parts].map((part) => loadScript(`${settings.braintreeLibrary}/${part}.min.js`)));
  return window.braintree!;
}
