import type { ProductRecord } from './product-record';

const GIFT_CARD = /\be?[- ]?gift[- ]?(card|certificate|voucher)s?\b/i;

/** Stores keep boxes and glasses among their gifts, too: what is a gift card says so. */
export const isGiftCard = (product: ProductRecord): boolean => {
  const { views, name, _name, basic_category, additional_properties } = product;
  const words = [name, _name, basic_category, additional_properties?.['type']].flat();
  return Boolean(views?.includes('gifts')) && words.some((text) => GIFT_CARD.test(String(text ?? '')));
};
