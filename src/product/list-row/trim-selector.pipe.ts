import { Pipe, PipeTransform } from '@angular/core';

/** The names of a product's measures begin with "#" where the store keeps them. */
@Pipe({ name: 'trimSelector' })
export class TrimSelectorPipe implements PipeTransform {
  transform(selector: string | null | undefined): string {
    return (selector ?? '').replace('#', '');
  }
}
