/*
 * Keeps `window.qzGlobalConfig` in line with the app's configuration and present store. `begin`
 * fills it from the whole configuration, reading single settings through the parameter functions
 * handed to it, while `write` and `followStore` later replace single fields. A distributor's app
 * takes another path: its raw configuration is put on the window and the shared initializer builds
 * the rest.
 */
import { Injectable, inject } from '@angular/core';
import { GlobalConfigInitializer } from '../../core/configuration/global-config-initializer';
import type { GlobalConfig, MerchantConfiguration, PaymentsConfig } from '../../core/configuration/global-config';
import { convertToCamelCase } from '../../shared/camel-case';
import { Logger } from '../../shared/logger';
import type { AppBehavior, AppConfiguration, AppRecord } from './app-record';

interface AppParameters {
  getParam<K extends keyof AppRecord>(key: K): AppRecord[K];
  /**
   * May give true in place of a missing setting, so it suits switches; where the setting itself is
   * needed, `getConfigParamValue` leaves a missing one undefined.
   */
  getConfigParam<K extends keyof AppBehavior>(key: K): AppBehavior[K] | true;
  getConfigParamValue<K extends keyof AppBehavior>(key: K): AppBehavior[K] | undefined;
}

const paymentsOf = (store: MerchantConfiguration | undefined): PaymentsConfig => {
  // The gateway stands with the store here, and beside it in the configuration of web sites.
  const gateway = store?.merchant?.current_payment_gateway_name ?? store?.current_payment_gateway_name;
  // An empty name counts as none: 'adyen' stays 'adyen', while '' becomes 'braintree'.
  return {
    paymentGateway: typeof gateway === 'string' && gateway ? gateway : 'braintree',
    requireBillingAddress: store?.require_billing_address ?? undefined,
  };
};

/** Tells the elements, through the record that they all read, which app and store they are in. */
@Injectable({ providedIn: 'root' })
export class GlobalRecordWriter {
  private readonly initializer = inject(GlobalConfigInitializer);

  write(fields: Partial<GlobalConfig>): void {
    // Merges at the top level only: a field such as `paymentsConfig` is replaced as a whole, and
    // one given as undefined overwrites the old value.
    Object.assign((window.qzGlobalConfig ??= {}), fields);
  }

  /** A distributor's app is configured as its web site is. */
  begin(config: AppConfiguration, app: AppParameters): void {
    const stores = config.app_configs ?? [];
    try {
      if (stores[0]?.merchant?.inventory_owner?.type === 'distributor') {
        // Has to be set before the initializer is called, which gets no arguments.
        window.qzRawGlobalConfig = { ...config, merchant_configs: stores, isMobileApp: true };
        this.initializer.initializeIfPossible();
        return;
      }
      const storeId = app.getParam('storeId');
      // All fields are worked out before the record is touched, so a failure among them leaves it
      // unchanged.
      this.write({
        productItemDisplayConfig: {
          ...convertToCamelCase(app.getConfigParamValue('product_item_display_config')),
          showQuantityControl: true,
          showProductItemCart: true,
        },
        productPageDisplayConfig: convertToCamelCase(app.getConfigParamValue('product_page_display_config')),
        showCheckAvailabilityButton: app.getConfigParam('show_check_availability_button'),
        merchantConfigs: stores,
        merchantIds: stores.flatMap(({ merchant }) => merchant?.id ?? []),
        paymentsConfig: paymentsOf(stores[0]),
        actualEntity: { id: storeId, type: 'merchant' },
        isMobileApp: true,
        availableTopics: config.merchant_topics,
        behaviorConfig: config.behavior_config ?? undefined,
        storeCreditNickname: config.store_credit_nickname,
        themeConfig: config.theme_config,
        minOrderItemQty: config.min_order_item_qty,
        // Until the store's own record is there, which takes another request.
        merchantId: storeId,
        currentMerchant: stores.find(({ merchant }) => merchant?.id === storeId)?.merchant,
      });
    } catch (failure) {
      // The failure ends here, and the caller of `begin` goes on without learning of it.
      Logger.error('Failed setting up the qzGlobalConfig value', failure);
    }
  }

  /**
   * Changes the payment settings only; `merchantId` and `currentMerchant` are written by
   * `MerchantsService` once the store's record has arrived.
   */
  followStore(store: MerchantConfiguration): void {
    this.write({ paymentsConfig: paymentsOf(store) });
  }
}
