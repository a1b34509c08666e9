/*
 * Settles whether push messages are wanted, collects the phone's tokens and hands arriving
 * messages to one receiver. The way in is init, which puts the question if need be and goes on
 * through register to listen, where the plugin's callbacks are set. A message then passes through
 * notificationOf and the reports before the receiver gets it. What ties the steps together is the
 * stored refusal: init, setPush and unregister write it, and register stops at it. The receiver
 * has to be set before init, because a message that comes earlier is reported but not kept for it.
 */
import { Injectable, inject } from '@angular/core';
import { MessageService } from '../../kit/messages/message.service';
import { StorageService } from '../../kit/storage/storage.service';
import { Logger } from '../../shared/logger';
import { type PushMessage, type PushPlugin, nativeBridge } from '../../shared/native-bridge';
import { CordavaService } from './cordava.service';
import type { AppNotification } from './push.service';
import { PushReports } from './push-reports';

const ASKED = 'push_notification_already_asked_permission';
const DECLINED = 'push_notification_already_denied_permission';

/**
 * Without a plugin the callers pass undefined, which counts as a no at once, so that nobody waits
 * for an answer that cannot come.
 */
const answerOf = (ask: ((answer: (granted: boolean) => void) => void) | undefined): Promise<boolean> =>
  new Promise((resolve) => (ask ? ask(resolve) : resolve(false)));

function listOf(actions: unknown): AppNotification['actions'] {
  // Text is parsed and sent through here again: '[{"callback":"push.openEvent"}]' becomes a list,
  // while 'null' or '{}' ends as undefined. Text that cannot be parsed costs the message its
  // actions, not its display.
  if (typeof actions !== 'string') return Array.isArray(actions) ? (actions as AppNotification['actions']) : undefined;
  try {
    return listOf(JSON.parse(actions));
  } catch {
    Logger.error('Cant parse actions');
    return undefined;
  }
}

/** A message as the app shows it, whichever system it came through. */
function notificationOf(message: PushMessage): AppNotification {
  const { aps } = message;
  const { alert } = aps ?? {};
  // The alert may be a record with its own fields or plain text. Text becomes the body, and
  // without an alert the body is message.message.
  const words = typeof alert === 'object' ? alert : { body: alert ?? message.message };
  // The order counts: the words of the alert win over fields of the same name in the message, and
  // the picture and parsed actions win over both.
  const shown: PushMessage & AppNotification = {
    ...message,
    ...words,
    picture: aps?.picture ?? message.picture,
    actions: listOf(message.actions),
  };
  return { ...shown, image_url: shown.picture };
}

/** Push messages: whether the customer wants them, the phone's tokens, and what arrives. */
@Injectable({ providedIn: 'root' })
export class PushManagerService {
  private readonly messages = inject(MessageService);
  private readonly phone = inject(CordavaService);
  private readonly reports = inject(PushReports);
  private readonly storage = inject(StorageService);

  private pushToken?: string;
  private apnsToken?: string;
  private receive?: (notification: AppNotification) => void;
  /**
   * Set by the initializer of the next field, since a promise runs its executor at once. It must
   * stay above that field: where class fields are defined one by one, declaring it below would
   * reset it to undefined.
   */
  private release!: () => void;
  /** A customer who has refused messages does not see the store's own either, until he starts the app again. */
  readonly afterPushInit = new Promise<void>((resolve) => (this.release = resolve));

  /** Calls back with each token that the phone reports, or once when there are no messages. */
  async init(success: (token: string) => void, error: () => void): Promise<void> {
    // The getter reads the bridge anew each time. Holding the plugin here keeps one and the same
    // for the questions on both sides of the awaits.
    const { plugin } = this;
    if (!(await this.shouldAskForPermission())) {
      return this.register(await answerOf(plugin && ((answer) => plugin.hasPermission(answer))), success, error);
    }
    const isWanted = await this.messages.pushNotificationPermission(
      'Enabling notifications will allow us to update you about events, special promotions and personalized offers.',
      'Enable Notification?',
    );
    // The answer travels in notification_group_id because track uses that field as the label of
    // the event.
    this.reports.track('permission', { notification_group_id: isWanted ? 'approved' : 'denied' });
    // Stored before register is called, which reads it: a no has to end there in error().
    await this.storage.store(DECLINED, !isWanted);
    // The phone's own question is put only after a yes to the app's question. After a no,
    // askPermission is not called at all.
    const isGranted = isWanted && (await answerOf(plugin && ((answer) => plugin.askPermission(answer))));
    return this.register(isGranted, success, error);
  }

  getPushToken(): string | undefined {
    return this.pushToken;
  }

  apnGetPushToken(): string | undefined {
    return this.apnsToken;
  }

  onPushNotificationReceived(receive: (notification: AppNotification) => void): void {
    // There is one receiver, and a later call replaces the earlier one.
    this.receive = receive;
  }

  resetBadge(): void {
    // Lets those go on who wait for afterPushInit. Later calls change nothing about it, as a
    // promise resolves once.
    this.release();
    this.plugin?.setBadgeNumber(0);
    this.plugin?.clearAllNotifications();
  }

  /** Switches messages on again. */
  async setPush(success: (token: string) => void, error: () => void): Promise<void> {
    // The old refusal has to be gone first, or register would end in error(). The true that
    // follows is passed on without asking the phone for its permission.
    await this.storage.store(DECLINED, false);
    await this.register(true, success, error);
  }

  /** Switches them off. */
  async unregister(success: (answer: unknown) => void, error: (failure?: unknown) => void): Promise<void> {
    const { plugin } = this;
    if (!plugin) return error();
    // Stored before the phone answers, so the refusal holds for the next init even if unregister
    // reports a failure. Without a plugin nothing is stored.
    await this.storage.store(DECLINED, true);
    plugin.unregister((answer) => {
      // The token is dropped only when the phone confirms. Until then getPushToken still returns
      // it.
      this.pushToken = undefined;
      success(answer);
    }, error);
  }

  private get plugin(): PushPlugin | undefined {
    return nativeBridge()?.push;
  }

  /** Once for each installation, and only where the phone does not permit them by itself. */
  private async shouldAskForPermission(): Promise<boolean> {
    const { plugin } = this;
    // Without a plugin nothing is marked as asked, so a later start that has one can still put the
    // question.
    if (!plugin || (await this.storage.fetch(ASKED))) return false;
    const isGranted = await answerOf((answer) => plugin.hasPermission(answer));
    // Marked even where the result is false. From then on init skips the question and goes by what
    // hasPermission says.
    await this.storage.store(ASKED, true);
    return this.phone.isIos() && !isGranted;
  }

  private async register(isPermitted: boolean, success: (token: string) => void, error: () => void): Promise<void> {
    // Leaves before resetBadge, so register does not release afterPushInit for a customer who has
    // refused. A missing permission or plugin calls error() too, but still gets to resetBadge
    // below.
    if ((await this.storage.fetch(DECLINED)) === 'true') return error();
    if (isPermitted && this.plugin) this.listen(this.plugin, success);
    else error();
    this.resetBadge();
  }

  private listen(plugin: PushPlugin, success: (token: string) => void): void {
    const failed = (failure: unknown): void => Logger.log('[PushManagerService] No token:', failure);
    // Makes the callback for one of the two token fields. The field is set before success runs, so
    // the getters already return the new token there. Since success hears of both sorts, it may
    // run several times.
    const take = (member: 'pushToken' | 'apnsToken') => (token: string) => {
      this[member] = token;
      success(token);
    };
    plugin.getToken(take('pushToken'), failed);
    plugin.getApnsToken(take('apnsToken'), failed);
    plugin.onTokenRefresh(take('pushToken'), failed);
    plugin.onApnsToken(take('apnsToken'), failed);
    plugin.onMessage((message) => this.take(message), failed);
  }

  private take(message: PushMessage): void {
    const notification = notificationOf(message);
    // Reported first, so that a message counts even when no receiver is set.
    this.reports.track('system.received', notification);
    this.reports.trackCampaign(notification);
    this.reports.trackNotification('received_in_app_push', notification);
    this.resetBadge();
    this.receive?.(notification);
  }
}
