import { type WritableSignal, linkedSignal } from '@angular/core';

interface Meaning<V> {
  /** The value that the text stands for. */
  readonly read: (text: string) => V;
  readonly write: (value: V) => string;
}

/**
 * The text of a field whose value lives elsewhere. It follows that value, but stays as it was typed as long as it means
 * the same: "12," is on its way to 12.50.
 */
export const typedText = <V>(value: () => V, { read, write }: Meaning<V>): WritableSignal<string> =>
  linkedSignal<V, string>({
    source: value,
    computation: (now, before) => (before && read(before.value) === now ? before.value : write(now)),
  });
