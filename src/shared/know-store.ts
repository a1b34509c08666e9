/**
 * For pages that have no configuration of the platform: says whose products they show. The cart and the customer's session
 * wait to hear it.
 */
export function knowStore(id: string | number): void {
  (window.ostrelWidgetLoaderConfig ??= {}).currentMerchantId ??= id;
  const config = (window.qzGlobalConfig ??= {});
  config.merchantId ??= id;
  config.actualEntity ??= { id, type: 'merchant' };
}
