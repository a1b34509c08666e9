/** Stands in for what Safari brings along. Like there, a session begins in a click of the owner's or not at all. */
import { askOwner } from './processors/wallet-sheet';

interface PaymentRequest {
  readonly total: { readonly label: string; readonly amount: string };
  /** Real tokens serve whoever is asked next; these know their processor. */
  readonly sampleGateway?: string;
}

/**
 * A session runs through begin, onvalidatemerchant, completeMerchantValidation and then the sheet,
 * which ends in onpaymentauthorized or oncancel. The page must set its handlers itself, as a
 * missing one is passed over.
 */
class ApplePaySession {
  static readonly STATUS_SUCCESS = 0;
  static readonly STATUS_FAILURE = 1;

  onvalidatemerchant?: (event: { readonly validationURL: string }) => void;
  onpaymentauthorized?: (event: { readonly payment: object }) => void;
  oncancel?: () => void;
  #isOpen = false;

  constructor(
    version: number,
    private readonly request: PaymentRequest,
  ) {
    // The browser sets window.event only while an event is being handled. A session created after
    // an await therefore finds none and throws, and a click made by script fails on isTrusted.
    const event = window.event;
    if (!(event instanceof MouseEvent) || !event.isTrusted) {
      throw new DOMException('Must create a new ApplePaySession from a user gesture handler.', 'InvalidAccessError');
    }
    if (version < 3 || !request.total.amount) throw new TypeError('The payment request is not valid.');
  }

  static canMakePayments(): boolean {
    return true;
  }

  begin(): void {
    this.#isOpen = true;
    // Deferred, so that begin returns before the handler runs.
    setTimeout(() => this.onvalidatemerchant?.({ validationURL: 'https://apple-pay.example/session' }));
  }

  completeMerchantValidation(): void {
    void this.#ask();
  }

  completePayment(): void {
    this.#isOpen = false;
  }

  abort(): void {
    this.#isOpen = false;
  }

  async #ask(): Promise<void> {
    // A session that was aborted before its validation finished shows no sheet.
    if (!this.#isOpen) return;
    const { total, sampleGateway = '' } = this.request;
    // The gateway comes from the payment request, where Braintree's createPaymentRequest puts it.
    const token = await askOwner('Apple Pay', sampleGateway, total.amount, total.label);
    if (token) this.onpaymentauthorized?.({ payment: { token: { paymentData: { token } }, billingContact: {} } });
    else this.oncancel?.();
  }
}

Object.assign(window, { ApplePaySession });
