/*
 * Holds the list of open messages in a signal and draws a toast component for each, inside one
 * live region fixed to the screen. The service opens this region once and then calls add, which
 * fills in the options and replaces or appends a message; what it returns can close that message.
 * Each change puts a new array into the signal. The height that results is observed and handed to
 * the page as scroll room.
 */
import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EnvironmentInjector,
  afterNextRender,
  createComponent,
  inject,
  signal,
} from '@angular/core';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { layOnTop } from '../../shared/top-layer';
import { type Toast, ToastComponent } from './toast.component';
import type { ToastKind, ToastOptions } from './toast.service';
import { tellPageAround } from './unseen-toasts';

/** Screen readers announce what is added to a region that they know already. */
const REGION_KNOWN_MS = 100;

/**
 * Leaves out id, which falls back to the text of the message, and action, which has no default.
 */
const COMMON: Required<Omit<ToastOptions, 'id' | 'action'>> = {
  autoClose: true,
  dismissible: true,
  className: '',
  icon: '',
  duration: 4000,
  pushes: '',
};

/**
 * Lies over the common defaults and under the caller's options, so a className from the caller
 * replaces the one here.
 */
const KINDS: Readonly<Record<ToastKind, ToastOptions>> = {
  show: { className: 'toast-show' },
  success: { className: 'toast-success' },
  warning: { className: 'toast-warning' },
  error: { className: 'toast-error', icon: '❕' },
};

/** The messages at the bottom of the screen, above everything else. */
@Component({
  selector: 'qz-toasts',
  imports: [ToastComponent],
  template: `@if (known()) {
    @for (toast of toasts(); track toast.id) {
      <qz-toast [toast]="toast" />
    }
  }`,
  styles: `
    :host {
      position: fixed;
      z-index: 1000000002;
      inset: auto 0 0;
      box-sizing: border-box;
      display: flex;
      width: auto;
      height: auto;
      margin: 0;
      border: 0;
      overflow: visible;
      background: none;
      flex-direction: column;
      align-items: center;
      gap: var(--qz-space-2);
      padding: var(--qz-space-4);
      pointer-events: none;
    }
    /* Below the phone app's header, where neither a keyboard nor the button of a form lies. */
    :host-context(#mobile_client) {
      top: calc(52px + env(safe-area-inset-top));
      bottom: auto;
    }
  `,
  host: { role: 'status', 'aria-live': 'polite', 'aria-atomic': 'false' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToastsComponent {
  /** Oldest first. */
  protected readonly toasts = signal<readonly Toast[]>([]);
  /**
   * Until this is true, messages wait in the list undrawn. Their time doesn't run yet, since the
   * timer belongs to the toast component.
   */
  protected readonly known = signal(false);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => setTimeout(() => this.known.set(true), REGION_KNOWN_MS));
    // Follows the height itself, so it also catches text that wraps anew when the window gets
    // narrower.
    new ResizeObserver(() => this.keepRoom()).observe(this.host);
  }

  /** Shows a message. Where it stands already, its time begins anew. */
  add(kind: ToastKind, message: unknown, options?: ToastOptions): Toast {
    if (typeof message !== 'string') Logger.error('[ToastService] msg must be a string, received instead:', message);
    // A number such as 404 is shown as "404"; null and objects get their words from errorText.
    const text = message == null || typeof message === 'object' ? errorText(message) : String(message);
    // Later spreads win: an error "x" with a duration of 1500 gets the id "x", autoClose true, the
    // error's class and icon, and 1500 ms.
    const settled = { id: text, ...COMMON, ...KINDS[kind], ...options };
    const isSame = ({ id }: Toast) => id === settled.id;
    // Who is told the same once more can still do something about it.
    const earlier = this.toasts().find(isSame);
    // The earlier message keeps its button and its remaining time, and the caller gets the handle
    // of that one.
    if (earlier?.action && !options?.action) return earlier;
    // Compares the objects, not the ids, so the handle of a replaced message can't close its
    // successor.
    const close = () => this.toasts.update((toasts) => toasts.filter((other) => other !== toast));
    const toast: Toast = { ...settled, kind, message: text, close };
    // A replacement keeps its place in the order and, as the template tracks by id, its component,
    // whose timer starts again with the new toast.
    this.toasts.update((toasts) =>
      toasts.some(isSame) ? toasts.map((other) => (isSame(other) ? toast : other)) : [...toasts, toast],
    );
    // Pages that write their markup anew throw the messages away.
    if (!this.host.isConnected) document.body.append(this.host);
    layOnTop(this.host);
    if (!toast.action) tellPageAround(kind, text);
    return toast;
  }

  forgetErrors(): void {
    this.toasts.update((toasts) => toasts.filter(({ kind, autoClose }) => kind !== 'error' || !autoClose));
  }

  /** What gets the focus must not lie below a message that stays. */
  private keepRoom(): void {
    const { style } = document.documentElement;
    // The region has padding and so a height even without messages; the list decides whether room
    // is needed.
    const room = this.toasts().length ? `${this.host.offsetHeight}px` : '';
    style.scrollPaddingBottom = room;
    // For what scrolls within the page.
    style.setProperty('--qz-messages-height', room);
  }
}

export function openToasts(environmentInjector: EnvironmentInjector): ToastsComponent {
  const view = createComponent(ToastsComponent, { environmentInjector });
  document.body.append(view.location.nativeElement as HTMLElement);
  // A component created outside a template is checked for changes only once its view is attached
  // to the application.
  environmentInjector.get(ApplicationRef).attachView(view.hostView);
  return view.instance;
}
