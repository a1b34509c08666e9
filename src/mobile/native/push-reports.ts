/*
 * Sends what happens to push messages to the analytics, to the server's statistics and, for a seen
 * one, to the store's own record of notifications. PushManagerService calls it for messages that
 * arrive while the app listens, and PushService comes in through reportAction when an action of a
 * message is followed. No state is kept between calls, and none of the methods hands back a result
 * to wait for.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CustomerManager } from '../../core/customer/customer-manager';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { plainData } from '../../shared/plain-data';
import { restPath } from '../../shared/rest-path';
import { AppConfigService } from '../shell/app-config.service';
import { restClient } from '../shell/rest-client';
import type { AppNotification } from './push.service';

type NotificationEvent = 'received_in_app_push' | 'received_system_push' | 'received_in_app_message';

/** The server takes no names with points. */
function withoutPoints(value: unknown): unknown {
  // Lists are walked item by item, so records inside them are reached too. For example, { 'a.b': 1
  // } becomes { a_b: 1 }.
  if (Array.isArray(value)) return value.map(withoutPoints);
  // The test for null is needed because typeof null is 'object', and Object.entries would throw on
  // it.
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, inner]) => {
      const isRecord = typeof inner === 'object' && inner !== null;
      return isRecord ? [key, withoutPoints(inner)] : [key.replaceAll('.', '_'), inner];
    }),
  );
}

/** Reports which customer follows which message. Trackers of others hear only of which campaign it was. */
@Injectable({ providedIn: 'root' })
export class PushReports {
  private readonly analytics = inject(AnalyticsManager);
  private readonly config = inject(AppConfigService);
  private readonly customers = inject(CustomerManager);
  private readonly network = inject(VornNetService);

  track(action: string, notification: AppNotification, category = 'Push'): void {
    // A message without a group gets an empty label, not the text 'undefined'.
    this.analytics.trackEvent({ category, action, label: String(notification.notification_group_id ?? '') });
  }

  trackCampaign({ notification_group_id: campaign }: AppNotification): void {
    this.analytics.trackRaw({ action: 'firebase_campaign', data: { source: 'push', campaign } });
  }

  trackNotification(event: NotificationEvent, notification: AppNotification): void {
    // The customer's id comes last, so it wins over a customer_id that the message brings along.
    const record = { ...notification, customer_id: this.customers.getCustomer().id };
    // Without a rest client the event is dropped, not kept for later.
    restClient()?.widgetStat.event('MobileAppWidget', event, withoutPoints(plainData(record)) as object);
  }

  reportAction(name: string, notification: AppNotification, caller?: string): void {
    // No caller means that the message was followed outside the app, and only then is its arrival
    // recorded here.
    if (!caller) this.trackNotification('received_system_push', notification);
    this.markAsSeen();
    // Without a caller, openEvent is tracked as 'system.push.openEvent'. A caller's name takes the
    // place of 'system'.
    this.track(`${caller || 'system'}.push.${name}`, notification);
  }

  /** Nobody waits for it, and a lost one is shown again. */
  markAsSeen(): void {
    const path = restPath`merchants/${this.config.getParam('storeId')}/app_notification.json`;
    // The empty handler takes up a failure, which would otherwise surface as an unhandled
    // rejection.
    this.network.deleteJSON(path).then(undefined, () => undefined);
  }
}
