type CamelCase<Name> = Name extends `${infer Word}_${infer Rest}` ? `${Word}${Capitalize<CamelCase<Rest>>}` : Name;

/** A record of the server under the client's names for its fields. */
export type InCamelCase<R> = { -readonly [Name in keyof R as CamelCase<Name & string>]: R[Name] };

export const capitalized = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/** `show_quantity_control` as `showQuantityControl`: how the client names what the server names in snake case. */
export function camelCase(text: string): string {
  return text.toLowerCase().replace(/[^a-z\d]+([^])/g, (_, next: string) => next.toUpperCase());
}

/** A new record with its own keys in camel case; the values stay as they are. */
export function convertToCamelCase<R extends object>(record: R | null | undefined): Partial<InCamelCase<R>> {
  return Object.fromEntries(Object.entries(record ?? {}).map(([key, value]) => [camelCase(key), value])) as Partial<
    InCamelCase<R>
  >;
}
