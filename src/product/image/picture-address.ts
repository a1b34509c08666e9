import type { Product } from '../../core/models/product';

/** "thumbnail", "small", "medium", "large", "larger", "original" and whatever else the image host serves. */
export type ImageSize = string;
/** Addresses of one picture by size. */
export type ImageRecord = Readonly<Record<string, string>>;

/**
 * Where a product's picture of a size lies: that of the current option comes before the product's own, and a chosen one
 * before both. The host serves all sizes under one path, so a size that is not listed is found from the large one.
 */
export function pictureAddress(product: Product, size: ImageSize, chosen?: ImageRecord | null): string | undefined {
  const own = product.images?.primary;
  const ofOption = product.optionDisplayData.images?.primary;
  const addressOf = (name: ImageSize) => (chosen ? chosen[name] : ofOption?.[name] || own?.[name]);
  const isListed = Boolean(own && size in own);
  return (isListed && addressOf(size)) || addressOf('large')?.replace('large', size);
}
