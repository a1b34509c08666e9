/*
 * Serves the reviews of a product by customers and by critics, and takes new ones from customers
 * who are signed in. What a customer writes goes into keptReviews, and reviewsOf puts it before
 * the sample reviews, so it shows up, and counts in the average, from the next read on.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import { findProduct } from './shelf';
import { averageRating, EXTERNAL_REVIEWS, keptReviews, sampleReviews, type CustomerReview } from './reviews';
import { numberOf, textOf } from '../rest/request-data';
import { consumerOf } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';

const productIdOf = (call: ApiCall): string => {
  const id = call.params['productId'] ?? '';
  return findProduct(id) ? id : refuse('We don’t know this product.', ResultCode.notFound);
};

const reviewsOf = (call: ApiCall): readonly CustomerReview[] => {
  const id = productIdOf(call);
  // Samples are made from the product's own rating, and a product without one gets none unless
  // some are written for it.
  return [...(keptReviews(call.session).get(id) ?? []), ...sampleReviews(id, findProduct(id)?.product_rating)];
};

export const reviewCalls = (api: ApiRoutes): void => {
  api.get<Answers.CustomerReviews>('merchants/:merchantId/product/:productId/customer_reviews', (call) => {
    const reviews = reviewsOf(call);
    return {
      reviews,
      // Clients read the key in this spelling.
      avarage_rating: averageRating(reviews),
      number_of_ratings: reviews.length,
    };
  });

  api.post<Answers.Done>('merchants/:merchantId/product/:productId/customer_review', (call) => {
    const account =
      consumerOf(call.session) ?? refuse('You must be logged in to review.', ResultCode.authenticationError);
    const rating = numberOf(call.data['rating']);
    // The check for whole numbers also turns away NaN and halves such as 4.5.
    if (!Number.isInteger(rating) || rating < 1 || rating > 5)
      refuse('Choose one to five stars.', ResultCode.invalidParameter);
    const id = productIdOf(call);
    const text = textOf(call.data['review']).trim();
    const review: CustomerReview = {
      reviewer_name: `${account.first_name} ${account.last_name}`.trim(),
      rating,
      created_at: new Date().toISOString(),
      review: text || 'This customer left a rating without a review.',
      is_empty_review: text === '',
    };
    // The newest review goes first. The array is replaced, not changed, as the Map holds it as
    // read-only.
    const reviews = keptReviews(call.session);
    reviews.set(id, [review, ...(reviews.get(id) ?? [])]);
    return {};
  });

  api.get<Answers.ExternalReviews>('merchants/:merchantId/product/:productId/external_reviews', (call) => {
    const id = productIdOf(call);
    const options = findProduct(id)?.merchants.flatMap(({ product_options }) => product_options) ?? [];
    const option = options.find(({ option_id }) => option_id === textOf(call.data['option_id']));
    // Reviews without a vintage always pass. For 6103, an option of 2012 leaves only the review
    // with 92 to 100 points, while no matching option leaves none.
    const reviews = (EXTERNAL_REVIEWS[id] ?? []).filter(
      ({ vintage }) => !vintage || vintage === option?.option_params.vintage,
    );
    return { reviews, number_of_ratings: reviews.length };
  });

  api.post<Answers.Done>('merchants/:merchantId/reviews', (call) => {
    if (!consumerOf(call.session)) refuse('You must be logged in to review.', ResultCode.authenticationError);
    return {};
  });
};
