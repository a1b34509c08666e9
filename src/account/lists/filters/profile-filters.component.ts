/*
 * Edits a working copy of a list's filters in a dialog. Each change replaces one filter in the
 * signal by a new object, and the opener gets the outcome when apply closes the dialog with it.
 * The checkbox states are computed from the current filters, while the set of unfolded filters is
 * kept apart by key.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { IconComponent } from '../../../core/display/icon.component';
import { DateFieldComponent } from '../../../kit/forms/date-field.component';
import { type DayRange, daysOf, withDays } from '../search/day-range';
import {
  CUSTOM,
  type ListFilter,
  type ListFilterOption,
  activeOptions,
  withAllOptions,
  withOption,
  withoutChoices,
} from '../search/list-filter';

export interface ProfileFiltersData {
  readonly filters: readonly ListFilter[];
}

/** The dialog in which a list's filters are chosen. The list itself stays as it is until they are applied. */
@Component({
  selector: 'qz-profile-filters',
  imports: [DateFieldComponent, IconComponent],
  templateUrl: './profile-filters.component.html',
  styleUrl: './profile-filters.component.css',
  host: { 'data-hook': 'filters' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileFiltersComponent {
  private readonly dialog = inject<DialogRef<readonly ListFilter[]>>(DialogRef);
  protected readonly filters = signal(inject<ProfileFiltersData>(DIALOG_DATA).filters);
  /**
   * Starts with the first filter unfolded, or with none if there are no filters.
   */
  protected readonly open = signal<ReadonlySet<string>>(
    new Set(
      this.filters()
        .slice(0, 1)
        .map(({ key }) => key),
    ),
  );

  protected readonly chevron = faChevronDown;
  protected readonly daysOf = daysOf;

  /**
   * With singleValue one active option is enough; otherwise all must be active. Two of three
   * active options give false here and true in isPartly. A filter without options counts as
   * unchecked, since count must be above zero.
   */
  protected isChecked(filter: ListFilter): boolean {
    const count = activeOptions(filter).length;
    return count > 0 && (Boolean(filter.singleValue) || count === filter.options.length);
  }

  protected isPartly(filter: ListFilter): boolean {
    return !filter.singleValue && activeOptions(filter).length > 0 && !this.isChecked(filter);
  }

  protected toggleOpen({ key }: ListFilter): void {
    // Builds a new set each time, because a signal compares by identity and wouldn't notice a
    // change inside the old one.
    this.open.update((open) => new Set(open.has(key) ? [...open].filter((other) => other !== key) : [...open, key]));
  }

  protected toggleFilter(filter: ListFilter, isChosen: boolean): void {
    this.replace(filter, withAllOptions(filter, isChosen));
  }

  protected toggleOption(filter: ListFilter, { key, label }: ListFilterOption, active: boolean): void {
    // A range starts without days whenever it is chosen.
    const change = key === CUSTOM ? { active, additionalRansack: undefined } : { active };
    this.replace(filter, withOption(filter, label, change));
  }

  /**
   * Merges the change over the days already set, so altering one end of the range keeps the other.
   */
  protected setDays(filter: ListFilter, option: ListFilterOption, change: Partial<DayRange>): void {
    this.replace(filter, withOption(filter, option.label, withDays(option, { ...daysOf(option), ...change })));
  }

  protected clear(): void {
    this.filters.update(withoutChoices);
  }

  /**
   * Hands the edited filters to whoever opened the dialog; until then the edits live in this
   * component alone.
   */
  protected apply(): void {
    this.dialog.close(this.filters());
  }

  /**
   * Finds the filter by identity, so callers must pass the object currently in the signal. One
   * that has since been replaced matches nothing, and the change is lost.
   */
  private replace(filter: ListFilter, changed: ListFilter): void {
    this.filters.update((filters) => filters.map((one) => (one === filter ? changed : one)));
  }
}
