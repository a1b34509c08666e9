import { perVisit } from '../per-visit';

export interface CustomerReview {
  readonly reviewer_name: string;
  readonly rating: number;
  readonly created_at: string;
  readonly review: string;
  readonly is_empty_review: boolean;
}

const review = (name: string, rating: number, date: string, text: string): CustomerReview => ({
  reviewer_name: name,
  rating,
  created_at: `${date}T12:00:00Z`,
  review: text,
  is_empty_review: text === '',
});

const emptyReview = (name: string, rating: number, date: string): CustomerReview => ({
  ...review(name, rating, date, 'This customer left a rating without a review.'),
  is_empty_review: true,
});

/** Reviews by shoppers: many, one, and one that tries to run a script. */
export const CUSTOMER_REVIEWS: Readonly<Record<string, readonly CustomerReview[]>> = {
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

/** Reviews by critics; the acronym names the place that a badge of the product leads to. */
export const EXTERNAL_REVIEWS: Readonly<Record<string, readonly Readonly<Record<string, unknown>>[]>> = {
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
