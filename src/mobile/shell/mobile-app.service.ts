/*
 * Runs after a store has been opened: it starts analytics, push messages and pings, and then shows
 * the store's notice. Control goes from `initClient` through `clientReady` to `appIsReady`, on a
 * phone only once the native bridge calls back. This path is taken again for later openings, and
 * `isRunning` keeps the one-time set-up from being repeated. Push messages and store notices meet
 * in `showAppNotification`, where they share one quiet time.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CustomerManager } from '../../core/customer/customer-manager';
import { alike } from '../../core/models/customer';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { PopupService } from '../../kit/messages/popup.service';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';
import { reportedAddress } from '../../shared/reported-address';
import { restPath } from '../../shared/rest-path';
import { settings } from '../../shared/settings';
import { localStore } from '../../shared/storage';
import { CordavaService } from '../native/cordava.service';
import { PushManagerService } from '../native/push-manager.service';
import { type AppNotification, PushService } from '../native/push.service';
import { PushReports } from '../native/push-reports';
import { AppConfigService } from './app-config.service';
import { MerchantsService } from './merchants.service';
import { restClient } from './rest-client';
import { SendPingService } from './send-ping.service';

const NOTICE_DELAY_MS = 1500;
/** Two messages in a row are one too many. */
const QUIET_MS = 10_000;

const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

/** What the app does once somebody can shop: it tells the platform that it runs, and shows what the store has to say. */
@Injectable({ providedIn: 'root' })
export class MobileAppService {
  private readonly analytics = inject(AnalyticsManager);
  private readonly config = inject(AppConfigService);
  private readonly customers = inject(CustomerManager);
  private readonly merchants = inject(MerchantsService);
  private readonly network = inject(VornNetService);
  private readonly phone = inject(CordavaService);
  private readonly pings = inject(SendPingService);
  private readonly popups = inject(PopupService);
  private readonly push = inject(PushService);
  private readonly pushManager = inject(PushManagerService);
  private readonly reports = inject(PushReports);

  private isRunning = false;
  /**
   * Lets the first message through. `performance.now()` counts from about the page's start, so
   * with 0 here a message after 4,000 ms would fall within the quiet time.
   */
  private lastNotice = -Infinity;

  /** Follows each opening of a store. */
  initClient(): void {
    if (this.phone.isPhone()) this.phone.initNativeBridge(() => void this.clientReady());
    else void this.clientReady();
  }

  async clientReady(): Promise<void> {
    // Read before the wait for the customer, so the request below names the store that this call
    // began with, even if another one is chosen meanwhile.
    const storeId = this.config.getParam('storeId');
    // The trackers are added ahead of the 'app loaded' event. `isRunning` turns true only later,
    // in `appIsReady`.
    if (!this.isRunning) {
      const { facebookPixelIds, googleTrackerIds } = this.config.getAnalytics();
      if (nativeBridge()?.analytics) this.analytics.switchToMobile();
      this.analytics.addFacebookPixels(facebookPixelIds, settings.facebookAppId);
      this.analytics.addGoogleTrackers(googleTrackerIds);
    }
    this.analytics.trackEvent({ category: 'Startup', action: 'app loaded', label: this.config.getParam('appId') });
    const customer = await this.customers.whenKnown();
    if (customer.isCustomer) {
      const { email } = customer;
      if (email) localStore.set('last_logged_in_email', email);
      const path = restPath`users/customer/merchant/${storeId}.json`;
      // Neither awaited nor reported when it fails, so it holds up nothing that follows.
      this.network.postJSON(path).then(undefined, () => undefined);
    }
    await this.appIsReady();
  }

  async appIsReady(): Promise<void> {
    if (!this.isRunning) {
      // Set before the set-up itself, so that a later opening adds no second popup element, push
      // listener or customer listener.
      this.isRunning = true;
      // The store's own popups, wherever one is in the app.
      document.body.append(document.createElement('qz-elements.popup-manager'));
      const ping = (): void => this.sendAppPing();
      this.pushManager.onPushNotificationReceived((message) => void this.showAppNotification(message, 'Push'));
      void this.pushManager.init(ping, ping);
      this.initPings();
    }
    // Later openings wait here too, so the store's notice comes after the push set-up and the
    // delay each time.
    await this.pushManager.afterPushInit;
    await wait(NOTICE_DELAY_MS);
    await this.appNotification();
  }

  private initPings(): void {
    const isPhone = this.phone.isPhone();
    this.pings.init(isPhone ? 'MobileApp' : 'MobileAppWeb', {
      ...this.config.pingInformation(),
      push_token: this.pushManager.getPushToken(),
      push_token_apn: this.pushManager.apnGetPushToken(),
      device_info: this.phone.deviceInfo(),
      ...(!isPhone && {
        user_agent: navigator.userAgent,
        url_origin: reportedAddress(),
        hostname: window.location.hostname,
      }),
    });
    // Starting from the present customer, a login is compared with the state just before it: going
    // from customer 7 to 8 sends a ping, while a change that leaves the id at 7 does not.
    let known = this.customers.getCustomer().id;
    this.customers.follow((customer) => {
      this.pings.addCustomerData(customer);
      // From now on the messages for this customer go to this phone.
      if (customer.isLoggedIn && !alike(customer.id, known)) this.sendAppPing();
      known = customer.id;
    }, true);
  }

  /** Once under each of the phone's two names for push messages. */
  sendAppPing(): void {
    const { appId, appVersion } = this.config.appInformation();
    const device = this.phone.deviceInfo() ?? { browser: navigator.userAgent };
    const tokens = [this.pushManager.getPushToken(), this.pushManager.apnGetPushToken()];
    Logger.log(tokens[0] ? 'Sending ping with a push token' : 'Sending ping without a push token.');
    // Both pings go out even where a token is missing, so the platform also hears of an app
    // without push messages.
    for (const token of tokens) restClient()?.widgetStat.appPing(appId, appVersion, '', device, token);
  }

  sendAppError(error: string): void {
    const { appId, appVersion } = this.config.appInformation();
    restClient()?.widgetStat.appError(appId, appVersion, '', error);
  }

  /** What the present store wants everybody to know, once. */
  async appNotification(): Promise<void> {
    const store = this.merchants.merchantData();
    const notice = store.app_notification;
    if (!notice) return;
    const notification = { ...notice, merchant_id: store.id, notification_id: notice.id };
    // The flag is read and cleared in one go, so it holds back a single notice. A store without a
    // notice has returned above and leaves it set.
    const hasFollowedAnother = this.push.stopAppNotification;
    this.push.stopAppNotification = false;
    if (hasFollowedAnother) return;
    // Tracked before the quiet time is checked, so a notice can count as received without being
    // displayed.
    this.reports.trackNotification('received_in_app_message', notification);
    await this.showAppNotification(notification, 'AppMessage');
  }

  /** Says whether it was shown. Some messages only wake the app, and have nothing to say. */
  async showAppNotification(notification: AppNotification, category: string): Promise<boolean> {
    const { title, body, image_url } = notification;
    // Text of nothing but spaces counts as missing. Such a message ends here and does not start
    // the quiet time.
    if (![title, body, image_url].some((part) => String(part ?? '').trim())) return false;
    const now = performance.now();
    // After a message at 20,000 ms, one at 25,000 is dropped and one at 30,000 passes. Dropped
    // messages are not kept for later and do not lengthen the quiet time.
    if (now - this.lastNotice < QUIET_MS) return false;
    // Set before the popup is awaited, so a second message that arrives while it is open is
    // measured against this one.
    this.lastNotice = now;
    await this.popups.AppNotification(notification, (action) =>
      this.push.actionToFunction(action, notification, 'appNotification')(),
    );
    // Reached only once the popup's promise has resolved; if it rejects, nothing is reported as
    // displayed or marked as seen.
    this.reports.track('displayed', notification, category);
    this.reports.markAsSeen();
    return true;
  }
}
