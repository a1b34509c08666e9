import { Outcome } from './outcome';

type AnyCall = (...parameters: never[]) => Promise<unknown>;

export const LATER = 1;

/** Every call by its name, groups of calls within. The compiler tells when one is missing. */
export type Outline<C> = { readonly [K in keyof C]: C[K] extends AnyCall ? typeof LATER : Outline<C[K]> };

/** What callers get before the calls are there: the same, and everyone may subscribe. */
export type Later<C> = {
  readonly [K in keyof C]: C[K] extends (...parameters: infer P) => Promise<infer R>
    ? C[K] extends (...parameters: P) => Outcome<R>
      ? C[K]
      : (...parameters: P) => Outcome<R>
    : C[K];
};

interface Names {
  readonly [name: string]: Names | number;
}

function offer(names: Names, load: () => Promise<unknown>): object {
  const entries = Object.entries(names).map(([name, inner]) => {
    if (typeof inner === 'object') {
      return [name, offer(inner, async () => ((await load()) as Record<string, unknown>)[name])];
    }
    const ask = async (parameters: never[]) => ((await load()) as Record<string, AnyCall>)[name]!(...parameters);
    return [name, (...parameters: never[]) => new Outcome(ask(parameters))];
  });
  return Object.fromEntries(entries) as object;
}

/** Offers calls at once, and loads their code with the first of them. They begin in the order in which they were made. */
export function later<C extends object>(outline: Outline<C>, load: () => Promise<C>): Later<C> {
  let loading: Promise<C> | undefined;
  const loadOnce = () =>
    (loading ??= load().catch((failure: unknown) => {
      loading = undefined;
      throw failure;
    }));
  return offer(outline as unknown as Names, loadOnce) as Later<C>;
}
