import { Pipe, PipeTransform } from '@angular/core';
import { StringUtil } from '../utilities/string-util';

/** Shows a key such as `ready_for_pickup` as "Ready for pickup". */
@Pipe({ name: 'qzTitlecase' })
export class QzTitlecasePipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return StringUtil.toTitleCase(text ?? '');
  }
}
