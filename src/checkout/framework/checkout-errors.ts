import { errorText } from '../../shared/error-text';

export interface CheckoutError {
  /** For the shopper. */
  readonly message: string;
  /** The step that it is about, by its `value`; empty when it is about none. */
  readonly value: string;
}

/** Words of the server, what the shopper reads in their place, and the step concerned. The first that fits counts. */
const KNOWN: readonly (readonly [words: string, message: string, step: string])[] = [
  ['payment_method', 'Please enter a valid payment method', 'credit_card'],
  ['payment_token', 'Please enter a valid payment method', 'credit_card'],
  ['payment method details', '', 'credit_card'],
  ['phone_number', 'Please enter a phone number', 'phone_number'],
  ['retrieve the customer address', 'Please enter a valid address', 'address'],
  ['invalid address was provided', '', 'address'],
  ["we currently don't have a delivery service available", '', 'address'],
  ['Gift phone number is missing', 'Please enter the gift recipient phone number', 'gift_data'],
  ['Gift name is missing', 'Please enter the gift recipient name', 'gift_data'],
];

interface RefusedAnswer {
  readonly errors?: string | readonly string[];
}

function wordsOf(failure: unknown): string {
  const { errors } = (typeof failure === 'object' && failure ? failure : {}) as RefusedAnswer;
  const first = typeof errors === 'string' ? errors : errors?.[0];
  return first || errorText(failure);
}

const isAboutStep = (failure: unknown): failure is CheckoutError =>
  typeof failure === 'object' && failure !== null && 'message' in failure && 'value' in failure;

/** What a refused total or order means for the shopper. */
export function parseErrorMessage(failure: unknown): CheckoutError {
  if (isAboutStep(failure)) return failure;
  const words = wordsOf(failure);
  const [, message, value] = KNOWN.find(([part]) => words.includes(part)) ?? ['', '', ''];
  return { message: message || words, value };
}
