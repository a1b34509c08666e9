import { constructorFunction } from '../base/constructor-function';
import { CheckoutInlineWidget } from '../inline/cart-widgets';
import { pageSlots } from '../page/slots';
import type { PageConfig } from '../providers/web-provider';
import { type Deployer, deployerOperations, fillDeployer } from './deployer';
import { PATTERNS } from './patterns';
import { addPanels } from './side-panels';

/** A page of the merchant's site that is a checkout. Its address says of what. */
export const Checkout = constructorFunction<Deployer, [element: Element, config: PageConfig]>(
  function (element, config) {
    fillDeployer(this, PATTERNS.Checkout, element, config);
  },
  {
    ...deployerOperations,

    async _deploy() {
      // Sites that belong together sell from several stores: the page knows from which one.
      this.merchantId = this.initConfig.merchantId ?? this.merchantId;
      addPanels(this as Deployer, ['customerProfile']);
      const params = { merchantId: this.merchantId, disable_location_hash_sync: true };
      await new Promise<void>((ready) => {
        pageSlots().CheckoutWidget = new CheckoutInlineWidget(this.element, params, () => ready());
      });
      return true;
    },
  },
);
