/** Can be called with `new`, and on an object that a merchant's script has made. */
export interface ConstructorFunction<Instance, Given extends unknown[]> {
  new (...given: Given): Instance;
  call(instance: Instance, ...given: Given): void;
  apply(instance: Instance, given: Given): void;
  readonly prototype: Instance;
}

/**
 * Merchants' scripts derive from the widgets in the way of their time: they run the constructor on an object of their
 * own and put the operations into its prototype. A class allows neither, so the widgets are functions that fill `this`.
 *
 * @param operations those that it adds to the ones of `base`, or puts in their place
 */
export function constructorFunction<Instance extends object, Given extends unknown[]>(
  fill: (this: Instance, ...given: Given) => void,
  operations: Partial<Instance> & ThisType<Instance>,
  base?: { readonly prototype: object },
): ConstructorFunction<Instance, Given> {
  const made = fill as unknown as ConstructorFunction<Instance, Given> & { prototype: object };
  made.prototype = Object.assign(Object.create(base?.prototype ?? Object.prototype) as object, operations) as Instance;
  Object.defineProperty(made.prototype, 'constructor', { value: made, configurable: true, writable: true });
  return made;
}
