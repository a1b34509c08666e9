import { EnvironmentInjector, Injectable, inject } from '@angular/core';
import { errorText } from '../../shared/error-text';
import { hasLocalFiles } from '../../shared/local-files';
import { Logger } from '../../shared/logger';
import { afterPageLoad } from '../../shared/page-elements';
import type { ToastsComponent } from './toasts.component';

export type ToastKind = 'show' | 'success' | 'warning' | 'error';

export interface ToastOptions {
  /** While a toast of the same id is open, another one is dropped. Without an id, that goes by the words. */
  readonly id?: string;
  /** False: it stays until the customer or the code closes it. */
  readonly autoClose?: boolean;
  /** Whether it has a close button. */
  readonly dismissible?: boolean;
  readonly className?: string;
  readonly icon?: string;
  /** How long it stays, in milliseconds. */
  readonly duration?: number;
  /** Id of an element that makes room for it at its top. */
  readonly pushes?: string;
  /** What one can do about it, on a button with these words. */
  readonly action?: ToastAction;
}

export interface ToastAction {
  readonly label: string;
  act(): void;
}

/** An open toast, for the code that closes it. */
export interface ToastHandle {
  close(): void;
}

/** Short messages at the bottom of the screen. What shows them is loaded after the page, or with the first one. */
@Injectable({ providedIn: 'root' })
export class ToastService {
  private readonly injector = inject(EnvironmentInjector);
  private toasts?: Promise<ToastsComponent>;

  constructor() {
    // That the line is down must be said without the line.
    if (!hasLocalFiles) afterPageLoad(() => void import('./toasts.component').catch(() => undefined));
  }

  show(message: string, options?: ToastOptions): ToastHandle {
    return this.add('show', message, options);
  }

  success(message: string, options?: ToastOptions): ToastHandle {
    return this.add('success', message, options);
  }

  warning(message: string, options?: ToastOptions): ToastHandle {
    return this.add('warning', message, options);
  }

  error(message: string, options?: ToastOptions): ToastHandle {
    return this.add('error', message, options);
  }

  /** What was turned down can be done now. Messages that stay are closed by whoever said them. */
  forgetErrors(): void {
    void this.toasts?.then((toasts) => toasts.forgetErrors());
  }

  private add(kind: ToastKind, message: unknown, options?: ToastOptions): ToastHandle {
    this.toasts ??= import('./toasts.component').then(({ openToasts }) => openToasts(this.injector));
    const toast = this.toasts.then(
      (toasts) => toasts.add(kind, message, options),
      (failure: unknown) => {
        this.toasts = undefined;
        Logger.error('[ToastService] Messages can not be shown:', failure);
        if (kind === 'error') window.alert(errorText(message));
      },
    );
    return { close: () => void toast.then((shown) => shown?.close()) };
  }
}
