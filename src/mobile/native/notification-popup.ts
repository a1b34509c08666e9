/*
 * Opens a message as a dialog and turns the index of the pressed button into an outcome. For a
 * notification, that is either running the chosen action through PushService or reporting that it
 * was closed; for a question, it is yes or no. Both depend on NotificationComponent closing the
 * dialog with the index of the button.
 */
import { Injectable, inject } from '@angular/core';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { type AppNotification, PushService } from './push.service';
import { PushReports } from './push-reports';

export interface NotificationButton {
  readonly title: string;
  readonly isMain?: boolean;
}
export interface ShownNotification extends Pick<AppNotification, 'title' | 'body' | 'disclaimer' | 'image_url'> {
  readonly buttons: readonly NotificationButton[];
}

/** Shows what the store has to say above the screen. */
@Injectable({ providedIn: 'root' })
export class NotificationPopup {
  private readonly dialogs = inject(DialogOpener);
  private readonly push = inject(PushService);
  private readonly reports = inject(PushReports);

  /** Ends when the customer has closed it or followed one of its buttons. */
  async show(notification: AppNotification): Promise<void> {
    const { actions = [] } = notification;
    // Actions without a title get no button. The filtered list is kept, since the index of a
    // button has to lead back to its action.
    const offered = actions.filter((action) => action?.title);
    const buttons = offered.map(({ title }) => ({ title: title!, isMain: true }));
    const pressed = await this.open({ ...notification, buttons: [{ title: 'Close' }, ...buttons] });
    // 'Close' takes place 0, so button 2 belongs to offered[1]. Place 0 and a dialog closed
    // without a button both give no action and are reported as closed.
    const action = pressed ? offered[pressed - 1] : undefined;
    if (action) this.push.actionToFunction(action, notification, 'appNotification')();
    else this.reports.track('appNotification.closed', notification);
  }

  /** Closing the question without a button means no. */
  async ask(question: Omit<ShownNotification, 'buttons'>): Promise<boolean> {
    return (await this.open({ ...question, buttons: [{ title: 'No' }, { title: 'Yes', isMain: true }] })) === 1;
  }

  private open(data: ShownNotification): Promise<number | undefined> {
    // The component is imported only when a dialog is opened, which keeps it out of the code
    // loaded at the start.
    return this.dialogs.open<number>(
      () => import('./notification.component').then((module) => module.NotificationComponent),
      { data, panelClass: 'popup', width: '340px', maxWidth: '92vw', ariaLabel: data.title || 'Message' },
    );
  }
}
