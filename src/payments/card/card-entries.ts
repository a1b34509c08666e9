/*
 * Opens card entry for each supported pair of processor and place, and gives back an object whose
 * tokenize turns the entered card into what can be stored. On the web the processor's own fields
 * hold the card; in the app its details arrive as local and go to Braintree's client or to the
 * native encryption plugin. Opening must finish before tokenize can be called, as it sets up the
 * fields or the keys that tokenize uses. Known problems are thrown as CardFault, with the keys of
 * the faulty fields where these can be told.
 */
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';
import { CardFault, INVALID_CARD, type OpenCardEntry } from './card-entry';
import { CARD_FIELDS, forEachField } from './card-fields';
import { expiryParts } from './local-card';

const NOT_STORED = 'Failed storing the payment method, please make sure the details are correct';

const braintreeWeb: OpenCardEntry = async ({ gateways, customer, places }) => {
  const fields = await gateways.createBraintreeHostedFields(
    customer,
    { input: { 'font-size': '16px' } },
    forEachField(({ key, hint }) => ({ container: places[key], placeholder: hint })),
  );
  return {
    async tokenize({ cardholderName, billingAddress }) {
      try {
        return (await fields.tokenize({ cardholderName, billingAddress })).nonce;
      } catch (failure) {
        throw new CardFault(INVALID_CARD, faultyHostedFields(failure));
      }
    },
    focus: (field) => fields.focus(field),
    destroy: () => void gateways.destroyBraintreeHostedFieldsInstance(fields),
  };
};

/**
 * An entirely empty form comes with a code but no list, so all the fields are named here. Invalid
 * fields bring their own keys. Any other failure, such as a lost connection, marks none.
 */
function faultyHostedFields(failure: unknown): readonly string[] {
  const { code, details } = failure as {
    readonly code?: string;
    readonly details?: { readonly invalidFieldKeys?: readonly string[] };
  };
  if (code === 'HOSTED_FIELDS_FIELDS_EMPTY') return ['cardholderName', 'number', 'cvv', 'postalCode', 'expirationDate'];
  return code === 'HOSTED_FIELDS_FIELDS_INVALID' ? (details?.invalidFieldKeys ?? []) : [];
}

/**
 * Nothing is contacted on opening: the client is made inside tokenize, so trouble reaching the
 * processor shows up when the card is submitted. There are no hosted fields, hence no focus or
 * destroy.
 */
const braintreeApp: OpenCardEntry = async ({ gateways, customer }) => ({
  async tokenize({ cardholderName, billingAddress, local }) {
    const client = await gateways.createBraintreeClient(customer).catch((failure: unknown) => {
      throw new CardFault(`Failed communicating with the payment processor: ${errorText(failure)}`);
    });
    // With validate set to false Braintree hands out a nonce without validating the card, so
    // having one does not prove that the card is good.
    const creditCard = { cardholderName, billingAddress, ...local, options: { validate: false } };
    try {
      const request = { endpoint: 'payment_methods/credit_cards', method: 'post', data: { creditCard } };
      return (await client.request(request)).creditCards[0]!.nonce;
    } catch (failure) {
      // What was thrown may be null, hence the empty object. An error inside it is worded for the
      // customer; without one the customer gets the general text.
      const { error } = (failure ?? {}) as { readonly error?: unknown };
      if (error) throw new CardFault(errorText(error));
      // The failure itself may hold what was sent.
      Logger.warn('Braintree vaulting request failed', errorText(failure));
      throw new CardFault(NOT_STORED);
    }
  },
});

/** Its fields say of a card only whether it is whole. */
const FIELD_KEYS = CARD_FIELDS.map(({ key }) => key);
const ADYEN_FIELDS = forEachField(({ encrypted }) => encrypted);

const adyenWeb: OpenCardEntry = async ({ gateways, form }) => {
  const context = await gateways.createAdyenContext(form);
  if (!context) throw new CardFault('Cards can’t be added right now.');
  return {
    // The context's validData is read anew at each call, here and in tokenize, so both go by the
    // state of the fields at that moment.
    isValid: () => Boolean(context.validData?.paymentMethod),
    async tokenize({ cardholderName, billingAddress }) {
      const { paymentMethod, browserInfo, riskData } = context.validData ?? {};
      // Which field is lacking can not be told, so all of them are marked.
      if (!paymentMethod) throw new CardFault(INVALID_CARD, FIELD_KEYS);
      return { ...paymentMethod, holderName: cardholderName, billingAddress, browserInfo, riskData };
    },
    focus: (field) => context.card?.setFocusOn?.(ADYEN_FIELDS[field]),
    destroy: () => context.card?.unmount?.(),
  };
};

const adyenApp: OpenCardEntry = async ({ gateways }) => {
  const configuration = await gateways.createAdyenContextForApp();
  if (!configuration) throw new CardFault('Cards can’t be added right now.');
  return {
    async tokenize({ cardholderName, billingAddress, local }) {
      // Split before the plugin is called, because it takes month and year separately. A date that
      // can not be split marks its own field.
      const expiry = expiryParts(local.expirationDate);
      if (!expiry) throw new CardFault('Please enter the month and the year of expiry.', ['expirationDate']);
      const encrypted = await encrypt({
        cardNumber: local.number,
        expirationMonth: expiry.month,
        expirationYear: expiry.year,
        cvc: local.cvv,
        publicKey: configuration.publicKey,
      });
      return { ...encrypted, type: 'scheme', billingAddress, holderName: cardholderName };
    },
  };
};

/**
 * The plugin answers through callbacks, wrapped in a promise here. It can fail in two ways, by the
 * failure callback or by a regular answer that carries an error, and both end as a CardFault.
 * Without the plugin nothing is sent.
 */
async function encrypt(card: Readonly<Record<string, unknown>>): Promise<Readonly<Record<string, unknown>>> {
  const plugin = nativeBridge()?.cardEncryption;
  if (!plugin) throw new CardFault('Cards can’t be added in this app yet.');
  const answer = await new Promise<unknown>((done, fail) => plugin.encryptCardFields(card, done, fail)).catch(
    (failure: unknown) => {
      throw new CardFault(errorText(failure));
    },
  );
  const record = answer as Readonly<Record<string, unknown>> & { readonly error?: unknown };
  if (record.error) throw new CardFault(errorText(record.error));
  return record;
}

const stripeWeb: OpenCardEntry = async ({ gateways, receiverId, places }) => {
  const client = await gateways.createStripeClient();
  const elements = client.elements();
  const fields = {
    number: elements.create('cardNumber'),
    expirationDate: elements.create('cardExpiry'),
    cvv: elements.create('cardCvc'),
  };
  // The listener is attached before mounting, so the ready event can not slip by. Waiting starts
  // after all three fields are mounted, and the number field's event stands for the others.
  const isReady = new Promise<void>((ready) => fields.number.on('ready', ready));
  for (const { key } of CARD_FIELDS) fields[key].mount(places[key]);
  await isReady;
  return {
    async tokenize({ cardholderName: name, postalCode: postal_code }) {
      const card = fields.number;
      const billing_details = { name, address: { postal_code } };
      // Stripe returns card problems as error instead of throwing them, so the result is checked.
      // The number element is enough as card: Stripe takes expiry and code from the same elements
      // group. An empty message falls back to the general one.
      const { paymentMethod, error } = await client.createPaymentMethod({ type: 'card', card, billing_details });
      if (!paymentMethod) throw new CardFault(error?.message || INVALID_CARD);
      return {
        payment_gateway: 'stripe',
        payment_method_token: paymentMethod.id,
        payment_receiver: `${receiverId}_merchant`,
      };
    },
    focus: (field) => fields[field].focus(),
    destroy: () => Object.values(fields).forEach((field) => field.destroy()),
  };
};

/** How cards are entered, by processor and place. Where none is named, none can be added. */
const CARD_ENTRIES: Readonly<Record<string, OpenCardEntry>> = {
  adyen_web: adyenWeb,
  adyen_app: adyenApp,
  stripe_web: stripeWeb,
  braintree_web: braintreeWeb,
  braintree_app: braintreeApp,
};

export const cardEntryOf = (gateway: string | undefined, isApp: boolean): OpenCardEntry | undefined => {
  // adyen in the app gives adyen_app. stripe_app is not in the table, and a missing gateway gives
  // undefined_web, so both return undefined, which means that no card can be added.
  const key = `${gateway}_${isApp ? 'app' : 'web'}`;
  return Object.hasOwn(CARD_ENTRIES, key) ? CARD_ENTRIES[key] : undefined;
};
