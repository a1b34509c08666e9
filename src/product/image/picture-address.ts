import type { Product } from '../../core/models/product';

/** "thumbnail", "small", "medium", "large", "larger", "original" and whatever else the image host serves. */
export type ImageSize = string;
/** Addresses of one picture by size. */
export type ImageRecord = Readonly<Record<string, string>>;

const filled = (picture: ImageRecord | null | undefined): ImageRecord =>
  Object.fromEntries(Object.entries(picture ?? {}).filter(([, address]) => address));

/**
 * Where a product's picture of a size lies: that of the current option comes before the product's own, and a chosen one
 * before both. The host serves all sizes under one path, so a size that is not listed is found from the large one.
 */
export function pictureAddress(product: Product, size: ImageSize, chosen?: ImageRecord | null): string | undefined {
  const own = product.images?.primary;
  const source = chosen ?? { ...filled(own), ...filled(product.optionDisplayData.images?.primary) };
  const isListed = Boolean(own && size in own);
  return (isListed && source[size]) || source['large']?.replace('large', size);
}
