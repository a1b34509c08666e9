import type { Product } from '../../core/models/product';
import type { ImageRecord } from '../../product';

interface Pictures {
  readonly primary?: ImageRecord;
  readonly more_images?: readonly ImageRecord[];
}

/** Those that come first in the list and hold a picture. */
export const firstPictures = (...candidates: readonly (Pictures | null | undefined)[]): Pictures | undefined =>
  candidates.find((pictures) => Object.keys(pictures?.primary ?? {}).length > 0) ?? undefined;

/** The pictures of the chosen option, or else those of the product. */
export const picturesOf = (product: Product): Pictures | undefined =>
  firstPictures(product.optionDisplayData.images, product.images);

/** The first picture, and then all others in their order. */
export const imagesToArray = (pictures: Pictures | undefined): readonly ImageRecord[] =>
  pictures ? [pictures.primary!, ...(pictures.more_images ?? [])] : [];
