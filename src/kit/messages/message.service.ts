import { Injectable, inject } from '@angular/core';
import { type ToastHandle, ToastService } from '../../core/toasts/toast.service';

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

  /** What comes next makes the last message untrue. */
  clear(): void {
    this.last?.toast.close();
    this.last = undefined;
  }

  private show(kind: 'error' | 'success', text: string, duration: number): ToastHandle {
    if (this.last?.text !== text) this.clear();
    const toast = this.toasts[kind](text, { id: text, duration });
    this.last = { text, toast };
    return toast;
  }
}
