import { isStoreSite } from '../../shared/store-pages';
import { constructorFunction } from '../base/constructor-function';
import { colourElements } from '../inline/inline-widget';
import { SIDE_PANELS } from '../panel/panels';
import type { PageConfig } from '../providers/web-provider';
import { type Deployer, deployerOperations, fillDeployer } from './deployer';
import { PATTERNS } from './patterns';
import { addPanels } from './side-panels';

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
      if (wantsButtons) {
        addPanels(this, SIDE_PANELS);
        this._deployMenu();
      } else if (!isStoreSite()) {
        // The cart icon in the page's own header has its checkout there, where somebody may have to sign in.
        addPanels(this, ['cart', 'customerProfile']);
      }
    },
  },
);
