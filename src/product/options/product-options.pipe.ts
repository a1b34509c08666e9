import { Injectable, Pipe, PipeTransform } from '@angular/core';
import type { OptionSize, ProductOptionRecord, StoreEntry } from '../../core/models/product';
import { optionText, sizeText } from './size-text';

/** A product as search and lists give it; the rows of a search preview carry a ready text in place of options. */
export interface ProductWithOptions {
  readonly merchants?: readonly StoreEntry[] | null;
  readonly size?: unknown;
}

const SAME: readonly (keyof OptionSize)[] = ['quantity', 'measure', 'unit'];

const isSameSize = (one: OptionSize, other: OptionSize): boolean =>
  SAME.every((part) => String(one[part] ?? '') === String(other[part] ?? ''));

/** The size that all options share, whatever their packs; nothing when they differ. */
function commonSize(options: readonly ProductOptionRecord[]): OptionSize | undefined {
  const first = options[0]!.option_params!.size;
  if (!first) return undefined;
  // An option without any size makes the whole text unreliable, hence the throw.
  return options.every((option) => isSameSize(first, requiredSize(option))) ? first : undefined;
}

function requiredSize({ option_params }: ProductOptionRecord): OptionSize {
  if (!option_params?.size) throw new TypeError('An option has no size');
  return option_params.size;
}

function optionsText(options: readonly ProductOptionRecord[], omitNotAvailable: boolean): string {
  if (options.length === 1) return optionText(options[0], !omitNotAvailable);
  const size = commonSize(options);
  const text = size ? sizeText({ ...size, pack: undefined }) : '';
  return `${options.length} Options${text && ` (${text})`}`;
}

/** What a card says about the options of a product: "750 mL Bottle" or "3 Options (750 mL Bottle)". */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'productOptions' })
export class ProductOptionsPipe implements PipeTransform {
  transform(product: ProductWithOptions | null | undefined, omitNotAvailable = false): string {
    if (!product?.merchants) return typeof product?.size === 'string' ? product.size : '';
    try {
      return optionsText(product.merchants[0]?.product_options ?? [], omitNotAvailable);
    } catch {
      return '';
    }
  }
}
