export const capitalized = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/** `show_quantity_control` as `showQuantityControl`: how the client names what the server names in snake case. */
export function camelCase(text: string): string {
  return text.toLowerCase().replace(/[^a-z\d]+([^])/g, (_, next: string) => next.toUpperCase());
}

/** A new record with its own keys in camel case; the values stay as they are. */
export function convertToCamelCase(record: Readonly<Record<string, unknown>> | null | undefined) {
  return Object.fromEntries(Object.entries(record ?? {}).map(([key, value]) => [camelCase(key), value]));
}
