import { ApplicationRef, EnvironmentInjector, Injectable, createComponent, inject, signal } from '@angular/core';
import { errorText } from '../../shared/error-text';
import { hasLocalFiles } from '../../shared/local-files';
import { Logger } from '../../shared/logger';

export type ToastKind = 'show' | 'success' | 'warning' | 'error';

export interface ToastOptions {
  /** While a toast of the same id is open, another one is dropped. */
  readonly id?: string;
  /** False: it stays until the customer or the code closes it. */
  readonly autoClose?: boolean;
  /** Whether it has a close button. */
  readonly dismissible?: boolean;
  readonly className?: string;
  readonly icon?: string;
  /** How long it stays, in milliseconds. */
  readonly duration?: number;
}

/** An open toast, for the code that closes it. */
export interface ToastHandle {
  close(): void;
}

export interface Toast extends ToastHandle, Required<ToastOptions> {
  readonly kind: ToastKind;
  readonly message: string;
}

const COMMON: Required<ToastOptions> = {
  id: 'toast',
  autoClose: true,
  dismissible: true,
  className: '',
  icon: '',
  duration: 4000,
};

const KINDS: Readonly<Record<ToastKind, ToastOptions>> = {
  show: { className: 'toast-show' },
  success: { className: 'toast-success' },
  warning: { className: 'toast-warning' },
  error: { className: 'toast-error', id: 'error', icon: '❕' },
};

/** Short messages at the bottom of the screen. What draws them is loaded after the page, or with the first one. */
@Injectable({ providedIn: 'root' })
export class ToastService {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly open = signal<readonly Toast[]>([]);
  private view?: Promise<void>;

  /** The toasts on screen, oldest first. */
  readonly toasts = this.open.asReadonly();

  constructor() {
    // That the line is down must be said without the line.
    const prepare = () => void import('./toasts.component').catch(() => undefined);
    if (hasLocalFiles) return;
    if (document.readyState === 'complete') prepare();
    else window.addEventListener('load', prepare, { once: true });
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

  private add(kind: ToastKind, message: unknown, options: ToastOptions = {}): ToastHandle {
    if (typeof message !== 'string') Logger.error('[ToastService] msg must be a string, received instead:', message);
    const settled = { ...COMMON, ...KINDS[kind], ...options };
    const present = this.open().find((toast) => toast.id === settled.id);
    if (present) return present;

    const text = message == null || typeof message === 'object' ? errorText(message) : String(message);
    const toast: Toast = { ...settled, kind, message: text, close: () => this.remove(toast) };
    this.open.update((toasts) => [...toasts, toast]);
    this.view ??= this.loadView();
    return toast;
  }

  private remove(toast: Toast): void {
    this.open.update((toasts) => toasts.filter((other) => other !== toast));
  }

  private async loadView(): Promise<void> {
    try {
      const { ToastsComponent } = await import('./toasts.component');
      const view = createComponent(ToastsComponent, { environmentInjector: this.environmentInjector });
      document.body.append(view.location.nativeElement as HTMLElement);
      this.application.attachView(view.hostView);
    } catch (failure) {
      Logger.error('[ToastService] Messages can not be shown:', failure);
      const unseen = this.open().filter(({ kind }) => kind === 'error');
      this.open.set([]);
      this.view = undefined;
      for (const { message } of unseen) window.alert(message);
    }
  }
}
