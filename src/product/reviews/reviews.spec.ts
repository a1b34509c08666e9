/*
 * Tests the smaller parts of the reviews: badge texts, badge buttons, the stars, the critics' list
 * for a chosen vintage and the form for a new review. The components run in a real browser, mostly
 * with spies or recorded requests in place of the server. The form's tests follow one review
 * through refusal, repetition, a lost answer and a change of customer, so the order of their steps
 * matters.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Outcome } from '../../core/state/outcome';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { Product } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { openPage, recordRequests, sampleProduct, show, success } from '../../core/testing';
import { ShownOptions } from '../options/shown-options';
import { BadgeLabelPipe, type BadgeRecord, BadgeValuePipe } from './badge-texts.pipe';
import { ExternalReviewsMainComponent } from './external-reviews-main.component';
import { ProductBadgesComponent } from './product-badges.component';
import { ProductReviewCommentComponent } from './product-review-comment.component';
import { ReviewStarsComponent } from './review-stars.component';

it('names a badge by its label, its group or the start of its value', () => {
  const label = (badge: BadgeRecord) => new BadgeLabelPipe().transform(badge);
  // The empty label is passed over, and the group's label goes before the value.
  expect(label({ label: '', group_label: 'Awards', value: 'x' })).toBe('Awards');
  // 26 characters are one more than the limit, so 25 remain and the dots follow.
  expect(label({ value: 'a'.repeat(26) })).toBe(`${'a'.repeat(25)}...`);
  // Exactly 25 characters are still shown whole, and a group's name serves where there is no
  // value.
  expect(label({ group_name: 'b'.repeat(25) })).toBe('b'.repeat(25));
  expect(new BadgeValuePipe().transform({ value: '', group_name: 'Cellar' })).toBe('Cellar');
});

describe('review badges', () => {
  it('shows three, with their looks and without their scripts, and tells which one was clicked', async () => {
    // Four badges, one more than are shown. Each brings a style that has to stay, and a handler
    // and a script that have to go.
    const product_badges = [1, 2, 3, 4].map((place) => ({
      badge_html: `<b class="award" style="color: red" onclick="window.hacked = true">Award ${place}</b><script>hacked = true</script>`,
    }));
    const badgeClicked = vi.fn();
    show(ProductBadgesComponent, { productOption: { product_badges }, badgeClicked });

    await expect.poll(() => page.getByRole('button').elements().length).toBe(3);
    await page.getByRole('button', { name: 'Award 2' }).click();
    // The second button has to report the second record, which ties the order on the page to that
    // of the data.
    expect(badgeClicked).toHaveBeenCalledExactlyOnceWith(product_badges[1]);
    const award = document.querySelector('.award')!;
    expect([award.getAttribute('style'), award.getAttribute('onclick')]).toEqual(['color: red', null]);
    // Either the handler, by the click above, or the script would have created this property on
    // window.
    expect('hacked' in window).toBe(false);
  });
});

it('shows what critics say of the vintage that the page shows', async () => {
  openPage();
  // The answer repeats the option id of the request, so the text on the page tells which vintage
  // was asked for.
  recordRequests(({ query }) => {
    const { option_id: year } = Object.fromEntries(query);
    return success({ reviews: [{ pretty_name: 'Glass', review: `The ${year}` }], number_of_ratings: 1 });
  });
  const record = sampleProduct('Reserva', [{ option_id: '2018' }, { option_id: '2012' }]);
  show(ExternalReviewsMainComponent, { product: record });
  await expect.element(page.getByText('The 2018')).toBeVisible();
  // This is a different model from the one the component makes of the record. The choice reaches
  // the component through ShownOptions, and its subject changes from "Reserva 2018" to "Reserva
  // 2012", which clears the list and loads again.
  const shown = new Product(record);
  shown.loadProductOption('2012');
  TestBed.inject(ShownOptions).show(shown);
  await expect.element(page.getByText('The 2012')).toBeVisible();
  await expect.element(page.getByText('The 2018')).not.toBeInTheDocument();
});

describe('stars', () => {
  // Each star compares the rating less its index with .5. For 3.7 the fourth star gets 0.7 and is
  // a half one; for 3.4 it gets 0.4 and stays empty. 4.99 still ends in a half star, and 7 fills
  // all five.
  it.each([
    [undefined, '-----'],
    [0, '-----'],
    ['3.7', '***/-'],
    [3.4, '***--'],
    [4.5, '****/'],
    [4.49, '****-'],
    [4.99, '****/'],
    [7, '*****'],
  ])('%s reads %s', async (rating, picture) => {
    const { element, settled } = show(ReviewStarsComponent, { rating });
    await settled();
    // The beginning of the full star's path, by which the test tells it from the half one.
    const whole = 'M309.5-18.9';
    const stars = Array.from(element.querySelectorAll('.qz-stars > *'), (star) => {
      if (star.classList.contains('empty')) return '-';
      // The last icon inside a star decides how it is read.
      return star.querySelector('qz-icon:last-child path')!.getAttribute('d')!.startsWith(whole) ? '*' : '/';
    });
    expect(stars.join('')).toBe(picture);
  });

  it('gives the number of the star that was picked, also when there was no rating', async () => {
    const selectedRating = vi.fn();
    const { give } = show(ReviewStarsComponent, { clickable: true, selectedRating });
    await page.getByRole('button', { name: 'Rate this product with 3 stars' }).click();
    // The third star has index 2, and the component reports index + 1.
    expect(selectedRating).toHaveBeenCalledExactlyOnceWith(3);
    give({ clickable: false });
    await expect.element(page.getByRole('button')).not.toBeInTheDocument();
  });
});

describe('the review form', () => {
  it('tells why a review was refused, and forgets it with the next one', async () => {
    // Rejects with a bare text instead of an Error, which the form has to show just the same.
    const customerReview = vi.fn(() => new Outcome(Promise.reject('Please sign in first')));
    const showMessage = vi.fn();
    // Has to come before anything is injected, because TestBed takes no more providers after that.
    TestBed.configureTestingModule({
      providers: [
        { provide: VornNetService, useValue: { customerReview } },
        { provide: ElementActionsService, useValue: { showMessage } },
      ],
    });
    const product = new Product({ id: 7 });
    const submittedReview = vi.fn();
    const form = show(ProductReviewCommentComponent, { product, submittedReview });

    const submit = page.getByRole('button', { name: 'Submit' });
    await submit.click();
    await expect.element(page.getByRole('alert')).toHaveTextContent('Please sign in first');
    expect(showMessage).toHaveBeenCalledWith('Error', 'Please sign in first');
    // An untouched form sends the draft's defaults: no text and five stars.
    expect(customerReview).toHaveBeenLastCalledWith(product, undefined, 5);
    expect(submittedReview).not.toHaveBeenCalled();
    // He reads it while the page finds out who he is.
    TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 2 }));
    // Learning who the customer is must not wipe the message that he is still reading.
    await form.settled();
    await expect.element(page.getByRole('alert')).toBeVisible();

    let answer!: (value?: unknown) => void;
    // The answer is held back, so that the second half of the double click falls into the time of
    // sending.
    customerReview.mockImplementation(() => new Promise((resolve) => (answer = resolve)) as never);
    await page.getByRole('button', { name: 'Rate this product with 4 stars' }).click();
    await page.getByRole('textbox').fill('Lovely');
    await submit.dblClick();
    answer();
    await vi.waitFor(() => expect(submittedReview).toHaveBeenCalledExactlyOnceWith(true));
    // One request was the refused one and one came from the double click.
    expect(customerReview).toHaveBeenCalledTimes(2);
    expect(customerReview).toHaveBeenLastCalledWith(product, 'Lovely', 4);
    await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
    await expect.element(page.getByText('Thank you for your review.')).toBeVisible();

    // The form is still filled in.
    await submit.click();
    // Waits until the sending is over; otherwise the count below could be checked too early.
    await expect.element(submit).toHaveAttribute('aria-busy', 'false');
    // Stars, words and product are those of the accepted review, so nothing is sent a third time.
    expect(customerReview).toHaveBeenCalledTimes(2);
  });

  it('looks whether a review whose answer got lost is there, before it sends it again', async () => {
    // What was typed and what the server returns differ in entities and breaks, but have the same
    // letters.
    const sent = { name: 'Ann Lee', review: 'Dry & long\nFine', rating: 5 };
    const there = { reviewer_name: 'Ann Lee', review: 'Dry &amp; long<br>Fine', rating: 5 };
    let published: readonly object[] | undefined;
    const customerReview = vi.fn(() => Promise.reject(new TypeError('The line is cut.')));
    // While nothing is set as published, the search fails too, as it would on a broken line.
    const customerReviews = () => (published ? Promise.resolve({ reviews: published }) : Promise.reject(new Error()));
    TestBed.configureTestingModule({
      providers: [
        { provide: VornNetService, useValue: { customerReview, customerReviews } },
        { provide: ElementActionsService, useValue: { showMessage: vi.fn() } },
      ],
    });
    // The name is needed because a published review is recognised by its reviewer as well.
    TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 2, name: sent.name }));
    show(ProductReviewCommentComponent, { product: new Product({ id: 7 }) });
    await page.getByRole('textbox').fill(sent.review);
    const submit = page.getByRole('button', { name: 'Submit' });
    await submit.click();
    await expect.element(page.getByRole('alert')).toBeVisible();
    // The same words with four stars are not this review, so the form has to send it again.
    published = [{ ...there, rating: 4 }];
    await submit.click();
    await vi.waitFor(() => expect(customerReview).toHaveBeenCalledTimes(2));
    // Now stars, name and words all match: the customer is thanked, and the count stays at two.
    published = [there];
    await submit.click();
    await expect.element(page.getByText('Thank you for your review.')).toBeVisible();
    expect(customerReview).toHaveBeenCalledTimes(2);
  });

  it('keeps what was written before a sign-in for whoever signs in, and for nobody after him', async () => {
    const customers = TestBed.inject(CustomerManager);
    const open = (id: number) => show(ProductReviewCommentComponent, { product: new Product({ id }) });
    const field = page.getByRole('textbox');
    const first = open(7);
    await field.fill('Lovely');
    // The draft now lives in the browser's storage only, and the next form has to read it from
    // there.
    first.remove();

    const other = open(8);
    // The draft belongs to product 7, so the form of product 8 starts empty.
    await expect.element(field).toHaveValue('');
    other.remove();
    // The draft names no customer yet; the form opened next writes id 2 into it, and from then on
    // it is his.
    customers.updateCustomer(new CustomerModel({ id: 2 }));
    const again = open(7);
    await expect.element(field).toHaveValue('Lovely');
    customers.updateCustomer(new CustomerModel({ id: 3 }));
    // The draft now carries id 2, so customer 3 does not see it, even in the form that is already
    // open.
    await expect.element(field).toHaveValue('');
    again.remove();

    // Written before somebody else signed in and out, on a page that Back brings up.
    customers.updateCustomer(new CustomerModel());
    open(7);
    await field.fill('Still lovely');
    // Empties the storage as a sign-out elsewhere would, while the open form still has the draft
    // in memory.
    localStorage.clear();
    customers.updateCustomer(new CustomerModel({ id: 4 }));
    // Before the draft is given to customer 4, the storage is read again. It holds nothing, so the
    // copy in memory is dropped as well.
    await expect.element(field).toHaveValue('');
  });
});
