/*
 * Maps the name of a chosen menu line to its effect: going home, rating, scanning a bottle or
 * opening a screen. A name without a branch of its own is passed on unchanged as the target, so
 * only lines that need a title, params or another target have to be listed. The use is reported
 * before anything is opened.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { PhoneServices } from '../native/phone-services';
import type { MenuItem } from '../navigation/menus';
import { ProductsNavigationService } from '../navigation/products-navigation.service';

/** Does what a line of a menu stands for. */
@Injectable({ providedIn: 'root' })
export class MenuSwitch {
  private readonly analytics = inject(AnalyticsManager);
  private readonly navigation = inject(ProductsNavigationService);
  private readonly phone = inject(PhoneServices);

  /** @param menu by which name its use is reported */
  perform({ name, title, params }: Pick<MenuItem, 'name' | 'title' | 'params'>, menu: 'SideMenu' | 'BottomMenu'): void {
    // Choosing 'camera' in the drawer is reported as 'SideMenu_camera', both as title and as path.
    const view = `${menu}_${name}`;
    this.analytics.trackView({ title: view, path: view });
    if (name === 'core') this.navigation.goBackToHome();
    else if (name === 'rateUs') this.phone.rateUs();
    else if (name === 'camera')
      void this.phone.scanBarcode(({ text }) => this.navigation.openSearch('Scanned Bottle', { barcode: text }));
    else if (name === 'allStores') this.navigation.openFromMenu('multistore.main');
    else if (name === 'wineClub') this.navigation.openFromMenu(name, { title });
    else if (name === 'container') {
      // The container to open comes from the line's own params, since the name 'container' alone
      // does not tell which one.
      this.navigation.openFromMenu('core.container', { title, containerId: params['containerId'] });
    } else this.navigation.openFromMenu(name);
  }
}
