/*
 * Sends what is known about a page and its visitor to the statistics, and starts the trackers that
 * a merchant has configured. A provider calls the first function from `getConfig` with the
 * configuration just obtained, and the second through its `analytics.initAnalytics`. Both work on
 * the page's one analytics manager, so the elements must be loaded before either runs.
 */
import { error_log, isUnderOstrelHosting, isUnderOstrelServerless, sdkNamespace } from '../../sdk';
import type { GlobalConfig } from '../../shared/global-config';
import { getQueryStringParam } from '../../shared/location-parameters';
import { reportedAddress } from '../../shared/reported-address';
import type { WebProvider } from './web-provider';

const analytics = () => window.ostrelElements!.analyticsManager;

/** Says with which configuration the page runs, and how the shopper came to it. */
export function reportConfiguration({ webId, merchantId }: GlobalConfig): void {
  // The query is left out of these parts; the full address goes through `reportedAddress` first.
  const { origin, pathname } = window.location;
  void sdkNamespace().stats!.sendEvent('storefront', 'loaded_config', {
    location: { origin, pathname, href: reportedAddress() },
    web_id: webId ?? 'OLD',
    is_under_hosting: isUnderOstrelHosting(),
    is_under_serverless: isUnderOstrelServerless(),
  });
  analytics().setDimension({ dimension: 1, data: merchantId });
  const [medium, source] = ['utm_medium', 'utm_source'].map((key) => getQueryStringParam(key, document.URL));
  // A medium without a source is not recorded: with `?utm_medium=email` alone, neither dimension 2
  // nor 3 is set.
  if (!source) return;
  analytics().setDimension({ dimension: 3, data: source });
  if (medium) analytics().setDimension({ dimension: 2, data: medium });
}

/** The merchant's own trackers. Whatever is wrong with them, the page goes on. */
export function startTrackers(provider: WebProvider): void {
  const { analytics: trackers, googleAds } = provider.config;
  try {
    if (!isUnderOstrelServerless()) {
      if (provider.shouldUseGoogleAnalytics()) analytics().addGoogleTrackers(trackers!.google_tracker_ids!);
      if (provider.shouldUseGoogleAdsTracking()) {
        const { sales_conversion_tracker_id: id, sales_conversion_send_to: sendTo } = googleAds!;
        analytics().addGoogleAdsTrackers([{ id: id!, sendTo: sendTo! }]);
      }
      if (provider.shouldUseFacebookAnalytics()) analytics().addFacebookPixels(trackers!.facebook_pixel_ids!);
    }
    if (isUnderOstrelHosting()) {
      analytics().trackWebsiteType(isUnderOstrelServerless() ? 'qz-serverless-site' : 'qz-wp-site');
    }
    // Comes last, so that the trackers added above are there when the view is counted. All steps
    // share one `try`: if an earlier one throws, this call is skipped too.
    analytics().trackView(document.title);
  } catch (failure) {
    error_log('Error initializing analytics services', failure);
  }
}
