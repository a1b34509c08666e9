/** What others may use of a part. */
export type Members<T> = Pick<T, keyof T>;

type Joined<T extends readonly object[]> = T extends readonly [infer A, ...infer R extends readonly object[]]
  ? Members<A> & Joined<R>
  : unknown;

/**
 * Shows the members of several parts as those of one object, for older screens and merchants' scripts, which know no
 * parts. What they assign reaches the part that has the member. Our own code names the part that it needs.
 */
export const membersOf = <const T extends readonly object[]>(...parts: T): Joined<T> => {
  const ownerOf = (name: PropertyKey): object => parts.find((part) => name in part) ?? parts[0]!;
  return new Proxy(
    {},
    {
      has: (_, name) => name in ownerOf(name),
      get(_, name) {
        const owner = ownerOf(name);
        const member: unknown = Reflect.get(owner, name);
        const isMethod = typeof member === 'function' && !Object.hasOwn(owner, name);
        return isMethod ? (member as () => unknown).bind(owner) : member;
      },
      set: (_, name, value) => Reflect.set(ownerOf(name), name, value),
      defineProperty: (_, name, member) => Reflect.defineProperty(ownerOf(name), name, member),
      deleteProperty: (_, name) => Reflect.deleteProperty(ownerOf(name), name),
      getOwnPropertyDescriptor: (_, name) => Reflect.getOwnPropertyDescriptor(ownerOf(name), name),
    },
  ) as Joined<T>;
};
