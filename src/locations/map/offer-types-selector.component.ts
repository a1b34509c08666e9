/*
 * Draws one toggle button for each offer type and reports the selection that a click would lead
 * to. It keeps no selection of its own: the pressed state comes from the input, so a button
 * changes only when the parent passes the emitted list back.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { QzTitlecasePipe } from '../../kit/display/qz-titlecase.pipe';
import { OFFER_TYPES } from '../../shared/offer-types';

/** Buttons by which one picks stores that deliver, ship or let one pick up. */
@Component({
  selector: 'qz-offer-types-selector',
  imports: [QzTitlecasePipe],
  template: `
    @for (type of types; track type) {
      <button
        type="button"
        [attr.data-hook]="type + '-button'"
        [attr.aria-pressed]="isSelected(type)"
        [class]="isSelected(type) ? 'qz-primary-alt-background active' : ''"
        (click)="toggle(type)"
      >
        {{ type | qzTitlecase }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-2);
    }
    button {
      min-height: var(--qz-target);
      padding: 0 var(--qz-space-4);
      border: 1px solid #8a8a94;
      border-radius: var(--qz-radius-pill);
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: inherit;
      cursor: pointer;
    }
    .active {
      border-color: transparent;
      color: var(--qz-on-main-alt);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfferTypesSelectorComponent {
  readonly selectedOfferTypes = input<readonly string[]>([]);
  /**
   * Carries the whole new selection, not just the type that was clicked.
   */
  readonly onChange = output<readonly string[]>();

  protected readonly types = OFFER_TYPES;

  isSelected(type: string): boolean {
    return this.selectedOfferTypes().includes(type);
  }

  /**
   * Makes a new list and leaves the input's own untouched. With delivery selected, toggling
   * pick_up gives delivery and pick_up, while toggling delivery gives an empty list; a newly
   * chosen type goes to the end.
   */
  toggle(type: string): void {
    const selected = this.selectedOfferTypes();
    this.onChange.emit(this.isSelected(type) ? selected.filter((other) => other !== type) : [...selected, type]);
  }
}
