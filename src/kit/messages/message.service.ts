import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { type ToastHandle, type ToastKind, type ToastOptions, ToastService } from '../../core/toasts/toast.service';
import { Logger } from '../../shared/logger';
import { type PopupButton, PopupService } from './popup.service';

/** Shows notices and questions: the client does, or the phone with its own dialogs. */
export type MessageBackEnd = Pick<PopupService, 'Alert' | 'Info' | 'Confirm'>;

const DURATION_MS = 7000;

/** The messages of the phone app's and the frames' screens: short ones, one at a time, notices and questions. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly analytics = inject(AnalyticsManager);
  private readonly popups = inject(PopupService);
  private readonly toasts = inject(ToastService);
  private backEnd: MessageBackEnd = this.popups;
  private last?: { readonly text: string; readonly toast: ToastHandle };

  /** As content of the server names them, in small letters or with a capital. */
  private readonly kinds = new Map<string, (text: string) => unknown>([
    ['error', (text) => this.Error(text)],
    ['persistederror', (text) => this.PersistedError(text)],
    ['success', (text) => this.Success(text)],
    ['warning', (text) => this.Warning(text)],
    ['info', (text) => this.Info(text)],
    ['alert', (text) => this.Alert(text)],
    ['confirm', (text) => this.Confirm(text)],
  ]);

  /** From now on, this one shows notices and questions. */
  initWith(backEnd: MessageBackEnd): void {
    this.backEnd = backEnd;
  }

  Error(text: string, duration = DURATION_MS): ToastHandle {
    return this.fail(text, { duration });
  }

  /** Stays until it is closed. The element of that id makes room for it at its top. */
  PersistedError(text: string, pushTargetElementId = ''): ToastHandle {
    return this.fail(text, { autoClose: false, pushes: pushTargetElementId });
  }

  Success(text: string, duration = DURATION_MS): ToastHandle {
    return this.show('success', text, { duration });
  }

  Warning(text: string, title = ''): ToastHandle {
    return this.show('warning', title ? `${title}\n${text}` : text, { duration: DURATION_MS });
  }

  Info(text: string, title?: string): Promise<void> {
    return this.backEnd.Info(text, title);
  }

  Alert(text: string): Promise<void> {
    return this.backEnd.Alert(text);
  }

  /** True for yes, false for no; with buttons of one's own, what the pressed one answers. */
  Confirm(text: string, title?: string, buttons?: readonly PopupButton[]): Promise<unknown> {
    return this.backEnd.Confirm(text, title, buttons);
  }

  /** A question with a picture. Closing it without a button means no. */
  pushNotificationPermission(body: string, title: string): Promise<boolean> {
    return this.popups.AppNotificationPermission({ title, body, image_url: 'images/enableNotifications.jpg' });
  }

  /** Shows a message of a kind that comes as data. */
  say(type: string, text: string): unknown {
    if (!String(text ?? '').trim()) return undefined;
    const show = this.kinds.get(String(type).toLowerCase());
    if (!show) Logger.error(`There are no messages of the kind "${type}"`);
    return show?.(text);
  }

  /** What comes next makes the last message untrue. */
  clear(): void {
    this.last?.toast.close();
    this.last = undefined;
  }

  /** Its words may name the customer, which is nothing for trackers. */
  private fail(text: string, options: ToastOptions): ToastHandle {
    this.analytics.trackException({ description: 'An error was shown' });
    return this.show('error', text, options);
  }

  /** What is said again while it still shows stays as it is. */
  private show(kind: ToastKind, text: string, options: ToastOptions): ToastHandle {
    if (this.last?.text !== text) this.clear();
    const toast = this.toasts[kind](text, options);
    this.last = { text, toast };
    return toast;
  }
}
