/** Stands in for the client library of the processor Braintree, as far as the store's pages use it. */
import { askProcessor, CardFrames, type FieldKind, type FieldState } from './processors/card-frames';
import type { TokenAnswer } from './processors/card-tokens';

interface Client {
  readonly authorization: string;
  request(options: { readonly data: { readonly creditCard: Readonly<Record<string, string>> } }): Promise<unknown>;
}

interface HostedField {
  readonly container?: string | HTMLElement;
  readonly selector?: string;
  readonly placeholder?: string;
}

/**
 * Pages tell these errors apart by their code, so it is attached to the error along with the name
 * and any details.
 */
const problem = (code: string, message: string, details?: object): Error =>
  Object.assign(new Error(message), { name: 'BraintreeError', code, details });

/**
 * Creates the client that the other parts are given. Its own request turns plain card data into a
 * nonce without hosted fields.
 */
const client = {
  async create({ authorization }: { readonly authorization?: string }): Promise<Client> {
    // Any token with this beginning will do; a missing one is refused in the same way.
    if (!authorization?.startsWith('sample-client-token')) {
      throw problem('CLIENT_AUTHORIZATION_INVALID', 'Authorization is invalid.');
    }
    return {
      authorization,
      async request({ data }) {
        const { number = '', expirationDate: expiry = '', cvv = '' } = data.creditCard;
        const answer = await askProcessor<TokenAnswer>('cards', { gateway: 'braintree', number, expiry, cvv });
        // Throws a plain object, not an Error: the message is found under error.message.
        if ('invalid' in answer) throw { error: { message: 'Credit card is invalid' } };
        return { creditCards: [{ nonce: answer.token }] };
      },
    };
  },
};

/**
 * Accepts an element or a selector, the container first. It throws when nothing is found or when
 * the place already holds a frame, so a second create on the same container fails.
 */
const placeOf = ({ container, selector }: HostedField): HTMLElement => {
  const place = container ?? selector ?? '';
  const found = typeof place === 'string' ? document.querySelector<HTMLElement>(place) : place;
  if (!found) throw problem('HOSTED_FIELDS_INVALID_FIELD_SELECTOR', 'Selector does not reference a valid DOM node.');
  if (found.querySelector('iframe')) {
    throw problem('HOSTED_FIELDS_FIELD_DUPLICATE_IFRAME', 'Element already contains a Braintree iframe.');
  }
  return found;
};

const hostedFields = {
  async create({ fields }: { readonly client: Client; readonly fields: Readonly<Record<FieldKind, HostedField>> }) {
    // Checks every place before the frames are made, so that one bad selector leaves no half-built
    // form behind.
    const places = new Map(Object.entries(fields).map(([kind, field]) => [kind, placeOf(field)]));
    // Filled through on, which the page can reach only after create has finished; changes before
    // that reach nobody.
    const listeners = new Set<(event: object) => void>();
    const entries = Object.entries(fields) as [FieldKind, HostedField][];
    // Adds the container to a field's state, so that a listener can mark the right element.
    const shown = (kind: FieldKind, state: FieldState) => ({ ...state, container: places.get(kind) });
    const frames = new CardFrames(
      'braintree',
      entries.map(([kind, { placeholder }]) => ({ kind, place: places.get(kind)!, placeholder })),
      (kind, state) => {
        const event = { emittedBy: kind, fields: { [kind]: shown(kind, state) } };
        for (const listener of listeners) listener(event);
      },
    );
    // The page gets its fields only when all frames can be used.
    await frames.ready;
    return {
      on: (_event: 'validityChange', listener: (event: object) => void) => listeners.add(listener),
      focus: (kind: FieldKind) => frames.focus(kind),
      // Checks run from general to particular: all fields empty, some invalid, then the
      // processor's own verdict. Each has its own code for the page to act on.
      async tokenize(_options?: object) {
        const states = [...frames.states];
        // Has to come first, because empty fields would otherwise be reported as merely invalid.
        if (states.every(([, { isEmpty }]) => isEmpty)) {
          throw problem('HOSTED_FIELDS_FIELDS_EMPTY', 'All fields are empty. Cannot tokenize empty card fields.');
        }
        // With only the security code wrong, this is ["cvv"].
        const invalidFieldKeys = states.filter(([, { isValid }]) => !isValid).map(([kind]) => kind);
        if (invalidFieldKeys.length) {
          const details = { invalidFieldKeys };
          throw problem('HOSTED_FIELDS_FIELDS_INVALID', 'Some payment input fields are invalid.', details);
        }
        const answer = await frames.tokenise();
        // An invalid card and a refused one end in the same error.
        if ('invalid' in answer || answer.isRefused) {
          throw problem('HOSTED_FIELDS_FAILED_TOKENIZATION', 'The supplied card data failed tokenization.');
        }
        return { nonce: answer.token };
      },
      async teardown() {
        frames.teardown();
      },
    };
  },
};

const googlePayment = {
  async create() {
    return {
      // The payment methods follow the spread and so replace any that the request brought along.
      // They name braintree as the gateway for the token.
      createPaymentDataRequest: (request: object) => ({
        ...request,
        allowedPaymentMethods: [
          {
            type: 'CARD',
            parameters: {},
            tokenizationSpecification: { type: 'PAYMENT_GATEWAY', parameters: { gateway: 'braintree' } },
          },
        ],
      }),
      // Only unwraps the token; no processor is asked again.
      async parseResponse(answer: { paymentMethodData: { tokenizationData: { token: string } } }) {
        return { nonce: answer.paymentMethodData.tokenizationData.token };
      },
    };
  },
};

const applePay = {
  async create() {
    return {
      // The extra sampleGateway is read by ApplePaySession, which passes it on when it asks for a
      // token.
      createPaymentRequest: (request: object) => ({ ...request, countryCode: 'US', sampleGateway: 'braintree' }),
      // The answer is a fixed sample; only an empty URL is refused.
      async performValidation({ validationURL }: { readonly validationURL: string }) {
        if (!validationURL) throw problem('APPLE_PAY_VALIDATION_URL_REQUIRED', 'performValidation needs a URL.');
        return { merchantSessionIdentifier: 'sample' };
      },
      // Expects the token in the shape that ApplePaySession hands to onpaymentauthorized.
      async tokenize({ token }: { readonly token: { readonly paymentData: { readonly token: string } } }) {
        return { nonce: token.paymentData.token };
      },
    };
  },
};

/**
 * Keeps parts that are already on window.braintree, so several scripts can each add their own;
 * parts of the same name are replaced.
 */
const library = (window as { braintree?: object }).braintree ?? {};
Object.assign(window, { braintree: { ...library, client, hostedFields, googlePayment, applePay } });
