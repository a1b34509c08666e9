import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faStar } from '@fortawesome/free-solid-svg-icons/faStar';
import { faStarHalf } from '@fortawesome/free-solid-svg-icons/faStarHalf';
import { IconComponent } from '../../core/display/icon.component';

/** Five stars that show a rating or, when clickable, ask for one. */
@Component({
  selector: 'qz-review-stars',
  imports: [IconComponent],
  templateUrl: './review-stars.component.html',
  styleUrl: './review-stars.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewStarsComponent {
  /** How many of the five stars are full. Halves count. */
  readonly rating = input<number | string | null>();
  /** Makes each star a button, for a form that asks for a rating. */
  readonly clickable = input(false, { transform: booleanAttribute });
  /** The customer has chosen this number of stars. */
  readonly selectedRating = output<number>();

  protected readonly whole = faStar;
  protected readonly places = [0, 1, 2, 3, 4];
  /** Nothing, 0 and unreadable texts are no rating. */
  private readonly stars = computed(() => Number(this.rating()) || 0);

  /** A started star is a half one from .5 on. No fraction fills a whole star. */
  getStarType(index: number): IconDefinition {
    const part = this.stars() - index;
    return part > 0 && part < 1 && part >= 0.5 ? faStarHalf : faStar;
  }

  getStarClass(index: number): string {
    if (!this.stars()) return 'empty';
    const fill = this.stars() - index >= 0.5 ? 'full qz-primary-alt-color' : 'empty';
    return this.clickable() ? `${fill} clickable` : fill;
  }

  protected isHalf(index: number): boolean {
    return this.getStarType(index) === faStarHalf;
  }

  ratingSelected(index: number): void {
    if (this.clickable()) this.selectedRating.emit(index + 1);
  }
}
