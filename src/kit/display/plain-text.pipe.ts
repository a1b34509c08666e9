import { Pipe, type PipeTransform } from '@angular/core';

/** What begins or ends a line of its own, or a cell: words before and after it are two. */
const BETWEEN_WORDS = /<(?=\/?(?:br|p|div|li|t(?:[dhr]|able)|h\d)\b)/gi;

/** The words of markup, for labels and short previews. */
@Pipe({ name: 'plainText' })
export class PlainTextPipe implements PipeTransform {
  transform(markup: string | null | undefined): string {
    const { body } = new DOMParser().parseFromString((markup ?? '').replace(BETWEEN_WORDS, ' <'), 'text/html');
    return body.textContent.replace(/\s+/g, ' ').trim();
  }
}
