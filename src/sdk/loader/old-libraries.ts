const isIterable = (value: unknown): value is Iterable<unknown> => Symbol.iterator in Object(value);

const listOf = (items: unknown): unknown[] => [...(isIterable(items) ? items : Array.prototype.slice.call(items))];

/** The browser's own, whatever a page has put in its place. */
const BrowserPromise = (async () => undefined)().constructor as PromiseConstructor;

/** Old frameworks bring promises of theirs, which lack what came later. Adding that takes nothing from the page. */
function mendPromises(): void {
  const present: Partial<PromiseConstructor> = Promise;
  const made: Partial<Promise<unknown>> = Promise.prototype;
  present.allSettled ??= BrowserPromise.allSettled;
  made.finally ??= BrowserPromise.prototype.finally;
}

/**
 * Libraries from before the language had these functions put their own in the place, which know less. The page keeps
 * those for its own calls; a call that only the language's function understands gets what it expects.
 */
export function mendLanguage(): void {
  mendPromises();
  const { from } = Array;
  if (from(new Set([1]))[0] !== 1) {
    Array.from = (items: never, convert?: (item: unknown, index: number) => unknown): never[] =>
      convert || (isIterable(items) && (items as unknown as ArrayLike<never>).length === undefined)
        ? (listOf(items).map(convert ?? ((item) => item)) as never[])
        : from(items);
  }
  const { reduce } = Array.prototype;
  if ([1, 2].reduce((sum, item) => sum + item) !== 3) {
    Array.prototype.reduce = function (this: unknown[], ...given: unknown[]): unknown {
      const [step, ...initial] = given;
      if (typeof step !== 'function') return reduce.apply(this, given as never);
      const items = [...initial, ...listOf(this)];
      if (!items.length) throw new TypeError('Nothing to reduce');
      let result = items.shift();
      items.forEach((item, index) => (result = step(result, item, index + 1 - initial.length, this) as unknown));
      return result;
    };
  }
}
