import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { IconComponent } from '../../../core/display/icon.component';
import { ChoiceMenuComponent } from '../choice-menu/choice-menu.component';

/** The field in which a list of the account is searched, where there are several ways with a choice of them. */
@Component({
  selector: 'qz-profile-page-search',
  imports: [ChoiceMenuComponent, IconComponent],
  template: `
    @if (choices().length) {
      <qz-choice-menu
        label="Search by..."
        text="Search by..."
        hook="profile-page-search-action"
        [choices]="choices()"
        [chosen]="searchBy()"
        (choiceChanged)="searchByChanged.emit($event)"
      />
    }
    <span class="qz-field">
      <qz-icon [icon]="lens" />
      <input
        #field
        type="search"
        data-hook="search-filter-box"
        [placeholder]="placeholder()"
        [attr.aria-label]="placeholder()"
        [value]="value()"
        (input)="valueChange.emit(field.value)"
      />
    </span>
  `,
  styleUrl: './profile-page-search.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageSearchComponent {
  readonly placeholder = input('');
  readonly value = input('');
  /** The predicates by which one can search, with their names. */
  readonly searchByOptions = input<Readonly<Record<string, string>>>();
  readonly searchBy = input<string>();
  /** At each input; when to search is the host's choice. */
  readonly valueChange = output<string>();
  readonly searchByChanged = output<string>();

  protected readonly lens = faMagnifyingGlass;
  protected readonly choices = computed(() =>
    Object.entries(this.searchByOptions() ?? {}).map(([value, caption]) => ({ value, caption })),
  );
}
