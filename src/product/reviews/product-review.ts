/** One review as it is shown. */
export class ProductReview {
  declare readonly reviewerName?: string | null;
  declare readonly rating?: number | null;
  /** Customers' reviews only. */
  declare readonly date?: string | null;
  /** Markup of the server. */
  declare readonly review?: string | null;
  /** The customer gave stars without words. */
  declare readonly isEmpty?: boolean;
  /** Short name of the magazine or critic, by which a product's badge finds the review. */
  declare readonly acronym?: string | null;
  declare readonly type?: 'external';

  constructor(fields: Omit<ProductReview, 'isExternalReview'>) {
    Object.assign(this, fields);
  }

  isExternalReview(): boolean {
    return this.type === 'external';
  }
}
