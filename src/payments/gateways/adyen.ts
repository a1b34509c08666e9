import { loadScript } from '../../shared/load-script';
import { settings } from '../../shared/settings';

/** What the server knows of the processor's session with this shopper. */
export interface AdyenSessionParams {
  readonly environment?: string;
  readonly client_key?: string;
  readonly public_key?: string;
  readonly card_brands?: readonly string[];
  readonly session_id?: string;
  readonly session_data?: string;
  readonly apple_pay_merchant_id?: string;
  readonly google_pay_gateway_merchant_id?: string;
  readonly google_pay_merchant_id?: string;
}

/** What the processor's fields say of a card; the card itself is encrypted. */
export interface AdyenPaymentData {
  readonly paymentMethod?: Readonly<Record<string, unknown>> & { readonly brand?: string };
  readonly browserInfo?: unknown;
  readonly riskData?: unknown;
}

export interface AdyenComponent {
  readonly browserInfo?: unknown;
  readonly state?: { readonly data?: AdyenPaymentData };
  mount(place: string | HTMLElement): AdyenComponent;
  /** Only the fields of a card. */
  setFocusOn?(field: string): void;
  unmount?(): void;
  isAvailable(): Promise<unknown>;
}

export interface AdyenCheckout {
  create(type: string, options: object): AdyenComponent;
}

export type AdyenFactory = (configuration: object) => Promise<AdyenCheckout>;

declare global {
  interface Window {
    AdyenCheckout?: AdyenFactory;
  }
}

const SCRIPT_ID = 'adyen-checkout-sdk';
const LIBRARY = 'checkoutshopper/sdk/5.66.0/adyen';

/** The server's word chooses among hosts that the installation knows; it never is a part of an address. */
function hostOf(environment: string | undefined): string {
  const host = Object.hasOwn(settings.adyenHosts, environment ?? '') ? settings.adyenHosts[environment!] : '';
  if (!host) throw new Error('Failed initializing the Adyen client');
  return host;
}

function addStyles(address: string): void {
  if (document.querySelector(`link[href="${CSS.escape(address)}"]`)) return;
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.href = address;
  document.head.append(link);
}

/** The library of the processor Adyen, version 5.66.0. It comes when a form first needs it, once for the page. */
export async function loadAdyen(environment: string | undefined): Promise<AdyenFactory> {
  const library = `${hostOf(environment)}/${LIBRARY}`;
  if (!window.AdyenCheckout || !document.getElementById(SCRIPT_ID)) {
    addStyles(`${library}.css`);
    await loadScript(`${library}.js`, { id: SCRIPT_ID }).catch(() => {
      throw new Error('Failed loading the Adyen client');
    });
  }
  if (!window.AdyenCheckout) throw new Error('Failed initializing the Adyen client');
  return window.AdyenCheckout;
}
