import { reportedAddress } from '../../../shared/reported-address';
import { remoteFunctions } from '../../messaging';
import type { BuyReport, EventReport, LocationReport, PingReport } from '../statistics';

/** Nobody waits for a statistic, so a lost one must not show as an error of the merchant's page. */
function report(name: string, data: object): Promise<unknown> {
  const answer = remoteFunctions().call(name, data);
  answer.catch(() => undefined);
  return answer;
}

const sendEvent = (widget_name: string, event_name: string, event_params?: object): Promise<unknown> =>
  report('sendEvent', { widget_name, event_name, event_params } satisfies EventReport);

/** By these the page and the widgets in frames tell how they are used. */
export const statisticsReports = {
  sendPing: (user_agent: string, url_origin: string, metadata?: object) =>
    report('sendPingStat', { user_agent, url_origin, metadata } satisfies PingReport),
  sendBuy: (
    click_time: unknown,
    button_location: BuyReport['button_location'],
    window_size: BuyReport['window_size'],
  ) => report('sendBuyStat', { click_time, button_location, window_size } satisfies BuyReport),
  location: (lat: number, lng: number) => report('sendLocationStat', { lat, lng } satisfies LocationReport),
  sendEvent,
  trackLoadEvent(widget_name: string): void {
    void sendEvent(widget_name, 'loaded', {
      user_agent: navigator.userAgent,
      url: reportedAddress(document.URL),
      hostname: window.location.hostname,
      referrer: reportedAddress(document.referrer),
    });
  },
};

export type StatisticsReports = typeof statisticsReports;
