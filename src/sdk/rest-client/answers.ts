import type { PendingAnswer } from '../../shared/request';
import type { Envelope } from '../../shared/result-codes';

/** What becomes of an answer. The request can still be given up where it could before. */
export function readAnswer<T, R>(answer: PendingAnswer<T>, read: (value: T) => R | Promise<R>): PendingAnswer<R> {
  const outcome = Promise.resolve(answer).then(read);
  return answer.abort ? Object.assign(outcome, { abort: () => answer.abort?.() }) : outcome;
}

/** The data of an accepted answer; a refusal fails with what the caller makes of it, as a rule the description. */
export function dataOf<T>(
  answer: PendingAnswer<Envelope<T>>,
  reasonOf: (envelope: Envelope<T>) => unknown = ({ description }) => description,
): PendingAnswer<T> {
  return readAnswer(answer, (envelope) =>
    envelope.result === 0 ? envelope.data : Promise.reject<T>(reasonOf(envelope)),
  );
}
