import { Pipe, PipeTransform } from '@angular/core';
import type { OptionSize, ProductOptionRecord } from '../../core/models/product';
import { COMBO_PACK, isComboPack, joinTexts, titleCase, unitOf } from '../options/size-text';

/** Shorter than elsewhere, since it stands in a narrow list: "6 12oz Can", "1.75L". */
function formatSize(size: OptionSize): string {
  const measure = size.measure ?? '';
  const shortMeasure = measure.length === 1 ? measure.toUpperCase() : measure.toLowerCase();
  const amount = size.quantity && measure ? `${size.quantity}${shortMeasure}` : '';
  return joinTexts(size.pack, amount, titleCase(unitOf(size) ?? ''));
}

/** One parameter of an option as text, for the columns of a list of options. */
@Pipe({ name: 'optionParamFilter' })
export class OptionParamFilterPipe implements PipeTransform {
  transform(option: ProductOptionRecord | null | undefined, parameter: string): string {
    const params = option?.option_params;
    if (!params) return '';
    const isCombo = isComboPack(option);
    if (parameter === 'combo_pack' && isCombo) return COMBO_PACK;
    if (parameter === 'size') {
      // What is in a combo pack has sizes of its own.
      if (isCombo) return '';
      return params.size && Object.keys(params.size).length ? formatSize(params.size) : 'Size N/A';
    }
    const value = params[parameter];
    return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
  }
}
