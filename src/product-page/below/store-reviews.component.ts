/*
 * Shows a store's reviews one at a time and moves to the next every eight seconds. The input, a
 * list or its JSON text, is filtered to the good ones, and a place in that filtered list picks the
 * review on display. The timer and the shopper's choice both write this place, and a choice ends
 * the timer for good.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { faStar as faStarOutline } from '@fortawesome/free-regular-svg-icons/faStar';
import { faStar } from '@fortawesome/free-solid-svg-icons/faStar';
import { IconComponent } from '../../core/display/icon.component';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { recordFrom } from '../../kit/state/record-input';

export interface StoreReview {
  /** Out of 5. */
  readonly rating: number;
  readonly author_name?: string;
  readonly profile_photo_url?: string | null;
  /** When it was written, in words. */
  readonly relative_time_description?: string;
  readonly text?: string;
}

const MIN_RATING_TO_SHOW = 4;
const INTERVAL_MS = 8000;

/** The good reviews of a store, one after the other until the shopper chooses one. */
@Component({
  selector: 'qz-store-reviews',
  imports: [IconComponent, NamedByDirective],
  templateUrl: './store-reviews.component.html',
  styleUrl: './store-reviews.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreReviewsComponent {
  static readonly needs = ['reviews'] as const;

  /** The store's reviews, of which the good ones are shown. */
  readonly reviews = input<readonly StoreReview[] | string | null>();

  protected readonly star = faStar;
  protected readonly outline = faStarOutline;
  protected readonly places = [0, 1, 2, 3, 4];

  private readonly given = recordFrom(this.reviews);
  /**
   * Anything but a list counts as no reviews, and a review without a rating drops out, as
   * undefined >= 4 is false.
   */
  protected readonly reviewsArray = computed(() => {
    const reviews: unknown = this.given();
    return Array.isArray(reviews)
      ? (reviews as StoreReview[]).filter(({ rating }) => rating >= MIN_RATING_TO_SHOW)
      : [];
  });
  /**
   * A new list keeps the place if it still exists there: place 2 survives a list of three but
   * becomes 0 with two.
   */
  protected readonly selected = linkedSignal<number, number>({
    source: () => this.reviewsArray().length,
    computation: (count, before) => (before && before.value < count ? before.value : 0),
  });
  protected readonly review = computed(() => this.reviewsArray()[this.selected()]);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private timer?: ReturnType<typeof setInterval>;

  constructor() {
    // Whoever prefers less motion gets no timer, and changes the review only by hand.
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    this.timer = setInterval(() => this.moveOn(), INTERVAL_MS);
    inject(DestroyRef).onDestroy(() => clearInterval(this.timer));
  }

  protected choose(place: number): void {
    clearInterval(this.timer);
    this.selected.set(place);
  }

  /** Nobody loses what he points at or reads in. */
  private moveOn(): void {
    // An empty list must stop here, since a remainder by 0 would make the place NaN. A turn that
    // falls under the pointer is skipped, not made up for.
    const { length } = this.reviewsArray();
    if (length && !this.host.matches(':hover, :focus-within')) this.selected.update((place) => (place + 1) % length);
  }
}
