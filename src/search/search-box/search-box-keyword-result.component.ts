import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { IconComponent } from '../../core/display/icon.component';
import type { KeywordRow } from './search-preview';

/** A word or category that the store knows. */
@Component({
  selector: 'qz-search-box-keyword-result',
  imports: [IconComponent],
  template: `<span class="media"><qz-icon [icon]="magnifier" /></span>
    <span class="name">{{ result()?.name }}</span>
    <span class="type" [id]="detailsId()">{{ result()?.type }}</span>`,
  styleUrl: './search-row.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBoxKeywordResultComponent {
  readonly result = input<KeywordRow>();
  readonly detailsId = input<string>();

  protected readonly magnifier = faMagnifyingGlass;
}
