import type { Envelope } from '../../shared/result-codes';

export const isEnvelope = (answer: unknown): answer is Envelope =>
  typeof answer === 'object' && answer !== null && 'result' in answer;

export const statusText = (status: number) => `Request failed with status ${status}. Please try again later.`;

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
