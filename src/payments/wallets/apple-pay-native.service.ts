import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { CustomerModel } from '../../core/models/customer';
import type { PriceDescriptor } from '../../core/rest/answers';
import { Refusal } from '../../core/rest/request-outcome';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { type ApplePayPlugin, nativeBridge } from '../../shared/native-bridge';
import { PaymentMethod } from '../../shared/payment-method';
import { settings } from '../../shared/settings';
import type { CardReceiver } from '../card/new-credit-card-form.component';
import { PaymentGatewayService } from '../gateways/payment-gateway.service';
import { newMethodIn } from '../stored-methods.service';

/** The processor that the phone's plugin belongs to. */
const GATEWAY = 'braintree';

/** The choice of Apple Pay, before there is a payment. */
export const APPLE_PAY = 'applePay';

/** Apple Pay of the phone itself, through the app's plugin. */
@Injectable({ providedIn: 'root' })
export class ApplePayNativeService {
  private readonly analytics = inject(AnalyticsManager);
  private readonly config = inject(SellerConfig);
  private readonly customers = inject(CustomerManager);
  private readonly gateways = inject(PaymentGatewayService);

  /** Stands for Apple Pay until its sheet gives a payment. There is none where the phone or the store can't take it. */
  placeholderFor(customer: CustomerModel): PaymentMethod | undefined {
    const isSetUp = settings.applePayMerchantId && this.config.currentPaymentGatewayName === GATEWAY;
    if (!nativeBridge()?.applePay || !isSetUp || !customer.isCustomer) return undefined;
    return PaymentMethod.createApplePay(customer, GATEWAY, APPLE_PAY);
  }

  /** Asks for exactly this total. Gives the payment's nonce, or nothing when the customer closes the sheet. */
  async nativeAppleFlow(
    customer: CustomerModel,
    { title, value }: Pick<PriceDescriptor, 'title' | 'value'>,
  ): Promise<string | undefined> {
    const plugin = nativeBridge()?.applePay;
    try {
      if (!plugin) throw new Error('This phone has no Apple Pay');
      await this.start(plugin, customer);
    } catch (failure) {
      Logger.error("Can't initialize apple pay", errorText(failure));
      throw new Refusal('This device cannot make apple pay payments.');
    }
    const request = {
      itemName: title,
      paymentReceiver: settings.appName,
      amount: value.replace(/[^\d.]/g, ''),
      countryCode: 'US',
      currency: 'USD',
      merchantIdentifier: settings.applePayMerchantId,
    };
    return new Promise((done, fail) =>
      plugin.paymentRequest(request, done, (failure) => {
        if ((failure as { readonly cancelled?: boolean } | undefined)?.cancelled) return done(undefined);
        Logger.error('Error getting nonce from braintree', errorText(failure));
        fail(
          new Refusal('Unable to complete the transaction using apple pay. Try to use a regular credit card instead.'),
        );
      }),
    );
  }

  /**
   * Has the processor keep what the sheet gave, as a means of payment that an order can name. The customer's choice stays
   * Apple Pay: he has agreed to one total, and the next one needs his word again.
   */
  async tokenizeApplePay(customer: CustomerModel, nonce: string, { id, node_type }: CardReceiver) {
    const before = customer.creditCards;
    try {
      const methods = await this.customers.addPaymentMethod({
        paymentGateway: GATEWAY,
        paymentMethodNonce: nonce,
        receiver: `${id}_${node_type ?? 'merchant'}`,
      });
      customer.creditCards = methods;
      this.analytics.trackEvent({ category: 'Customer', action: 'tokenizeApplePay', label: String(customer.id) });
      return newMethodIn(methods, before);
    } catch (failure) {
      // Keeping it charges nothing: whatever became of it, the order was not sent.
      throw new Refusal(`We couldn't complete the apple pay payment: ${errorText(failure)}`);
    }
  }

  /** The token in the customer's record grows old: then the server gives a new one. */
  private async start(plugin: ApplePayPlugin, customer: CustomerModel): Promise<void> {
    const initialize = (token: unknown) =>
      new Promise<unknown>((done, fail) => plugin.initialize(String(token ?? ''), done, fail));
    const renew = async () => initialize(await this.gateways.getGatewaySessionParams(customer, GATEWAY));
    await (customer.client_token ? initialize(customer.client_token).catch(renew) : renew());
    Logger.log('Apple pay was initialize successfully');
  }
}
