import { Signal, linkedSignal } from '@angular/core';

/** What a text holds, when it can be read at all; a record is one already. */
export function readRecord<T>(value: T | string | null | undefined): { readonly record?: T } | undefined {
  if (typeof value !== 'string') return { record: value ?? undefined };
  if (value.trim() === '') return {};
  try {
    return { record: JSON.parse(value) as T };
  } catch {
    return undefined;
  }
}

/** What a page has given to an element. Whoever wrote the page hears of a text that holds no record, or list. */
export function readInput<T>(value: T | string | null | undefined): { readonly record?: T } | undefined {
  const readable = readRecord(value);
  // A number is readable, too.
  if (typeof value !== 'string' || (readable && typeof (readable.record ?? {}) === 'object')) return readable;
  import('./unreadable-input').then(({ tellOfText }) => tellOfText(value)).catch(() => undefined);
  return undefined;
}

/**
 * The record behind an input that a page may set as a property (the record itself) or as an attribute (its JSON text).
 * Unreadable text keeps the record that was there before.
 */
export function recordFrom<T extends object>(value: () => T | string | null | undefined): Signal<T | undefined> {
  return linkedSignal<T | string | null | undefined, T | undefined>({
    source: value,
    computation: (current, previous) => {
      const readable = readInput(current);
      return readable ? readable.record : previous?.value;
    },
  }).asReadonly();
}
