import { pageGuid } from '../../shared/guid';
import { reportedAddress } from '../../shared/reported-address';
import { sdkNamespace } from '../namespace';
import { statisticsReports } from '../inner-frame/access/statistics-reports';
import { pageMetadata } from './page-metadata';

function calculatePageSpeedData(): Record<string, number> | undefined {
  const [timing] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return (
    timing && {
      page_load_ms: timing.responseEnd,
      page_transfer_size_bytes: timing.transferSize,
      page_decoded_size_bytes: timing.decodedBodySize,
    }
  );
}

/** Whether the page's own site took the ping. */
let sentFromPage: Promise<boolean> = Promise.resolve(false);

/**
 * Tells the page's own site that it was seen, before anything else is loaded. Sites that the platform hosts take it;
 * others answer with an error, or with a page of theirs, which is no JSON.
 */
export function sendPingIfYouCan(): void {
  const namespace = sdkNamespace();
  const body = {
    _type: 'WidgetPingStat',
    guid: pageGuid(),
    user_agent: navigator.userAgent,
    referer: reportedAddress(document.referrer),
    url_origin: reportedAddress(),
    ...calculatePageSpeedData(),
  };
  try {
    const answer = window.ostrelWidgetPerformAjaxCall!({
      type: 'POST',
      url: `${window.location.origin}/api/v1/widget_stat.json`,
      xhrFields: { withCredentials: true },
      contentType: 'application/json',
      dataType: 'json',
      data: JSON.stringify(body),
    });
    namespace.sentInitialPingStat = true;
    sentFromPage = Promise.resolve(answer).then(
      () => true,
      () => (namespace.sentInitialPingStat = false),
    );
  } catch {
    // The page has no way to send it; the inner frame will.
  }
}

/** One ping for each page: through the inner frame when the page's own did not arrive. */
export async function sendPingIfMissing(): Promise<void> {
  const namespace = sdkNamespace();
  if ((await sentFromPage) || namespace.sentInitialPingStat) return;
  namespace.sentInitialPingStat = true;
  await statisticsReports.sendPing(navigator.userAgent, window.location.href, pageMetadata.getPageMetaData());
}
