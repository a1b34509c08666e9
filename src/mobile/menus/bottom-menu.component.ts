/*
 * Shows the lines that BottomMenuService supplies and hands a chosen one to MenuSwitch under the
 * name 'BottomMenu', so the bar itself holds no navigation logic. While the drawer is open the
 * host is inert, which keeps taps and keyboard focus out of the bar.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SideMenu } from '../../screens';
import { assetAddress } from '../../shared/assets';
import { BottomMenuService } from '../navigation/menus';
import { MenuItemsComponent } from './menu-items.component';
import { MenuSwitch } from './menu-switch';

/** The bar below the screens, for stores that want one. */
@Component({
  selector: 'qz-bottom-menu',
  imports: [MenuItemsComponent],
  template: `
    <qz-menu-items class="qz-bar" [table]="menu.getAllSideMenus()" (chosen)="lines.perform($event, 'BottomMenu')" />
    <p><img alt="Ostrel Logo" width="16" height="16" [src]="logo" /> Powered by Ostrel</p>
  `,
  styles: `
    :host {
      display: block;
      border-top: 1px solid var(--qz-line-color);
    }
    p {
      margin: 0;
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-0);
      text-align: center;
    }
    img {
      vertical-align: -3px;
    }
  `,
  host: { role: 'navigation', 'aria-label': 'Main', '[inert]': 'drawer.isOpen()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BottomMenuComponent {
  /**
   * Read by the host's inert binding; nothing in this component opens or closes the drawer.
   */
  protected readonly drawer = inject(SideMenu);
  protected readonly menu = inject(BottomMenuService);
  protected readonly lines = inject(MenuSwitch);
  protected readonly logo = assetAddress('images/NewLogo_yellow_outlone.png');
}
