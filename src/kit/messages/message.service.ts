import { Injectable, inject } from '@angular/core';
import { type ToastHandle, type ToastKind, ToastService } from '../../core/toasts/toast.service';
import { Logger } from '../../shared/logger';

/** As content of the server names them, in small letters or with a capital. */
const KINDS: Readonly<Record<string, ToastKind>> = {
  error: 'error',
  success: 'success',
  warning: 'warning',
  info: 'show',
  alert: 'show',
};

/** The short messages of the older screens, one at a time. What is said again while it still shows stays as it is. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly toasts = inject(ToastService);
  private last?: { readonly text: string; readonly toast: ToastHandle };

  Error(text: string, duration = 7000): ToastHandle {
    return this.show('error', text, duration);
  }

  Success(text: string, duration = 7000): ToastHandle {
    return this.show('success', text, duration);
  }

  /** Shows a message of a kind that comes as data. */
  say(type: string, text: string, duration = 7000): ToastHandle | undefined {
    const name = String(type).toLowerCase();
    if (Object.hasOwn(KINDS, name)) return this.show(KINDS[name]!, text, duration);
    Logger.error(`There are no messages of the kind "${type}"`);
    return undefined;
  }

  /** What comes next makes the last message untrue. */
  clear(): void {
    this.last?.toast.close();
    this.last = undefined;
  }

  private show(kind: ToastKind, text: string, duration: number): ToastHandle {
    if (this.last?.text !== text) this.clear();
    const toast = this.toasts[kind](text, { id: text, duration });
    this.last = { text, toast };
    return toast;
  }
}
