import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';

export interface PopupButton {
  readonly text: string;
  /** What most people will want. */
  readonly isMain?: boolean;
  /** The popup's answer. Without it there is none. */
  readonly onTap?: () => unknown;
}

export interface NotificationAction {
  readonly title?: string;
  /** "push." and the name of an action. */
  readonly callback?: string;
  readonly params?: object;
}

/** What a store has to say to its customers. */
export interface StoreNotification {
  readonly title?: string;
  readonly body?: string;
  readonly disclaimer?: string;
  readonly image_url?: string;
  readonly actions?: readonly NotificationAction[];
  /** The campaign that it belongs to. */
  readonly notification_group_id?: string;
}

export interface ShownPopup extends Omit<StoreNotification, 'actions'> {
  readonly buttons: readonly PopupButton[];
  /** Looks like news instead of a question. */
  readonly isNews?: boolean;
}

type WebAction = (name: string, params: object | undefined, caller: 'Notifications') => unknown;

const OK: readonly PopupButton[] = [{ text: 'ok', isMain: true }];
const NO_OR_YES: readonly PopupButton[] = [
  { text: 'No', onTap: () => false },
  { text: 'Yes', isMain: true, onTap: () => true },
];

/** Messages and questions above the screen. Their words are always text, since many come from the server. */
@Injectable({ providedIn: 'root' })
export class PopupService {
  private readonly analytics = inject(AnalyticsManager);
  private readonly dialogs = inject(DialogOpener);

  async Alert(body: string): Promise<void> {
    await this.open({ body, buttons: OK });
  }

  async Info(body: string, title?: string): Promise<void> {
    await this.open({ title, body, buttons: OK });
  }

  /** Gives what the pressed button answers, and false when the question was closed without one. */
  async Confirm(body: string, title?: string, buttons: readonly PopupButton[] = []): Promise<unknown> {
    return (await this.open({ title, body, buttons: buttons.length ? buttons : NO_OR_YES })) ?? false;
  }

  async AppNotificationPermission(question: StoreNotification): Promise<boolean> {
    return (await this.open({ ...question, isNews: true, buttons: NO_OR_YES })) === true;
  }

  /** Ends when the customer has closed it or followed one of its buttons. */
  async AppNotification(
    notification: StoreNotification,
    follow?: (action: NotificationAction) => unknown,
    isUndimmed?: boolean,
  ): Promise<void> {
    const actions = follow ? (notification.actions ?? []).filter((action) => action?.title) : [];
    const chosen = await this.open(
      {
        ...notification,
        isNews: true,
        buttons: [{ text: 'Close' }, ...actions.map((action) => buttonOf(action))],
      },
      isUndimmed,
    );
    if (chosen) follow!(chosen as NotificationAction);
    else this.reportClosed(notification);
  }

  /** The same on a site: the page behind stays bright, and does what its buttons name. */
  WebNotification(notification: StoreNotification, perform?: WebAction): Promise<void> {
    const follow = ({ callback, params }: NotificationAction): unknown =>
      perform!(callback?.split('.')[1] ?? '', params, 'Notifications');
    return this.AppNotification(notification, perform && follow, true);
  }

  private open(data: ShownPopup, isUndimmed = false): Promise<unknown> {
    return this.dialogs.open(
      () => import('./app-notification.component').then((module) => module.AppNotificationComponent),
      {
        data,
        panelClass: 'popup',
        width: '340px',
        maxWidth: '92vw',
        ariaLabel: data.title || 'Message',
        autoFocus: '.qz-buttons button',
        ...(isUndimmed && { backdropClass: 'cdk-overlay-transparent-backdrop' }),
      },
    );
  }

  /** Trackers of others hear only of which campaign it was. */
  private reportClosed({ notification_group_id: campaign = '' }: StoreNotification): void {
    this.analytics.trackEvent({ category: 'Push', action: 'appNotification.closed', label: String(campaign) });
  }
}

const buttonOf = (action: NotificationAction): PopupButton => ({
  text: action.title!,
  isMain: true,
  onTap: () => action,
});
