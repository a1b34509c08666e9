/*
 * Shows each active option of a list's filters as a chip that can be removed, and a button that
 * clears them all. The chips are derived from the filters input, and nothing is changed in place:
 * removing or clearing emits a new list of filters, and the chips follow once the host passes that
 * list back in.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../../core/display/icon.component';
import { type ListFilter, type ListFilterOption, activeOptions, withoutChoices } from '../search/list-filter';

/** What a list is narrowed down to, each with a way to take it back. */
@Component({
  selector: 'qz-profile-active-filters',
  imports: [IconComponent],
  template: `
    @if (chosen().length) {
      <div class="qz-row" data-hook="active-filters">
        <span>Active filters</span>
        @for (choice of chosen(); track choice.hook) {
          <span class="qz-chip" [attr.data-hook]="choice.hook">
            {{ choice.option.label }}
            <button
              type="button"
              [attr.aria-label]="'Remove ' + choice.option.label"
              [attr.data-hook]="choice.hook + '-remove-button'"
              (click)="remove(choice.filter, choice.option)"
            >
              <qz-icon [icon]="cross" />
            </button>
          </span>
        }
        <button type="button" class="qz-clear" (click)="clear()">Clear all filters</button>
      </div>
    }
  `,
  styleUrl: './profile-active-filters.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileActiveFiltersComponent {
  readonly filters = input.required<readonly ListFilter[]>();
  readonly onFiltersChange = output<readonly ListFilter[]>();

  protected readonly cross = faXmark;
  /**
   * Flattens the filters into one entry per active option and keeps the filter beside it, as
   * remove needs both. The hook is also the tracking key, so the pair of keys must be unique:
   * filter "state" with option "paid" gives "active-filter-state-paid".
   */
  protected readonly chosen = computed(() =>
    this.filters().flatMap((filter) =>
      activeOptions(filter).map((option) => ({ filter, option, hook: `active-filter-${filter.key}-${option.key}` })),
    ),
  );

  /**
   * Options are matched by label, so labels must differ within a filter. The filter itself is
   * found by identity, which works because the chip carries the very object from the current
   * input; the other filters are passed on unchanged.
   */
  protected remove(filter: ListFilter, { label }: ListFilterOption): void {
    const options = filter.options.map((option) => (option.label === label ? { ...option, active: false } : option));
    this.onFiltersChange.emit(this.filters().map((one) => (one === filter ? { ...filter, options } : one)));
  }

  protected clear(): void {
    this.onFiltersChange.emit(withoutChoices(this.filters()));
  }
}
