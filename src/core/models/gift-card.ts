import type { ProductRecord } from './product-record';

const GIFT_CARD = /\be?[- ]?gift[- ]?(card|certificate|voucher)s?\b/i;
const BY_MAIL = /\be[- ]?gift|\b(digital|electronic|virtual)\b/i;

const wordsOf = ({ name, _name, basic_category, additional_properties }: ProductRecord): string[] =>
  [name, _name, basic_category, additional_properties?.['type']].flat().map((text) => String(text ?? ''));

/** Stores keep boxes and glasses among their gifts, too: what is a gift card says so. */
export const isGiftCard = (product: ProductRecord): boolean =>
  Boolean(product.views?.includes('gifts')) && wordsOf(product).some((text) => GIFT_CARD.test(text));

/** One that comes by e-mail. It has a checkout of its own, which asks to whom. */
export const isEGiftCard = (product: ProductRecord): boolean =>
  isGiftCard(product) && wordsOf(product).some((text) => BY_MAIL.test(text));
