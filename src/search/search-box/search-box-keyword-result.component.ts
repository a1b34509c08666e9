/*
 * Renders a keyword suggestion as a magnifier, the name with the typed words highlighted, and the
 * row's type. It holds no state, and an unset row leaves the texts empty.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { IconComponent } from '../../core/display/icon.component';
import { HighlightComponent } from '../../kit/display/highlight.component';
import type { KeywordRow } from './search-preview';

/** A word or category that the store knows. */
@Component({
  selector: 'qz-search-box-keyword-result',
  imports: [HighlightComponent, IconComponent],
  template: `<span class="qz-media"><qz-icon [icon]="magnifier" /></span>
    <span class="qz-name"><qz-highlight [text]="result()?.name" [phrase]="marked()" /></span>
    <span class="qz-type" [id]="detailsId()">{{ result()?.type }}</span>`,
  styleUrl: './search-row.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchBoxKeywordResultComponent {
  readonly result = input<KeywordRow>();
  /**
   * Becomes the id of the element showing the type, so that other elements can refer to it; it has
   * to be unique on the page.
   */
  readonly detailsId = input<string>();
  /** Typed words that stand out in the name. */
  readonly marked = input<string>();

  protected readonly magnifier = faMagnifyingGlass;
}
