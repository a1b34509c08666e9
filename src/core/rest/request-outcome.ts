import type { Envelope } from '../../shared/result-codes';

export const isEnvelope = (answer: unknown): answer is Envelope =>
  typeof answer === 'object' && answer !== null && 'result' in answer;

const FAILED = 'Request failed with status';

export const statusText = (status: number) => `${FAILED} ${status}. Please try again later.`;

/** Why the client itself did not do something, in words for the customer. Nothing has changed. */
export class Refusal extends Error {
  override readonly name = 'Refusal';
}

/** Whether somebody refused, so that nothing has changed. After any other failure the server may have done what was asked. */
export const isRefusal = (failure: unknown): boolean =>
  typeof failure === 'string' ? !failure.startsWith(FAILED) : failure instanceof Refusal || isEnvelope(failure);

/** A request without a readable answer. Its status is 0 when there was no answer at all. */
export class RequestFailure extends Error {
  constructor(
    readonly status: number,
    options?: ErrorOptions,
  ) {
    super(status ? statusText(status) : 'The request got no answer.', options);
    this.name = 'RequestFailure';
  }
}
