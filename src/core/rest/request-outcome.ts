import type { Envelope } from '../../shared/result-codes';

export const isEnvelope = (answer: unknown): answer is Envelope =>
  typeof answer === 'object' && answer !== null && 'result' in answer;

const FAILED = 'Request failed with status';

export const statusText = (status: number) => `${FAILED} ${status}. Please try again later.`;

/** Whether the server refused, so that nothing has changed. After any other failure it may have done what was asked. */
export const isRefusal = (failure: unknown): boolean =>
  typeof failure === 'string' ? !failure.startsWith(FAILED) : isEnvelope(failure);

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
