import { isStoreSite } from '../../shared/store-pages';
import { constructorFunction } from '../base/constructor-function';
import { colourElements } from '../inline/inline-widget';
import { type PanelName, SIDE_PANELS } from '../panel/panels';
import type { PageConfig } from '../providers/web-provider';
import { type Deployer, deployerOperations, fillDeployer } from './deployer';
import { PATTERNS } from './patterns';
import { addPanels } from './side-panels';

/** What elements lead to, also the cart icon in a page's own header: without these panels, that is the store's site. */
const ELEMENT_PANELS: readonly PanelName[] = [
  'cart',
  'customerProfile',
  'events',
  'wineClub',
  'notifications',
  'giftCards',
  'productCard',
];

/** The shop on a page that only names its configuration: the buttons that it asks for, and the cart behind them. */
export const Site = constructorFunction<Deployer, [config: PageConfig]>(
  function (config) {
    fillDeployer(this, PATTERNS.Site, document.body, config);
    this.provider.opensStorePages = true;
  },
  {
    ...deployerOperations,

    _deploy() {
      colourElements();
      const wantsButtons = this.provider.getSideMenuButtons().length > 0;
      addPanels(this, [...(wantsButtons ? SIDE_PANELS : []), ...(isStoreSite() ? [] : ELEMENT_PANELS)]);
      if (wantsButtons) this._deployMenu();
    },
  },
);
