/*
 * Registers the handlers that take widgets' reports and send them through the client's widgetStat.
 * Pings, buy clicks and locations are first told to the analytics of this window, if there are
 * any; other events go to the server alone. The analytics cannot hold up a report, because track
 * swallows what they throw, whereas a failed request to the server rejects to the caller.
 */
import type { VornNetClient } from '../rest-client';
import { remoteFunctions } from '../messaging';
import { error_log } from '../utilities/values';

export interface PingReport {
  readonly user_agent: string;
  readonly url_origin: string;
  readonly metadata?: object;
}

export interface BuyReport {
  readonly click_time: unknown;
  readonly button_location: { readonly x: number; readonly y: number };
  readonly window_size: { readonly width: number; readonly height: number };
}

export interface LocationReport {
  readonly lat: number;
  readonly lng: number;
}

export interface EventReport {
  readonly widget_name: string;
  readonly event_name: string;
  readonly event_params?: object;
}

type Analytics = NonNullable<Window['ostrelElements']>['analyticsManager'];

/** Tells the elements' analytics too, where they run in the same window. */
function track(tell: (analytics: Analytics) => void): void {
  // Looked up at each report, so analytics that appear after registration are still told.
  const analytics = window.ostrelElements?.analyticsManager;
  if (!analytics) return;
  try {
    tell(analytics);
  } catch (failure) {
    error_log('The analytics failed:', failure);
  }
}

/** What widgets report about themselves, passed on to the platform. */
export function registerStatistics(client: VornNetClient): void {
  const remote = remoteFunctions();
  const { widgetStat } = client;
  remote.register('sendPingStat', async ({ user_agent, url_origin, metadata }: PingReport) => {
    // The address is cleaned inside the callback, so this work is skipped without analytics and an
    // error in it does not stop the ping.
    track((analytics) => analytics.trackLocation(client._sanitizeUrl(url_origin)));
    return widgetStat.ping(user_agent, url_origin, metadata);
  });
  remote.register('sendBuyStat', async ({ click_time, button_location, window_size }: BuyReport) => {
    // A click at x 12 and y 34 gives "12x34". This line stands outside track, so the optional
    // access is what keeps a report without a location from failing here.
    const label = `${button_location?.x}x${button_location?.y}`;
    track((analytics) => analytics.trackEvent({ category: 'WidgetBuyStat', action: 'click', label }));
    return widgetStat.buy(click_time, button_location, window_size);
  });
  remote.register('sendLocationStat', async ({ lat, lng }: LocationReport) => {
    // Latitude goes first: lat 52.5 and lng 13.4 give the label "52.5,13.4".
    track((analytics) =>
      analytics.trackEvent({ category: 'WidgetLocationStat', action: 'latlng', label: `${lat},${lng}` }),
    );
    return widgetStat.location(lat, lng);
  });
  remote.register('sendEvent', async ({ widget_name, event_name, event_params }: EventReport) =>
    widgetStat.event(widget_name, event_name, event_params),
  );
}
