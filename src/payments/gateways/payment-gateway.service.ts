import { Injectable, inject } from '@angular/core';
import { GuestCheckoutService } from '../../core/cart/order/guest-checkout.service';
import type { CustomerModel } from '../../core/models/customer';
import type { PaymentSessionParams } from '../../core/rest/answers/account-answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import {
  type AdyenCheckout,
  type AdyenComponent,
  type AdyenFactory,
  type AdyenPaymentData,
  type AdyenSessionParams,
  loadAdyen,
} from './adyen';
import {
  type BraintreeClient,
  type HostedField,
  type HostedFieldState,
  type HostedFields,
  loadBraintree,
} from './braintree';
import { type StripeClient, loadStripe } from './stripe';

type PayingCustomer = Pick<CustomerModel, 'client_token'>;

/** The processor's fields in a form, and what they say of what is typed there at this moment. */
export interface AdyenContext {
  client: AdyenCheckout | null;
  card: AdyenComponent | null;
  ach: AdyenComponent | null;
  /** Nothing as soon as the typed data are not valid any more. */
  validData: AdyenPaymentData | null;
}

interface ChangeOfData {
  readonly isValid?: boolean;
  readonly data?: AdyenPaymentData;
}

interface FocusChange {
  readonly rootNode: HTMLElement;
  readonly fieldType: string;
  readonly focus: boolean;
}

/**
 * The one place that talks to the payment processors' libraries. Which processor it is, the caller says. Card numbers
 * are typed into the processors' own frames: nothing here ever holds one.
 */
@Injectable({ providedIn: 'root' })
export class PaymentGatewayService {
  private readonly vornNet = inject(VornNetService);
  private readonly guests = inject(GuestCheckoutService);

  /** The token in the customer's record grows old, and business users have none: then the server gives a new one. */
  async createBraintreeClient({ client_token: known }: PayingCustomer): Promise<BraintreeClient> {
    const { client } = await loadBraintree();
    if (known) {
      try {
        return await client.create({ authorization: known });
      } catch (failure) {
        Logger.debug('The payment processor wants a new token:', errorText(failure));
      }
    }
    const { braintree_session_params: session } = await this.sessionParams();
    try {
      return await client.create({ authorization: session?.client_token ?? '' });
    } catch (error) {
      Logger.error("Can't create braintree client", errorText(error));
      throw { error, message: errorText(error) };
    }
  }

  async createBraintreeHostedFields(
    customer: PayingCustomer,
    styles: object,
    fields: Readonly<Record<string, HostedField>>,
  ): Promise<HostedFields> {
    const [client, { hostedFields }] = await Promise.all([
      this.createBraintreeClient(customer),
      loadBraintree('hosted-fields'),
    ]);
    const instance = await hostedFields.create({ client, styles, fields });
    instance.on('validityChange', ({ emittedBy, fields: states }) => {
      const state = states[emittedBy];
      if (state) this.findLabel(state)?.classList.toggle('invalid', !state.isPotentiallyValid);
    });
    return instance;
  }

  async destroyBraintreeHostedFieldsInstance(instance: HostedFields | undefined): Promise<void> {
    await instance?.teardown();
  }

  /** Two forms may stand on the page: the label is that of the field's own form. */
  findLabel({ container }: HostedFieldState): HTMLLabelElement | null {
    const scope = container.closest('.form-container') ?? document;
    return scope.querySelector(`label.hosted-field--label[for="${CSS.escape(container.id)}"]`);
  }

  async createStripeClient(): Promise<StripeClient> {
    return loadStripe(await this.getStripeSessionKey());
  }

  async getStripeSessionKey(): Promise<string> {
    return (await this.sessionParams()).stripe_publishable_key ?? '';
  }

  async getAdyenSessionParams(): Promise<AdyenSessionParams | undefined> {
    const { adyen_session_params: session } = await this.sessionParams(this.retrieveGuestToken());
    return session ?? undefined;
  }

  /** What a wallet's page needs: for Adyen the whole session, for Braintree the token of its client. */
  async getGatewaySessionParams(
    _customer: unknown,
    gateway: string,
    guestToken?: string,
  ): Promise<AdyenSessionParams | string | null | undefined> {
    const session = await this.sessionParams(guestToken);
    return gateway === 'adyen' ? session.adyen_session_params : session.braintree_session_params?.client_token;
  }

  getAdyenConfiguration({ environment, client_key, public_key }: AdyenSessionParams) {
    const onChange = () => undefined;
    return { locale: 'en_US', environment, clientKey: client_key, publicKey: public_key, onChange };
  }

  async createAdyenClient(session: AdyenSessionParams): Promise<AdyenCheckout> {
    const configuration = this.getAdyenConfiguration(session);
    const createCheckout = await this.loadAdyenSdk(configuration.environment);
    return createCheckout(configuration);
  }

  /** Fills the places of a card form that are marked with `data-cse`, and waits until they can be typed into. */
  async createAdyenContext(place: string | HTMLElement): Promise<AdyenContext | undefined> {
    const session = await this.requireAdyenSession();
    if (!session) return undefined;
    const context = await this.startAdyenContext(session);
    await new Promise<void>((onLoad) => {
      const options = {
        type: 'card',
        brands: session.card_brands,
        onLoad: () => onLoad(),
        onFocus: markFocus,
        ...follow(context),
      };
      context.card = context.client!.create('securedfields', options).mount(place);
    });
    return context;
  }

  async createAdyenAchContext(place: string | HTMLElement): Promise<AdyenContext | undefined> {
    const session = await this.requireAdyenSession();
    if (!session) return undefined;
    const context = await this.startAdyenContext(session);
    context.ach = context.client!.create('ach', follow(context)).mount(place);
    return context;
  }

  /** The phone app encrypts cards by itself, and needs only the key for it. */
  async createAdyenContextForApp() {
    const session = await this.requireAdyenSession();
    return session && this.getAdyenConfiguration(session);
  }

  retrieveGuestToken(): string | undefined {
    return this.guests.getLatestGuestToken()?.guestCustomerToken;
  }

  loadAdyenSdk(environment: string | undefined): Promise<AdyenFactory> {
    return loadAdyen(environment);
  }

  private async startAdyenContext(session: AdyenSessionParams): Promise<AdyenContext> {
    return { client: await this.createAdyenClient(session), card: null, ach: null, validData: null };
  }

  private async requireAdyenSession(): Promise<AdyenSessionParams | undefined> {
    const session = await this.getAdyenSessionParams();
    if (!session) Logger.warn('Adyen Session Params are not set');
    return session;
  }

  private sessionParams(guestToken?: string): Promise<PaymentSessionParams> {
    return this.vornNet.PaymentMethods.sessionParams(guestToken ? { guest_customer_token: guestToken } : undefined);
  }
}

/** The library tells of valid data only once, and is silent about it when a digit is taken away again. */
const follow = (context: AdyenContext) => ({
  onChange: ({ isValid, data }: ChangeOfData) => (context.validData = isValid && data ? data : null),
});

/** Libraries of other processors mark the place of the field that has the focus by themselves. */
const markFocus = ({ rootNode, fieldType, focus }: FocusChange) =>
  rootNode.querySelector(`[data-cse=${fieldType}]`)?.classList.toggle('qz-focused', focus);
