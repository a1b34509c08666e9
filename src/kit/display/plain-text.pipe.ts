import { Pipe, type PipeTransform } from '@angular/core';

/** The words of markup, for labels and short previews. */
@Pipe({ name: 'plainText' })
export class PlainTextPipe implements PipeTransform {
  transform(markup: string | null | undefined): string {
    return (markup ?? '').replace(/<[^>]*>/g, '').replace(/&nbsp;/gi, ' ');
  }
}
