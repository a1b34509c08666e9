/** Gives up on an answer that does not come. What was asked for may still happen. */
export function answerWithin<T>(ms: number, answer: Promise<T>, failure: string | Error): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(typeof failure === 'string' ? new Error(failure) : failure), ms);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
