/** Stands in for the client library of the processor Stripe, as far as the store's pages use it. */
import { CardFrames, type FieldKind } from './processors/card-frames';

const PLACEHOLDERS = { number: '1234 1234 1234 1234', expirationDate: 'MM / YY', cvv: 'CVC' };

/**
 * Element types as the store's pages pass them to create, with the field kinds that CardFrames
 * takes.
 */
const KINDS: Readonly<Record<string, FieldKind>> = {
  cardNumber: 'number',
  cardExpiry: 'expirationDate',
  cardCvc: 'cvv',
};

const createElements = () => {
  const places = new Map<FieldKind, HTMLElement>();
  const listeners: (() => void)[] = [];
  let frames: CardFrames | undefined;
  const mount = (kind: FieldKind, place: HTMLElement): void => {
    places.set(kind, place);
    // The frames are made together, once all three kinds have a place. Mounting one kind twice
    // still counts once.
    if (places.size < 3) return;
    const fields = [...places].map(([name, element]) => ({
      kind: name,
      place: element,
      placeholder: PLACEHOLDERS[name],
    }));
    frames = new CardFrames('stripe', fields);
    // The list is read only when the frames are ready, so listeners added after mounting but
    // before that are told too.
    void frames.ready.then(() => listeners.forEach((tell) => tell()));
  };
  return {
    create(type: string) {
      const kind = KINDS[type]!;
      return {
        // All three elements share one set of frames, so createPaymentMethod can be given any of
        // them.
        form: () => frames,
        mount: (place: HTMLElement) => mount(kind, place),
        on: (_event: 'ready', listener: () => void) => listeners.push(listener),
        focus: () => frames?.focus(kind),
        destroy: () => frames?.teardown(),
      };
    },
  };
};

const Stripe = (key: string) => {
  if (!key.startsWith('sample-publishable-key')) throw new Error('Please call Stripe() with your publishable key.');
  return {
    elements: createElements,
    async createPaymentMethod({ card }: { readonly card: { form(): CardFrames | undefined } }) {
      const answer = await card.form()?.tokenise();
      // Frames that are not mounted yet give no answer, which is reported like an invalid number.
      // Both failures come back as an error in the result; nothing is thrown.
      if (!answer || 'invalid' in answer) return { error: { message: 'Your card number is incomplete or invalid.' } };
      if (answer.isRefused) return { error: { message: 'We are unable to authenticate your payment method.' } };
      return { paymentMethod: { id: answer.token } };
    },
  };
};

Object.assign(window, { Stripe });
