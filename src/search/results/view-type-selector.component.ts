/*
 * Offers one button per view and reopens the current address with the chosen one. The choice
 * travels two ways: in the `style` parameter for the page that opens now, and in storage for later
 * visits whose address names no view.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faBars } from '@fortawesome/free-solid-svg-icons/faBars';
import { faTableCellsLarge } from '@fortawesome/free-solid-svg-icons/faTableCellsLarge';
import { IconComponent } from '../../core/display/icon.component';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import { leavePage } from '../../shared/leave-page';
import { PageAddress } from '../../shared/page-address';
import { VIEW_TYPES, VIEW_TYPE_STORAGE_KEY, type ViewType } from './search-records';

/**
 * Keyed by the values of `VIEW_TYPES`, because the template looks up each button's icon by its
 * type.
 */
const ICONS = { tiles: faTableCellsLarge, list: faBars };

/** Switches the results between tiles and a list, and remembers the choice for the next visit. */
@Component({
  selector: 'qz-view-type-selector',
  imports: [IconComponent],
  template: `@for (type of types; track type) {
    <button type="button" [attr.aria-label]="'Display items as ' + type" (click)="styleChanged(type)">
      <qz-icon [icon]="icons[type]" />
    </button>
    @if (!$last) {
      <span aria-hidden="true">|</span>
    }
  }`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      color: #b9b9c2;
    }
    button {
      width: var(--qz-target);
      height: var(--qz-target);
      padding: 0;
      border: 0;
      border-radius: var(--qz-radius-2);
      background: none;
      color: var(--qz-ink);
      font-size: var(--qz-text-3);
      cursor: pointer;
    }
    button:hover {
      background: var(--qz-surface-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewTypeSelectorComponent {
  private readonly storage = inject(ElementStorageService);

  protected readonly types = VIEW_TYPES;
  protected readonly icons = ICONS;

  styleChanged(type: ViewType): void {
    const address = new PageAddress();
    // A link from a product's details may have put the style of a drink under the same key.
    for (const shown of VIEW_TYPES) address.remove('style', shown);
    // The results page takes the first valid `style` it finds, so an older view left in the
    // address would win over this one. From `?style=crisp&style=list`, choosing tiles keeps
    // "crisp" and replaces "list".
    address.add('style', type);
    // Stored before leaving, as the code of this page may not run on once another address opens.
    this.storage.store(VIEW_TYPE_STORAGE_KEY, type);
    leavePage(address.url);
  }
}
