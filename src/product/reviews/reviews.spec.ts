import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Outcome } from '../../core/state/outcome';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import '../../core/configuration/global-config';
import { Product, type ProductOptionRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { BadgeLabelPipe, type BadgeRecord, BadgeValuePipe } from './badge-texts.pipe';
import { ProductBadgesComponent } from './product-badges.component';
import { ProductReviewCommentComponent } from './product-review-comment.component';
import { ReviewStarsComponent } from './review-stars.component';

afterEach(() => TestBed.resetTestingModule());

it('names a badge by its label, its group or the start of its value', () => {
  const label = (badge: BadgeRecord) => new BadgeLabelPipe().transform(badge);
  expect(label({ label: '', group_label: 'Awards', value: 'x' })).toBe('Awards');
  expect(label({ value: 'a'.repeat(26) })).toBe(`${'a'.repeat(25)}...`);
  expect(label({ group_name: 'b'.repeat(25) })).toBe('b'.repeat(25));
  expect(new BadgeValuePipe().transform({ value: '', group_name: 'Cellar' })).toBe('Cellar');
});

describe('review badges', () => {
  it('shows three, with their looks and without their scripts, and tells which one was clicked', async () => {
    const product_badges = [1, 2, 3, 4].map((place) => ({
      badge_html: `<b class="award" style="color: red" onclick="window.hacked = true">Award ${place}</b><script>hacked = true</script>`,
    }));
    const badges = TestBed.createComponent(ProductBadgesComponent);
    document.body.append(badges.nativeElement as HTMLElement);
    badges.componentRef.setInput('productOption', { product_badges } satisfies ProductOptionRecord);
    const clicked = vi.fn();
    badges.componentInstance.badgeClicked.subscribe(clicked);

    await expect.poll(() => page.getByRole('button').elements().length).toBe(3);
    await page.getByRole('button', { name: 'Award 2' }).click();
    expect(clicked).toHaveBeenCalledExactlyOnceWith(product_badges[1]);
    const award = document.querySelector('.award')!;
    expect([award.getAttribute('style'), award.getAttribute('onclick')]).toEqual(['color: red', null]);
    expect('hacked' in window).toBe(false);
  });
});

const rating = signal<number | string | undefined>(undefined);
const clickable = signal(false);

@Component({
  selector: 'qz-rated',
  imports: [ReviewStarsComponent],
  template: `<qz-review-stars [rating]="rating()" [clickable]="clickable()" (selectedRating)="picked($event)" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class RatedComponent {
  protected readonly rating = rating;
  protected readonly clickable = clickable;
  readonly picked = vi.fn();
}

describe('stars', () => {
  const show = () => {
    const rated = TestBed.createComponent(RatedComponent);
    document.body.append(rated.nativeElement as HTMLElement);
    return rated;
  };

  it.each([
    [undefined, '-----'],
    [0, '-----'],
    ['3.7', '***/-'],
    [3.4, '***--'],
    [4.5, '****/'],
    [4.49, '****-'],
    [4.99, '****/'],
    [7, '*****'],
  ])('%s reads %s', async (value, picture) => {
    rating.set(value);
    const rated = show();
    await rated.whenStable();
    const whole = 'M309.5-18.9';
    const stars = Array.from((rated.nativeElement as HTMLElement).querySelectorAll('.stars > *'), (star) => {
      if (star.classList.contains('empty')) return '-';
      return star.querySelector('qz-icon:last-child path')!.getAttribute('d')!.startsWith(whole) ? '*' : '/';
    });
    expect(stars.join('')).toBe(picture);
  });

  it('gives the number of the star that was picked, also when there was no rating', async () => {
    rating.set(undefined);
    clickable.set(true);
    const { picked } = show().componentInstance;
    await page.getByRole('button', { name: 'Rate this product with 3 stars' }).click();
    expect(picked).toHaveBeenCalledExactlyOnceWith(3);
    clickable.set(false);
    await expect.element(page.getByRole('button')).not.toBeInTheDocument();
  });
});

describe('the review form', () => {
  it('tells why a review was refused, and forgets it with the next one', async () => {
    const customerReview = vi.fn(() => new Outcome(Promise.reject('Please sign in first')));
    const showMessage = vi.fn();
    TestBed.configureTestingModule({
      providers: [
        { provide: VornNetService, useValue: { customerReview } },
        { provide: ElementActionsService, useValue: { showMessage } },
      ],
    });
    const form = TestBed.createComponent(ProductReviewCommentComponent);
    document.body.append(form.nativeElement as HTMLElement);
    const product = new Product({ id: 7 });
    form.componentRef.setInput('product', product);
    const submitted = vi.fn();
    form.componentInstance.submittedReview.subscribe(submitted);

    const submit = page.getByRole('button', { name: 'Submit' });
    await submit.click();
    await expect.element(page.getByRole('alert')).toHaveTextContent('Please sign in first');
    expect(showMessage).toHaveBeenCalledWith('Error', 'Please sign in first');
    expect(customerReview).toHaveBeenLastCalledWith(product, undefined, 5);
    expect(submitted).not.toHaveBeenCalled();

    customerReview.mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 20)) as never);
    await page.getByRole('button', { name: 'Rate this product with 4 stars' }).click();
    await page.getByRole('textbox').fill('Lovely');
    await submit.dblClick();
    await vi.waitFor(() => expect(submitted).toHaveBeenCalledExactlyOnceWith(true));
    expect(customerReview).toHaveBeenCalledTimes(2);
    expect(customerReview).toHaveBeenLastCalledWith(product, 'Lovely', 4);
    await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  });
});
