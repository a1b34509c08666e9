/** Stands in for the client library of the processor Adyen, as far as the store's pages use it. */
import { askProcessor, CardFrames, type FieldKind } from './processors/card-frames';
import { askOwner, googlePayData, walletButton } from './processors/wallet-sheet';

/**
 * While the card is incomplete or wrong, data is an empty object and isValid is false.
 */
interface Change {
  readonly data: object;
  readonly isValid: boolean;
}

/**
 * The fieldType is the library's name for a field, such as encryptedCardNumber, not the kind used
 * by the frames.
 */
interface FocusChange {
  readonly rootNode: HTMLElement;
  readonly fieldType: string;
  readonly focus: boolean;
}

interface Options {
  readonly onLoad?: () => void;
  readonly onFocus?: (change: FocusChange) => void;
  readonly onChange?: (change: Change) => void;
  readonly onValid?: (change: Change) => void;
  readonly onSubmit?: () => void;
  /** A Google payment is told as it is; for an Apple one the page says first whether it succeeded. */
  readonly onAuthorized?: (...told: unknown[]) => void;
  /**
   * In cents: wallet divides it by 100 before showing it.
   */
  readonly amount?: { readonly value: number };
  readonly configuration?: { readonly merchantName?: string };
}

interface Configuration {
  readonly clientKey?: string;
  readonly session?: { readonly id?: string };
}

/**
 * Links the library's field names to the kinds of the frames. Mounting, focus reports and
 * setFocusOn all translate through this table.
 */
const FIELDS: readonly (readonly [place: string, kind: FieldKind, placeholder: string])[] = [
  ['encryptedCardNumber', 'number', '1234 5678 9012 3456'],
  ['encryptedExpiryDate', 'expirationDate', 'MM/YY'],
  ['encryptedSecurityCode', 'cvv', '3 digits'],
];

const browserInfo = { userAgent: 'sample', language: 'en-US' };
const riskData = { clientData: 'sample' };

const placeOf = (place: string | HTMLElement): HTMLElement =>
  typeof place === 'string' ? document.querySelector<HTMLElement>(place)! : place;

/**
 * Mounts three card fields and tells the page after each change whether they hold a usable card.
 * Nothing has to be submitted: as soon as the fields are valid, the token goes out through
 * onChange and then onValid.
 */
const securedFields = (options: Options) => {
  let frames: CardFrames | undefined;
  let turn = 0;
  const tell = async (): Promise<void> => {
    // Numbers this round. If the buyer types on while a token is awaited, the older round finds a
    // higher turn when it resumes and stays silent, so an outdated token can't overwrite a newer
    // state.
    const now = ++turn;
    const answer = frames?.isValid ? await frames.tokenise() : undefined;
    if (now !== turn) return;
    // Incomplete fields and a card that the processor finds invalid look the same to the page.
    if (!answer || 'invalid' in answer) return options.onChange?.({ data: {}, isValid: false });
    const paymentMethod = { type: 'scheme', encryptedCardNumber: answer.token, brand: answer.brand };
    const change = { data: { paymentMethod, browserInfo, riskData }, isValid: true };
    options.onChange?.(change);
    options.onValid?.(change);
  };
  const component = {
    mount(place: string | HTMLElement) {
      const root = placeOf(place);
      const fields = FIELDS.map(([name, kind, placeholder]) => ({
        kind,
        place: root.querySelector(`[data-cse=${name}]`)!,
        placeholder,
      }));
      const tellFocus = (kind: FieldKind, focus: boolean) => {
        const fieldType = FIELDS.find(([, field]) => field === kind)![0];
        options.onFocus?.({ rootNode: root, fieldType, focus });
      };
      // The component is returned at once, while onLoad follows when the frames are ready.
      frames = new CardFrames('adyen', fields, () => void tell(), tellFocus);
      void frames.ready.then(() => options.onLoad?.());
      return component;
    },
    // An unknown name focuses the card number; before mount nothing happens.
    setFocusOn(name: string) {
      frames?.focus(FIELDS.find(([place]) => place === name)?.[1] ?? 'number');
    },
    unmount: () => frames?.teardown(),
  };
  return component;
};

/**
 * Any type but "googlepay" is treated as Apple Pay.
 */
const wallet = (type: string, options: Options, { session }: Configuration) => {
  const name = type === 'googlepay' ? 'Google Pay' : 'Apple Pay';
  const pay = async (): Promise<void> => {
    // An amount of 1250 is shown as "12.50".
    const amount = ((options.amount?.value ?? 0) / 100).toFixed(2);
    const token = await askOwner(name, 'adyen', amount, options.configuration?.merchantName ?? '');
    // Without a token the payment ends quietly, and neither onSubmit nor onAuthorized is called.
    if (!token) return;
    // With a session and nobody who submits, the library charges by itself.
    if (session && !options.onSubmit) await askProcessor('session-payments', { session: session.id });
    else options.onSubmit?.();
    if (type === 'googlepay') return options.onAuthorized?.(googlePayData(token));
    // The Apple callback takes three arguments: two functions for the page to report success or
    // failure, which do nothing here, and the event with the payment.
    const payment = { token: { paymentData: { token } }, billingContact: {} };
    options.onAuthorized?.(
      () => undefined,
      () => undefined,
      { payment },
    );
  };
  const component = {
    browserInfo,
    state: { data: { riskData } },
    // A missing or zero amount rejects the promise instead of answering false, so callers have to
    // catch it.
    async isAvailable() {
      if (!options.amount?.value) throw new Error('The wallet is not available.');
      return true;
    },
    mount(place: string | HTMLElement) {
      placeOf(place).append(walletButton(name, () => void pay()));
      return component;
    },
  };
  return component;
};

/**
 * A wrong client key rejects here, before any component can be created.
 */
const AdyenCheckout = async (configuration: Configuration) => {
  if (configuration.clientKey !== 'sample-client-key') throw new Error('The client key is not valid.');
  return {
    create: (type: string, options: Options) =>
      type === 'securedfields' ? securedFields(options) : wallet(type, options, configuration),
  };
};

// Pages find the library as a global, so it has to be put on window.
Object.assign(window, { AdyenCheckout });
