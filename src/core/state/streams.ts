import { Observable } from 'rxjs';

/** A stream of one value that is at hand. The stream library's own `of` brings its schedulers into the first chunk. */
export const streamOf = <T>(value: T): Observable<T> =>
  new Observable((subscriber) => {
    subscriber.next(value);
    subscriber.complete();
  });
