import type { ActionRecord, PictureSize } from '../../core/rest/answers';

/** An advertisement of the store, as it comes with the results of a search. */
export interface PromoBanner {
  readonly id?: string | number;
  readonly image_url?: string | null;
  readonly desktop_image_url?: string | null;
  readonly dimensions_hash?: PictureSize | null;
  readonly desktop_dimensions_hash?: PictureSize | null;
  readonly description?: string | null;
  readonly is_hero?: boolean | null;
  readonly actions?: readonly ActionRecord[] | null;
}
