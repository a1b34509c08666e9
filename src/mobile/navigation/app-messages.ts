/*
 * Turns a kind and a text into something the customer sees. The kind is looked up in a fixed
 * table, whose entries lead to a toast or, for notices and questions, to a helper that prefers the
 * phone's own dialogs where the native bridge offers them. Whatever the chosen call returns goes
 * back to the caller unchanged.
 */
import { Injectable, inject } from '@angular/core';
import { ModalInitiatorService } from '../../core/start/modal-initiator.service';
import { ToastService } from '../../core/toasts/toast.service';
import { Logger } from '../../shared/logger';
import { nativeBridge } from '../../shared/native-bridge';
import { CordavaMessageService } from '../native/cordava-message.service';

/** The messages that others may have the app show, by the names of their kinds. */
@Injectable({ providedIn: 'root' })
export class AppMessages {
  private readonly dialogs = inject(ModalInitiatorService);
  private readonly phone = inject(CordavaMessageService);
  private readonly toasts = inject(ToastService);

  private readonly kinds = new Map<string, (text: string) => unknown>([
    ['error', (text) => this.toasts.error(text)],
    ['success', (text) => this.toasts.success(text)],
    ['warning', (text) => this.toasts.warning(text)],
    ['persistederror', (text) => this.toasts.error(text, { autoClose: false, dismissible: true })],
    ['info', (text) => this.tell(text)],
    ['alert', (text) => this.tell(text)],
    ['confirm', (text) => this.ask(text)],
  ]);

  show(kind: string, text: string): unknown {
    // The kind may come in any case: 'Alert' finds 'alert'. A missing one becomes the text
    // 'undefined', which matches no entry, so it is logged and nothing is shown.
    const show = this.kinds.get(String(kind).toLowerCase());
    if (!show) Logger.error(`There is no kind of message named ${kind}`);
    return show?.(text);
  }

  private tell(text: string): unknown {
    return nativeBridge()?.dialogs ? this.phone.Alert(text) : this.toasts.show(text);
  }

  /**
   * Without native dialogs the text becomes the title of the app's own confirmation.
   */
  private ask(text: string): unknown {
    return nativeBridge()?.dialogs ? this.phone.Confirm(text) : this.dialogs.openConfirmationModal({ title: text });
  }
}
