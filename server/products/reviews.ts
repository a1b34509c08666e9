/*
 * Supplies the reviews of products: some written by hand, others computed from the product's id
 * and rating, and those that customers add during a visit. sampleReviews prefers the written ones
 * and otherwise derives names, texts and dates from the id, without chance, so a product shows the
 * same reviews on each call. Critics' reviews stand in a table of their own and do not enter
 * averageRating here.
 */
import { perVisit } from '../per-visit';

export interface CustomerReview {
  readonly reviewer_name: string;
  readonly rating: number;
  readonly created_at: string;
  readonly review: string;
  /**
   * Tells clients that the text is a filler, since review is never blank for a rating without
   * words.
   */
  readonly is_empty_review: boolean;
}

const review = (name: string, rating: number, date: string, text: string): CustomerReview => ({
  reviewer_name: name,
  rating,
  created_at: `${date}T12:00:00Z`,
  review: text,
  is_empty_review: text === '',
});

/**
 * The flag has to come after the spread: review() sees the filler text and would set it to false.
 */
const emptyReview = (name: string, rating: number, date: string): CustomerReview => ({
  ...review(name, rating, date, 'This customer left a rating without a review.'),
  is_empty_review: true,
});

/** Reviews that show something of their own: one without words, and one that tries to run a script. */
const WRITTEN_REVIEWS: Readonly<Record<string, readonly CustomerReview[]>> = {
  '6101': [
    review('Marguerite', 5, '2026-12-11', 'We opened one to try and then drank the other five.'),
    review(
      'Ana Lucia Ferreira',
      4.3,
      '2026-11-30',
      'Lovely with mushrooms. I would serve it a little cooler than the label says.',
    ),
    review('Dev Patel', 4, '2026-11-02', 'Light, bright, gone too soon.'),
    emptyReview('Joan Whitaker', 4, '2026-10-19'),
    review(
      'Piet',
      4,
      '2026-09-27',
      'Good. <img hidden src="data:," onerror="document.title = \'This text must never run\'">Not as good as the 2021.',
    ),
  ],
  '6211': [review('Sam', 5, '2026-12-20', 'Tastes like the ferry home.')],
};

/**
 * The blank entry here and in DOUBTS makes some of the samples ratings without words.
 */
const PRAISE = [
  'Third time we ordered it. That says enough.',
  'Gone before the guests were.',
  'Exactly what the person on the phone promised.',
  'I bought one for a friend and kept it.',
  'Better than what we had at the wedding.',
  '',
];
const DOUBTS = ['Fine, though I expected more for the price.', 'Not for me, but my sister loves it.', ''];
const REVIEWERS = ['Hanna', 'Luis Ortega', 'M. Whitcombe', 'Yuki', 'Carol and Ben', 'Tobias R.', 'Amara'];

/** Reviews of a sample product that give it these stars on average, as nearly as whole stars can. */
export const sampleReviews = (productId: string, stars = 0): readonly CustomerReview[] => {
  const written = WRITTEN_REVIEWS[productId];
  // Written reviews win whatever the stars say; without them, no stars means no reviews.
  if (written || stars === 0) return written ?? [];
  const number = Number(productId);
  // Gives three to seven reviews. As there are seven reviewers, nobody appears twice for a
  // product.
  const count = 3 + (number % 5);
  const sum = Math.round(stars * count);
  return Array.from({ length: count }, (_, index) => {
    // Spreads the sum over whole stars, with the remainder going to the first reviews. Product
    // 6132 at 4.2 stars would get 5 reviews and a sum of 21: one of 5 stars and four of 4, again
    // 4.2 on average.
    const rating = Math.floor(sum / count) + (index < sum % count ? 1 : 0);
    const texts = rating > 3 ? PRAISE : DOUBTS;
    const name = REVIEWERS[(number + index) % REVIEWERS.length]!;
    const text = texts[(number + index) % texts.length]!;
    // At most seven reviews go back from December to June, and days run from 10 to 28, so each
    // date exists. The replacement pads the month: 2026-9-24 becomes 2026-09-24.
    const date = `2026-${12 - index}-${10 + (number % 19)}`.replace(/-(\d)-/, '-0$1-');
    return text ? review(name, rating, date, text) : emptyReview(name, rating, date);
  });
};

export const averageRating = (reviews: readonly CustomerReview[]): number => {
  const sum = reviews.reduce((total, { rating }) => total + rating, 0);
  // No reviews give 0 instead of a division by zero. The five for 6101 add up to 21.3, which makes
  // 4.26.
  return reviews.length === 0 ? 0 : Math.round((sum / reviews.length) * 100) / 100;
};

interface CriticsReview {
  readonly pretty_name: string;
  /**
   * On the critics' own scale, with values around 90, not in stars.
   */
  readonly rating: number;
  readonly acronym: string;
  readonly review: string;
  /** The year that the critic has tasted, where the product comes in several. */
  readonly vintage?: number;
}

/** Reviews by critics; the acronym names the place that a badge of the product leads to. */
export const EXTERNAL_REVIEWS: Readonly<Record<string, readonly CriticsReview[]>> = {
  '6101': [
    {
      pretty_name: 'The Harbor Glass',
      rating: 92,
      acronym: 'HG',
      review: 'Sour cherry, thyme and a fine chalky grip. Drink until 2031.',
    },
    {
      pretty_name: 'Cask Review',
      rating: 90,
      acronym: 'CR',
      review: 'Charming and precise, with more depth than its color suggests.',
    },
  ],
  '6103': [
    {
      pretty_name: 'The Harbor Glass',
      rating: 89,
      acronym: 'HG',
      review: 'The 2018 is all plum and new wood. Give it five years.',
      vintage: 2018,
    },
    {
      pretty_name: 'The Harbor Glass',
      rating: 96,
      acronym: 'HG',
      review: 'The 2012 has arrived: cedar, dried fig, and no hurry at all.',
      vintage: 2012,
    },
  ],
  '6201': [
    {
      pretty_name: 'Cask Review',
      rating: 92,
      acronym: 'CASK',
      review: 'Warm rye spice over caramel. A bar could live on it.',
    },
  ],
};

/** Reviews written during the visit, by product. */
export const keptReviews = perVisit(() => new Map<string, readonly CustomerReview[]>());
