/** Stands in for the script of Google Pay. */
import { askOwner, googlePayData, walletButton } from './processors/wallet-sheet';

interface PaymentRequest {
  readonly transactionInfo: { readonly totalPrice: string };
  readonly merchantInfo?: { readonly merchantName?: string };
  readonly allowedPaymentMethods: readonly {
    readonly tokenizationSpecification?: { readonly parameters: { readonly gateway: string } };
  }[];
}

class PaymentsClient {
  constructor(private readonly options: { readonly environment: string }) {}

  /**
   * An unsuitable version or environment resolves to false rather than rejecting, so a page can
   * simply leave the button out.
   */
  async isReadyToPay({ apiVersion }: { readonly apiVersion: number }) {
    // The sample store must never reach a live wallet.
    return { result: apiVersion === 2 && this.options.environment === 'TEST' };
  }

  createButton({ onClick }: { readonly onClick: (event: Event) => void }): HTMLElement {
    return walletButton('Google Pay', onClick);
  }

  prefetchPaymentData(): void {
    // Nothing takes long here.
  }

  async loadPaymentData({ transactionInfo, merchantInfo, allowedPaymentMethods }: PaymentRequest) {
    // Only the first payment method is looked at. One without a tokenization specification gives
    // an empty gateway.
    const gateway = allowedPaymentMethods[0]?.tokenizationSpecification?.parameters.gateway ?? '';
    const token = await askOwner('Google Pay', gateway, transactionInfo.totalPrice, merchantInfo?.merchantName ?? '');
    // A plain object with a statusCode, as Google Pay itself rejects with: by "CANCELED" a page
    // can tell a closed sheet from a failed payment.
    if (!token) throw { statusCode: 'CANCELED' };
    return googlePayData(token);
  }
}

Object.assign(window, { google: { payments: { api: { PaymentsClient } } } });
