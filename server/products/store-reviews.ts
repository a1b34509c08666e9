/*
 * Supplies a fixed list of sample store reviews with author pictures drawn in code. Each review
 * passes its author's name and color to the portrait builder and stores the data URI that comes
 * back, so the pictures need no image files.
 */
import type { StoreReview } from '../../src/product-page/below/store-reviews.component';

/** A drawn face is nobody's; letters will do. */
const portrait = (name: string, color: string): string => {
  // The name must not be empty and goes in unescaped: "Gordon T." gives "G".
  const letter = `<text x="20" y="27" text-anchor="middle" fill="white" font-family="sans-serif" font-size="18">${name[0]}</text>`;
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><rect width="40" height="40" fill="${color}"/>${letter}</svg>`;
  // Encoding is needed because a bare "#" would start a URL fragment and cut the drawing off;
  // "#7a1f3d" becomes "%237a1f3d".
  return `data:image/svg+xml,${encodeURIComponent(drawing)}`;
};

const review = (rating: number, name: string, color: string, when: string, text: string): StoreReview => ({
  rating,
  author_name: name,
  profile_photo_url: portrait(name, color),
  relative_time_description: when,
  text,
});

/** What people write about the stores elsewhere. One of them was not pleased. */
export const STORE_REVIEWS: readonly StoreReview[] = [
  review(
    5,
    'Marguerite',
    '#7a1f3d',
    'a week ago',
    'I asked for something to go with rhubarb. They thought about it for longer than I have thought about some jobs. It was perfect.',
  ),
  review(3, 'Gordon T.', '#5a5a66', 'two weeks ago', 'Good wine. The parking is a punishment.'),
  review(
    4.5,
    'Yuki',
    '#1d6a5a',
    'a month ago',
    'Ordered at six, opened at seven. The driver knew the name of our dog by the second delivery.',
  ),
  review(4, 'Luis Ortega', '#a35a00', 'two months ago', 'Small place, short queue, long memory for what you liked.'),
];
