/** The form of every answer of the platform's server. */
export interface Envelope<T = unknown> {
  /** 0 for success, else one of `API_ERROR`. */
  readonly result: number;
  readonly data: T;
  /** Why the call was refused, for people. */
  readonly description?: string;
  /** Details of some refusals. */
  readonly errors?: unknown;
}

/** Result codes under the names by which callers test them. 20 to 24 come from the card processor. */
export const API_ERROR = {
  success: 0,
  unknownError: 1,
  authorizationError: 2,
  missingParameter: 3,
  invalidParameter: 4,
  mongoDocumentNotFoundError: 5,
  invalidFileType: 6,
  invalidTransition: 7,
  invalidTransaction: 8,
  couponMinimumNotReached: 9,
  authenticationError: 10,
  missingAssociation: 11,
  passwordExpired: 12,
  noDelivery: 13,
  noDeliveryAttThisTime: 14,
  deliveryMinimumNotReached: 15,
  braintreeError: 20,
  unknownBraintreeError: 21,
  unknownTransactionError: 22,
  braintreeNotFoundError: 23,
  braintreeSettlementDeclined: 24,
} as const;

/** Whether an answer carries the expected code; servers and forms sometimes give it as text. */
export function apiCodeMatch(code: unknown, expected: unknown): boolean {
  const comparable = (value: unknown) => (typeof value === 'string' && value.trim() !== '' ? Number(value) : value);
  return comparable(code) === comparable(expected);
}
