const escaped = (text: string): string => text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/**
 * Puts values in the place of `{{ their name }}` in markup that is kept elsewhere for all stores. What has no value stays
 * as it was written. A value can't become markup itself.
 */
export const fillPlaceholders = (markup: string, values: object | null | undefined): string =>
  markup.replace(/\{\{([^}]+)\}\}/g, (placeholder, written: string) => {
    const name = written.trim();
    const value: unknown = values && Object.hasOwn(values, name) ? values[name as keyof typeof values] : undefined;
    return typeof value === 'string' || typeof value === 'number' ? escaped(String(value)) : placeholder;
  });
