/*
 * Words one product option as short texts and yes-or-no answers. It keeps no changing state, so
 * the methods can be called in any order. The size helpers do the basic wording, and the longer
 * labels and availability answers here are built from the shorter ones. A null or undefined option
 * is accepted wherever an option is taken and ends in a fallback text, an empty list or a plain
 * answer instead of an exception.
 */
import { Injectable } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faGift } from '@fortawesome/free-solid-svg-icons/faGift';
import type { ProductOptionRecord, UnitOfMeasure } from '../../core/models/product';
import { COMBO_PACK, SIZE_NOT_AVAILABLE, isComboPack, joinTexts, packText, quantityText, unitOf } from './size-text';

type Option = ProductOptionRecord | null | undefined;

export interface OptionTag {
  readonly icon: IconDefinition;
  readonly tooltip: string;
}

export interface AvailabilityStatus {
  readonly text: string;
  readonly tooltip: string;
}

interface StockComponent {
  readonly quantity?: number;
  readonly option?: ProductOptionRecord;
}

const VALUE_ADDED_PACKAGE: OptionTag = { icon: faGift, tooltip: 'Value Added Package' };

/** Some servers send counts as text. A missing one is no zero. */
const isZero = (count: unknown): boolean => count === 0 || (typeof count === 'string' && /^\s*0+\s*$/.test(count));

/** Facts about one option of a product, as cards, drop-downs, the cart and orders word them. */
@Injectable({ providedIn: 'root' })
export class OptionParamsHandlerService {
  /**
   * Compared letter for letter by tagInfoFor, so entries must be in the exact case of the tags:
   * "vap" matches, "VAP" does not.
   */
  readonly ALLOWED_TAGS: readonly string[] = [
    'gift box',
    'gift pack',
    'vap',
    'value added package',
    'value added packaging',
  ];

  get vapIcon(): OptionTag {
    return VALUE_ADDED_PACKAGE;
  }

  getVintage(option: Option): string | number | undefined {
    return option?.option_params?.vintage;
  }

  getUnit(option: Option): string | undefined {
    // Raises the first letter only and leaves the rest as it came: "bottle" gives "Bottle", but
    // "GIFT-BOX" stays in capitals.
    return unitOf(option?.option_params?.size)?.replace(/^\w/, (letter) => letter.toUpperCase());
  }

  /** The size without its unit: "6 pack 12 oz". Products chosen by measures show the bare number. */
  getHumanizedSize(option: Option, product?: { readonly isMatrixStyle?: boolean } | null): string {
    const params = option?.option_params;
    // A ready text wins over the structured size. Without either the answer is the fixed "not
    // available" text, while a size that lacks pack and quantity gives an empty one.
    if (params?.text) return params.text;
    if (!params?.size) return SIZE_NOT_AVAILABLE;
    return joinTexts(packText(params.size), quantityText(params.size, !product?.isMatrixStyle));
  }

  /** For example "Combo Pack (2x750ml, 1x375ml)". */
  getHumanizedComboLabel(option: Option): string {
    const parts = ((option?.stock_components ?? []) as readonly StockComponent[]).flatMap((component) => {
      const size = component.option?.option_params?.size;
      // A component without a count or a size is left out, since flatMap drops the empty array.
      // The measure is written as it came: 2 of 750 and "ml" give "2x750ml".
      return component.quantity && size ? `${component.quantity}x${size.quantity ?? ''}${size.measure ?? ''}` : [];
    });
    return parts.length ? `${COMBO_PACK} (${parts.join(', ')})` : COMBO_PACK;
  }

  /** What is seen on the option's tab is in it, also where the store wrote that itself. */
  getOptionFullLabel(option: Option): string {
    if (option?.option_str) return option.option_str;
    if (this.isComboPack(option)) return this.getHumanizedComboLabel(option);
    // The vintage stands between size and unit here, as in "750 mL 2019 Bottle"; optionText puts
    // it first.
    return joinTexts(this.getHumanizedSize(option), this.getVintage(option), this.getUnit(option));
  }

  isComboPack(option: Option): boolean {
    return isComboPack(option);
  }

  isSizeAvailable(option: Option): boolean {
    // Both forms of a missing size must be tested, because getHumanizedSize can return either.
    return !['', SIZE_NOT_AVAILABLE].includes(this.getHumanizedSize(option));
  }

  shouldShowSize(option: Option): boolean {
    return !this.isComboPack(option) && this.getHumanizedSize(option) !== '';
  }

  isAvailable(option: Option): boolean {
    // Counts sent as text work too: "5" becomes 5, and text that is no number becomes NaN, which
    // is not above 0.
    return Number(option?.quantity ?? 0) > 0;
  }

  isOutOfStock(option: Option): boolean {
    // A missing quantity is not out of stock. A zero purchase limit is excluded because
    // isCallforAvailability answers for it.
    return isZero(option?.quantity) && !isZero(option?.max_purchase_quantity);
  }

  isCallforAvailability(option: Option): boolean {
    return isZero(option?.max_purchase_quantity);
  }

  /**
   * The first match wins, so the order matters: quantity 5 with a purchase limit of 0 is
   * "Available", and only quantity 0 with that limit reaches "Allocated".
   */
  getAvailabilityStatus(option: Option): AvailabilityStatus {
    if (option?.preorder_details) return { text: 'Special Order', tooltip: '' };
    if (this.isAvailable(option)) return { text: 'Available', tooltip: '' };
    if (this.isOutOfStock(option)) return { text: 'Out of Stock', tooltip: '' };
    if (this.isCallforAvailability(option)) return { text: 'Allocated', tooltip: 'Call for Availability' };
    return { text: '', tooltip: '' };
  }

  getTagsForOption(option: Option): OptionTag[] {
    if (option?.original_option_params?.['gift_pack']) return [this.vapIcon];
    const known = (option?.store_specific_tags ?? []).flatMap((tag) => this.tagInfoFor(tag) ?? []);
    // Keeps the first tag of each tooltip, so "vap" and "gift box" together give one icon.
    return known.filter(({ tooltip }, place) => place === known.findIndex((tag) => tag.tooltip === tooltip));
  }

  tagInfoFor(tag: string): OptionTag | undefined {
    return this.ALLOWED_TAGS.includes(tag) ? this.vapIcon : undefined;
  }

  doesOptionHasTags(option: Option): boolean {
    return this.getTagsForOption(option).length > 0;
  }

  /** The largest unit that the product is sold in, for example "12 Bottles / Case". */
  getUnitOfMeasure(units: readonly UnitOfMeasure[]): string | undefined {
    // Relies on the list running from the smallest unit to the largest; an empty list gives
    // undefined.
    const unit = units.at(-1);
    if (!unit) return undefined;
    const { num_of_base_units: count = 1, base_unit_name: base, unit_name: name } = unit;
    return base && name ? `${count} ${base}${count > 1 ? 's' : ''} / ${name}` : undefined;
  }
}
