/*
 * Draws a menu table as buttons and emits the pressed entry, leaving it to the parent to act on
 * it. The visible lines, the mark for the current page and the number beside 'checkout' are
 * computed here, so a parent passes nothing but the table.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { IconComponent } from '../../core/display/icon.component';
import { States } from '../../screens';
import { rowOf } from '../navigation/app-screen';
import type { MenuItem, MenuTable } from '../navigation/menus';
import { menuIcon } from './menu-icons';

/** The lines of a menu, in the store's order. */
@Component({
  selector: 'qz-menu-items',
  imports: [IconComponent],
  template: `
    @for (item of items(); track item.name) {
      <button
        type="button"
        [class.qz-divider]="item.divider"
        [attr.data-hook]="'side-menu-' + item.name"
        [attr.aria-current]="item.name === current() ? 'page' : null"
        (click)="chosen.emit(item)"
      >
        <qz-icon [icon]="icon(item.icon)" />
        <span>{{ item.title }}</span>
        @if (item.name === 'checkout' && count()) {
          <span class="qz-badge">{{ count() }}</span>
        }
      </button>
    }
  `,
  styleUrl: './menu-items.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuItemsComponent {
  readonly table = input.required<MenuTable>();
  readonly chosen = output<MenuItem>();

  private readonly carts = inject(CartManager);
  private readonly states = inject(States);

  /**
   * Filtering yields a new array, so the sort, which works in place, leaves the table that came in
   * untouched.
   */
  protected readonly items = computed(() =>
    Object.values(this.table())
      .filter(({ show }) => show)
      .sort((one, other) => one.position - other.position),
  );
  protected readonly current = computed(() => {
    const { name } = this.states.current();
    // A screen's row may name the line it belongs to; otherwise the first part of the state's name
    // decides, so 'core.views' marks the line 'core'.
    return rowOf(this.states, name).menuLine ?? name.split('.')[0];
  });
  /**
   * Zero is falsy in the template, so an empty cart shows no badge.
   */
  protected readonly count = computed(() => this.carts.totalNumberOfItemsInCart());
  protected readonly icon = menuIcon;
}
