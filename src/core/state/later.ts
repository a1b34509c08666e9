import { Outcome } from './outcome';

type Call = (...parameters: never[]) => Promise<unknown>;

/** What callers get before the calls are there: the same, and everyone may subscribe. */
export type Later<C> = {
  readonly [K in keyof C]: C[K] extends (...parameters: infer P) => Promise<infer R>
    ? C[K] extends (...parameters: P) => Outcome<R>
      ? C[K]
      : (...parameters: P) => Outcome<R>
    : C[K];
};

/** What the language and the framework look for on any object, to treat it in their own way. */
const isCall = (name: PropertyKey): name is string =>
  typeof name === 'string' && !/^(then|toJSON|ngOnDestroy)$/.test(name);

/** Each member is a call and a group of calls in one, since nobody knows yet which of the two it will turn out to be. */
function offer(target: object, load: () => Promise<unknown>): object {
  const offerMember = (name: PropertyKey): void => {
    if (!isCall(name) || Object.hasOwn(target, name)) return;
    const group = async () => (await load()) as Record<string, Call>;
    const call = (...parameters: never[]) => new Outcome(group().then((calls) => calls[name]!(...parameters)));
    Reflect.set(
      target,
      name,
      offer(call, async () => (await group())[name]),
    );
  };
  const offered = new Proxy(target, {
    has: (_, name) => isCall(name),
    get: (_, name) => (offerMember(name), Reflect.get(target, name)),
    getOwnPropertyDescriptor: (_, name) => (offerMember(name), Reflect.getOwnPropertyDescriptor(target, name)),
  });
  // A bound copy would have no members.
  Reflect.set(target, 'bind', () => offered);
  return offered;
}

/**
 * Offers calls at once, whatever their names, and loads their code with the first of them. They begin in the order in
 * which they were made.
 */
export function later<C extends object>(load: () => Promise<C>): Later<C> {
  let loading: Promise<C> | undefined;
  const loadOnce = () =>
    (loading ??= load().catch((failure: unknown) => {
      loading = undefined;
      throw failure;
    }));
  return offer({}, loadOnce) as Later<C>;
}
