/*
 * Gives templates and injecting classes the label of one option by passing it to optionText, which
 * does all the wording and also accepts a missing option.
 */
import { Injectable, Pipe, PipeTransform } from '@angular/core';
import type { ProductOptionRecord } from '../../core/models/product';
import { optionText } from './size-text';

/** The label of one option, for example "2018 750 mL Bottle". */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'productOption' })
export class ProductOptionPipe implements PipeTransform {
  transform(option: ProductOptionRecord | null | undefined, showNotAvailable = false): string {
    return optionText(option, showNotAvailable);
  }
}
