type Callback = (...data: unknown[]) => unknown;

/**
 * Keeps what a callback does so far: one that a merchant's script sets in its place comes on top, and answers where it
 * has something to say.
 */
export function keepOwnWork(owner: object, name: string): void {
  const callbacks = owner as Record<string, Callback | undefined>;
  const own = callbacks[name]!;
  let given: Callback | undefined;
  Object.defineProperty(callbacks, name, {
    get: () =>
      given
        ? (...data: unknown[]) => {
            const answer = own(...data);
            return given!(...data) ?? answer;
          }
        : own,
    set: (callback?: Callback) => (given = callback),
  });
}
