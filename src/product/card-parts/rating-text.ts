export interface RatedProduct {
  readonly product_rating?: number;
  readonly number_of_product_ratings?: number;
}

const oneDecimal = new Intl.NumberFormat('en-US', { minimumFractionDigits: 1, maximumFractionDigits: 1 });

/** "4.5", or across a whole line "4.5 (38 Reviews)". */
export function ratingText(product: RatedProduct | null | undefined, isHorizontal = false): string {
  const rating = Math.max(Number(product?.product_rating) || 0, 0);
  if (!isHorizontal) return oneDecimal.format(rating);
  return rating ? `${oneDecimal.format(rating)} (${product?.number_of_product_ratings ?? 0} Reviews)` : 'No Reviews';
}
