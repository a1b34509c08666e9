const listOf = (items: Iterable<unknown> | ArrayLike<unknown>): unknown[] =>
  Symbol.iterator in Object(items) ? [...(items as Iterable<unknown>)] : [...Array.prototype.slice.call(items)];

/**
 * Libraries from before the language had these functions put their own in the place, which know less. The page keeps
 * those for its own calls; a call that only the language's function understands gets what it expects.
 */
export function mendLists(): void {
  const { from } = Array;
  if (from(new Set([1]))[0] !== 1) {
    Array.from = (items: never, convert?: (item: unknown, index: number) => unknown): never[] => {
      const isList = Object(items).length !== undefined;
      if (typeof convert !== 'function' && (isList || !(Symbol.iterator in Object(items)))) return from(items);
      return listOf(items).map((item, index) => (convert ? convert(item, index) : item)) as never[];
    };
  }
  const { reduce } = Array.prototype;
  if ([1, 2].reduce((sum, item) => sum + item) !== 3) {
    Array.prototype.reduce = function (this: unknown[], ...given: unknown[]): unknown {
      const [step, ...initial] = given;
      if (typeof step !== 'function') return reduce.apply(this, given as never);
      const items = [...initial, ...listOf(this)];
      if (!items.length) throw new TypeError('Reduce of empty array with no initial value');
      let result = items[0];
      for (let next = 1; next < items.length; next++) {
        result = step(result, items[next], next - initial.length, this) as unknown;
      }
      return result;
    };
  }
}
