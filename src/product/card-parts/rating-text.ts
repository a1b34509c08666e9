/**
 * Turns a product's average rating into text, short or with the number of reviews, and accepts a
 * missing product.
 */
export interface RatedProduct {
  readonly product_rating?: number;
  readonly number_of_product_ratings?: number;
}

const oneDecimal = (rating: number): string => (Math.round(rating * 10) / 10).toFixed(1);

/** "4.5", or across a whole line "4.5 (38 Reviews)". */
export function ratingText(product: RatedProduct | null | undefined, isHorizontal = false): string {
  // Missing, unreadable and negative ratings all become 0, which reads "0.0" or "No Reviews".
  const rating = Math.max(Number(product?.product_rating) || 0, 0);
  if (!isHorizontal) return oneDecimal(rating);
  return rating ? `${oneDecimal(rating)} (${product?.number_of_product_ratings ?? 0} Reviews)` : 'No Reviews';
}
