import { reportedAddress } from '../../shared/reported-address';
import type { RestCore } from './core';

interface Point {
  readonly x: number;
  readonly y: number;
}

/** How widgets and apps are used, told to the platform. Nobody waits for these requests. */
export const widgetStatistics = (client: RestCore) => {
  function sendStat(type: string, attributes: Readonly<Record<string, unknown>>, bypass: boolean) {
    const record = {
      _type: type,
      guid: client.getGUID(),
      user_agent: navigator.userAgent,
      referer: reportedAddress(document.referrer),
      url_origin: reportedAddress(),
      ...attributes,
    };
    const answer = client.postJSON('widget_stat.json', record, bypass);
    // A merchant's page must not hear of a lost statistic as an error of its own.
    answer.then(undefined, () => undefined);
    return answer;
  }

  return {
    ping: (user_agent: string, url_origin: string, metadata: object = {}) =>
      sendStat(
        'WidgetPingStat',
        { user_agent, url_origin: client._sanitizeUrl(reportedAddress(url_origin)), metadata },
        true,
      ),
    appPing: (app_id: string, app_version: string, uuid: string, device_info: object, push_token?: string) =>
      sendStat('WidgetAppPingStat', { app_id, app_version, uuid, device_info, push_token }, true),
    appError: (app_id: string, app_version: string, uuid: string, error: string) =>
      sendStat('WidgetAppErrorStat', { app_id, app_version, uuid, error }, true),
    error: (error: string, error_params: object = {}) => sendStat('WidgetErrorStat', { error, error_params }, true),
    buy: (
      click_time: unknown,
      button_location: Point,
      window_size: { readonly width: number; readonly height: number },
    ) => sendStat('WidgetBuyStat', { click_time, button_location, window_size }, false),
    location: (lat: number, lng: number) => sendStat('WidgetLocationStat', { lat, lng }, false),
    event: (widget_name: string, event_name: string, event_params?: object) =>
      sendStat('WidgetEventStat', { widget_name, event_name, event_params }, false),
  };
};
