/*
 * Draws a store as a row with an icon for its type, three texts in which the search term is
 * highlighted, and its status. The texts and the icon are derived from the merchant, so they
 * follow when a row is given another store. The row keeps no selection itself: a click emits the
 * store, and the parent answers through `isSelected`.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight';
import { IconComponent } from '../../core/display/icon.component';
import { address2ndLine } from '../address/address-text';
import { HighlightComponent } from '../../kit/display/highlight.component';
import type { ListedStore } from '../store/listed-store';
import { MerchantStatusComponent } from './merchant-status.component';
import { merchantTypeIcon } from './merchant-type-icon';

/** A store as a row of a list that was searched. */
@Component({
  selector: 'qz-merchant-search-item',
  imports: [HighlightComponent, IconComponent, MerchantStatusComponent],
  template: `
    @let store = merchant();
    <button
      type="button"
      [class.selected-merchant]="isSelected()"
      [attr.aria-current]="isSelected() || null"
      (click)="onSelect.emit(store)"
    >
      <qz-icon class="qz-type" [icon]="typeIcon()" />
      <span class="qz-what">
        <b><qz-highlight [text]="store.name" [phrase]="searchTerm()" /></b>
        <span><qz-highlight [text]="street()" [phrase]="searchTerm()" /></span>
        <span><qz-highlight [text]="place()" [phrase]="searchTerm()" /></span>
        <qz-merchant-status [merchant]="store" [fullStatus]="fullStatus()" />
      </span>
      <qz-icon [icon]="arrow" />
    </button>
  `,
  styleUrl: './merchant-search-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantSearchItemComponent {
  readonly merchant = input.required<ListedStore>();
  readonly searchTerm = input('');
  readonly fullStatus = input(false);
  /**
   * When false, the template turns it into null, which removes `aria-current` instead of writing
   * "false".
   */
  readonly isSelected = input(false);
  readonly onSelect = output<ListedStore>();

  protected readonly arrow = faChevronRight;
  protected readonly typeIcon = computed(() => merchantTypeIcon(this.merchant()));
  protected readonly street = computed(() => {
    const street = this.merchant().address?.street_address;
    // The comma leads on to the line of the place: "1 Main St" becomes "1 Main St,". Without a
    // street the text stays empty, so no lone comma appears.
    return street ? `${street},` : '';
  });
  protected readonly place = computed(() => address2ndLine(this.merchant().address));
}
