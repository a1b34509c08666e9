/*
 * Tests the review lists of customers and of critics in a real browser, with spies in place of the
 * service's requests. The tests give a product, let the component ask, and then check the page's
 * visible text, labels and markup. Several of them change the answer or the product midway, since
 * the lists must follow the latest product and must not keep what belonged to an earlier one. The
 * last two look at the scroll margin and at the note about logging in.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Outcome } from '../../core/state/outcome';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { sampleProduct, show } from '../../core/testing';
import { CustomerReviewsMainComponent } from './customer-reviews-main.component';
import { ExternalReviewsMainComponent } from './external-reviews-main.component';

/**
 * The key avarage_rating is spelt as the component reads it; under another spelling the average
 * would stay 0.
 */
const answer = (review: string, count = 1, average = 5) => ({
  reviews: [{ reviewer_name: 'Ana Lucia Ferreira', rating: 5, created_at: '2026-12-11T12:00', review }],
  number_of_ratings: count,
  avarage_rating: average,
});

it("shows the latest product's reviews only, and none of the earlier one when they fail to load", async () => {
  // Holds the open request of each product by its id, so that the test decides when and in which
  // order they end.
  const asked: Record<string, { resolve(value: unknown): void; reject(failure: Error): void }> = {};
  vi.spyOn(TestBed.inject(VornNetService), 'customerReviews').mockImplementation(
    ({ id }) => new Promise((resolve, reject) => (asked[String(id)] = { resolve, reject })) as never,
  );
  const message = vi.spyOn(TestBed.inject(ElementActionsService), 'showMessage').mockReturnValue(undefined);
  const { give, settled } = show(CustomerReviewsMainComponent);
  const settle = async (id: string, review: string) => {
    asked[id]!.resolve(answer(review));
    await settled();
  };
  // Settling after each product lets the effect run for both. Given in one go, only "b" would be
  // asked for, and there would be no late answer to "a".
  for (const id of ['a', 'b']) {
    give({ product: sampleProduct(id) });
    await settled();
  }
  // Neither request has ended, so the list is empty and the form invites the first review.
  await expect.element(page.getByText('Be the first to write a review')).toBeVisible();
  await settle('b', 'Second');
  // The answer to the earlier product arrives last and must not replace "Second".
  await settle('a', 'First');
  await expect.element(page.getByText('Second')).toBeVisible();
  await expect.element(page.getByText('First')).not.toBeInTheDocument();

  // Another id clears the list before the request starts, so the failure leaves no reviews of "b"
  // under product "c".
  give({ product: sampleProduct('c') });
  await settled();
  asked['c']!.reject(new Error('No connection'));
  await expect.poll(() => message.mock.calls).toEqual([['Error', 'No connection']]);
  await expect.element(page.getByText('Second')).not.toBeInTheDocument();
});

it('shows names, numbers and cleaned texts, and loads them again after a new review', async () => {
  const ask = vi.spyOn(TestBed.inject(VornNetService), 'customerReviews');
  // The picture's handler would change the page's title if the markup were put in as it came.
  ask.mockReturnValue(Outcome.of(answer('Good<img src="data:," onerror="document.title = 1">', 1, 4)) as never);
  const { element } = show(CustomerReviewsMainComponent, { product: sampleProduct('a') });
  await expect.element(page.getByRole('heading', { name: 'Community Reviews (1 Review)' })).toBeVisible();
  await expect.element(page.getByLabelText('Current product rating is 4.0')).toBeVisible();
  await expect.element(page.getByText('Ana L. F.')).toBeVisible();
  await expect.element(page.getByText('December 11, 2026')).toBeVisible();
  expect(element.querySelector('[onerror]')).toBeNull();

  // The second answer has to be in place before the click, because the list is asked for again as
  // soon as the review is accepted.
  vi.spyOn(TestBed.inject(VornNetService), 'customerReview').mockReturnValue(Outcome.of({}) as never);
  ask.mockReturnValue(Outcome.of(answer('Even better', 2, 4.26)) as never);
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect.element(page.getByText('Even better')).toBeVisible();
  await expect.element(page.getByRole('heading', { name: 'Community Reviews (2 Reviews)' })).toBeVisible();
  // 4.26 is shown with one decimal, as 4.3.
  await expect.element(page.getByLabelText('Current product rating is 4.3')).toBeVisible();
});

it("marks each critic's review for the badges that lead there, and shows nothing without any", async () => {
  const ask = vi.spyOn(TestBed.inject(VornNetService), 'externalReviews');
  const reviews = [{ pretty_name: 'Cask Review', rating: 90, acronym: 'CR', review: 'Precise.<img src="data:,">' }];
  ask.mockReturnValue(Outcome.of({ reviews, number_of_ratings: 1 }) as never);
  const { element, give, settled } = show(ExternalReviewsMainComponent, { product: sampleProduct('a') });
  await expect.element(page.getByRole('heading', { name: 'Professional Reviews (1 Review)' })).toBeVisible();
  // The id is made of the fixed prefix and the critic's acronym, here "CR".
  const line = document.getElementById('external-review-line-CR')!;
  await expect.element(line).toHaveTextContent(/Cask Review\s*Precise/);
  expect(line.querySelector('img'), 'a picture, which could tell another host who reads').toBeNull();

  vi.spyOn(TestBed.inject(ElementActionsService), 'showMessage').mockReturnValue(undefined);
  ask.mockReturnValue(new Outcome(Promise.reject(new Error('No connection'))));
  give({ product: sampleProduct('b') });
  await settled();
  expect(element.textContent).toBe('');
});

it('is scrolled to 350 pixels below the top, of which the page may keep some free itself', async () => {
  const { style } = document.documentElement;
  style.scrollPaddingTop = '144px';
  // The root element outlives the test, so its style has to be taken back for the tests that
  // follow.
  onTestFinished(() => void style.removeProperty('scroll-padding-top'));
  const { element } = show(CustomerReviewsMainComponent);
  // The page keeps 144 of the 350 pixels free itself, which leaves 350 - 144 = 206 for the
  // element's own margin.
  await expect.poll(() => getComputedStyle(element.firstElementChild!).scrollMarginTop).toBe('206px');
});

it('asks for a login only where it is known that nobody is logged in', async () => {
  vi.spyOn(TestBed.inject(VornNetService), 'customerReviews').mockReturnValue(Outcome.of(answer('Good')) as never);
  show(CustomerReviewsMainComponent, { product: sampleProduct('a') });
  const note = page.getByText('You must be logged in to review.');
  await expect.element(page.getByRole('button', { name: 'Submit' })).toBeVisible();
  // Who the customer is has not been settled yet, and that is not the same as nobody being logged
  // in.
  await expect.element(note).not.toBeInTheDocument();
  // Without a customer this settles that nobody is logged in, and the note appears.
  TestBed.inject(CustomerManager).updateCustomer();
  await expect.element(note).toBeVisible();
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 2 }));
  await expect.element(note).not.toBeInTheDocument();
});
