import { Observable, type Subscriber } from 'rxjs';

/**
 * One outcome for everyone, however late or often they ask; nobody has to. Our own code awaits it, older screens
 * subscribe.
 */
export class Outcome<T> extends Observable<T> implements Promise<T> {
  /** One that is at hand. Subscribers get it within their call. */
  static of<T>(value: T): Outcome<T> {
    return new Outcome<T>(Promise.resolve(value), (subscriber) => {
      subscriber.next(value);
      subscriber.complete();
    });
  }

  readonly [Symbol.toStringTag] = 'Outcome';

  constructor(
    private readonly outcome: Promise<T>,
    tell = (subscriber: Subscriber<T>): void => {
      outcome.then(
        (value) => {
          subscriber.next(value);
          subscriber.complete();
        },
        (failure: unknown) => subscriber.error(failure),
      );
    },
  ) {
    super(tell);
    outcome.catch(() => undefined);
  }

  then<A = T, B = never>(
    done?: ((value: T) => A | PromiseLike<A>) | null,
    failed?: ((reason: unknown) => B | PromiseLike<B>) | null,
  ): Promise<A | B> {
    return this.outcome.then(done, failed);
  }

  catch<B = never>(failed?: ((reason: unknown) => B | PromiseLike<B>) | null): Promise<T | B> {
    return this.outcome.catch(failed);
  }

  finally(done?: (() => void) | null): Promise<T> {
    return this.outcome.finally(done);
  }
}
