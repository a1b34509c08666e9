/*
 * Writes a list's length before a word, adding "s" unless it is exactly one.
 */
import { Pipe, PipeTransform } from '@angular/core';

/** How many there are: "1 Item", "2 Items". */
@Pipe({ name: 'countItems' })
export class CountItemsPipe implements PipeTransform {
  transform(list: readonly unknown[] | null | undefined, word: string): string {
    // A missing list counts as empty: "0 Items".
    const count = list?.length ?? 0;
    return `${count} ${word}${count === 1 ? '' : 's'}`;
  }
}
