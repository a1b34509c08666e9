/** Result codes that this server answers with. The client tests some of them by number. */
export const ResultCode = {
  success: 0,
  unknownError: 1,
  authorizationError: 2,
  missingParameter: 3,
  invalidParameter: 4,
  notFound: 5,
  invalidTransition: 7,
  invalidTransaction: 8,
  couponMinimumNotReached: 9,
  authenticationError: 10,
  missingAssociation: 11,
  noDelivery: 13,
  noDeliveryAtThisTime: 14,
  deliveryMinimumNotReached: 15,
} as const;

export type ResultCode = (typeof ResultCode)[keyof typeof ResultCode];

/** Every REST answer has this form. */
export interface Envelope {
  readonly result: number;
  readonly data: unknown;
  readonly description: string;
  readonly errors?: unknown;
}

/** Thrown by a call that turns the request down. It reaches the client as HTTP 200, since a 4xx would lose the text. */
export class Refusal extends Error {
  constructor(
    readonly description: string,
    readonly code: ResultCode = ResultCode.unknownError,
    readonly details: { readonly data?: unknown; readonly errors?: unknown } = {},
  ) {
    super(description);
    this.name = 'Refusal';
  }
}

export const accepted = (data: unknown): Envelope => ({
  result: ResultCode.success,
  data: data ?? null,
  description: '',
});

export const refused = (refusal: Refusal): Envelope => ({
  result: refusal.code,
  data: refusal.details.data ?? null,
  description: refusal.description,
  ...(refusal.details.errors === undefined ? {} : { errors: refusal.details.errors }),
});

/** Turns a request down; reads well at the end of an expression: `find(id) ?? refuse('No such order.')`. */
export const refuse = (
  description: string,
  code?: ResultCode,
  details?: { readonly data?: unknown; readonly errors?: unknown },
): never => {
  throw new Refusal(description, code, details);
};
