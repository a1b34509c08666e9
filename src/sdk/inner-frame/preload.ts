import { buildVersion } from '../../shared/build-version';
import { sdkNamespace } from '../namespace';

declare const __OSTREL_PRELOADS__: readonly string[] | undefined;

/** Scripts that the frames of widgets load, as far as this build ships them. */
const PRELOADS = typeof __OSTREL_PRELOADS__ === 'undefined' ? [] : __OSTREL_PRELOADS__;

/** Sites that send their requests themselves show no frames on their home and product pages. */
function shouldPreloadWidgetAssets(): boolean {
  const { originURL, useMainWindowForXHR, useStandaloneRequests } = sdkNamespace();
  if (!originURL || !useMainWindowForXHR || !useStandaloneRequests) return true;
  const isHomePage = originURL.split('/').filter(Boolean).length <= 2;
  return !isHomePage && !originURL.includes('/shop');
}

/** Has the browser keep the frames' scripts while the merchant's page is still starting. */
export function preloadWidgetAssetsIfNeeded(fetchResource: (path: string) => unknown, preloads = PRELOADS): void {
  if (!shouldPreloadWidgetAssets()) return;
  for (const script of preloads) void fetchResource(`${script}.js?v=${buildVersion}`);
}
