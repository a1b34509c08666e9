import type { Product } from '../../core/models/product';
import type { ImageRecord } from '../../product';

interface Pictures {
  readonly primary?: ImageRecord;
  readonly more_images?: readonly ImageRecord[];
}

const hasFirst = (pictures: Pictures | undefined): boolean => Object.keys(pictures?.primary ?? {}).length > 0;

/** The pictures of the chosen option, or else those of the product. */
export function picturesOf(product: Product): Pictures | undefined {
  return [product.optionDisplayData.images, product.images].find(hasFirst);
}

/** The first picture, and then all others in their order. */
export const imagesToArray = (pictures: Pictures | undefined): readonly ImageRecord[] =>
  pictures ? [pictures.primary!, ...(pictures.more_images ?? [])] : [];
