import { recordModel } from '../../shared/record-model';

interface ReviewFields {
  readonly reviewerName?: string | null;
  readonly rating?: number | null;
  /** Customers' reviews only. */
  readonly date?: string | null;
  /** Markup of the server. */
  readonly review?: string | null;
  /** The customer gave stars without words. */
  readonly isEmpty?: boolean;
  /** Short name of the magazine or critic, by which a product's badge finds the review. */
  readonly acronym?: string | null;
  readonly type?: 'external';
}

/** One review as it is shown. */
export class ProductReview extends recordModel<ReviewFields>() {
  isExternalReview(): boolean {
    return this.type === 'external';
  }
}
