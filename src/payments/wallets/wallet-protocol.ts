import type { PriceDescriptor } from '../../core/rest/answers';
import { totalLine } from '../../kit/price-lines/price-lines';

/** What the checkout and the payment pop-up say to each other. Both are windows of their own. */

export type WalletType = 'google_pay' | 'apple_pay';

/** As their owners know them. */
export const WALLETS: Readonly<Record<WalletType, string>> = { google_pay: 'Google Pay', apple_pay: 'Apple Pay' };

/** What the pop-up learns from its own address. */
export interface PaymentData {
  readonly price_descriptors: readonly PriceDescriptor[];
  readonly wallet_type: WalletType;
  /** When the window was opened. */
  readonly timestamp: string;
  readonly merchant_name?: string;
  readonly site_name?: string;
  /** Of the page that opened it. */
  readonly origin: string;
}

/** Travels as JSON text in both directions. */
export interface WalletPopupMessage {
  readonly type: WalletType | 'ready' | 'gateway_client_token' | 'cancel' | 'closed';
  readonly data?: unknown;
}

export const PAYMENT_DATA = 'payment-data';

export const encodePaymentData = (data: PaymentData): string => btoa(encodeURIComponent(JSON.stringify(data)));

/** Nothing when the address holds none that can be read. */
export function decodePaymentData(query: string): PaymentData | undefined {
  // The text is not escaped: its plus signs are no spaces.
  const [, text = ''] = new RegExp(`[?&]${PAYMENT_DATA}=([^&]*)`).exec(query) ?? [];
  try {
    return JSON.parse(decodeURIComponent(atob(decodeURIComponent(text)))) as PaymentData;
  } catch {
    return undefined;
  }
}

export function parseMessage(data: unknown): WalletPopupMessage | undefined {
  try {
    const message = JSON.parse(String(data)) as WalletPopupMessage | null;
    return typeof message === 'object' && message ? message : undefined;
  } catch {
    return undefined;
  }
}

/** Base64 takes single bytes, and the payment processors read it so. */
export const stripUnicode = (text: string): string => text.replace(/[^\u0000-\u00ff]/g, ' ');

/** The amount of the total, whatever the store calls it, as plain decimal text; nothing when there is none to charge. */
export function getTotalPrice(lines: readonly PriceDescriptor[]): string | undefined {
  const text = totalLine(lines)?.value.replace(/[$,]/g, '') ?? '';
  return /^\d+(\.\d+)?$/.test(text) && Number(text) > 0 ? text : undefined;
}

/** Rounded: 19.99 times 100 is a little less than 1999. */
export const inCents = (amount: string): number => Math.round(Number(amount) * 100);
