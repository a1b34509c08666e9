import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  effect,
  inject,
  input,
  signal,
} from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { faTriangleExclamation } from '@fortawesome/free-solid-svg-icons/faTriangleExclamation';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../display/icon.component';
import type { ToastAction, ToastHandle, ToastKind, ToastOptions } from './toast.service';

export interface Toast extends ToastHandle, Required<Omit<ToastOptions, 'action'>> {
  readonly action?: ToastAction;
  readonly kind: ToastKind;
  readonly message: string;
}

const ICONS: Partial<Record<ToastKind, IconDefinition>> = { success: faCircleCheck, warning: faTriangleExclamation };

/** Of the height of a message, as much as may cover what lies below. */
const OVERLAP_PX = 10;

/** A finger that moves less far on its way across was not meant to swipe. */
const SHORTEST_SWIPE_PX = 40;
const LEAVES_WITHIN_MS = 200;

/** One message. It stays while it is pointed at or holds the focus: someone is reading it. */
@Component({
  selector: 'qz-toast',
  imports: [IconComponent],
  template: `@let shown = toast();
    @if (shown.icon) {
      <span class="qz-icon" aria-hidden="true">{{ shown.icon }}</span>
    } @else if (icons[shown.kind]; as icon) {
      <qz-icon class="qz-icon" [icon]="icon" />
    }
    <span class="qz-message"
      >{{ shown.message }}
      @if (shown.action; as action) {
        <button type="button" class="qz-button-solid" (click)="action.act()">{{ action.label }}</button>
      }
    </span>
    @if (shown.dismissible) {
      <button type="button" aria-label="Close message" (mousedown)="$event.preventDefault()" (click)="close()">
        <qz-icon [icon]="cross" />
      </button>
    }`,
  styleUrl: './toast.component.css',
  host: {
    'qz-element': '',
    '[class]': 'toast().className',
    '[style.translate]': 'aside()',
    '(pointerenter)': 'pointed.set(true)',
    '(pointerleave)': 'pointed.set(false)',
    '(focusin)': 'enter($event)',
    '(focusout)': 'focused.set(false)',
    '(touchstart)': 'start = $event.changedTouches[0]?.clientX ?? 0',
    '(touchend)': 'swipe($event)',
    '(window:keydown.escape)': 'dismiss($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToastComponent {
  readonly toast = input.required<Toast>();

  protected readonly icons = ICONS;
  protected readonly cross = faXmark;
  protected readonly pointed = signal(false);
  protected readonly focused = signal(false);
  protected readonly aside = signal('');
  protected start = 0;
  private cameFrom: EventTarget | null = null;

  constructor() {
    effect((onCleanup) => {
      const { autoClose, duration, close } = this.toast();
      if (!autoClose || this.pointed() || this.focused()) return;
      const timer = setTimeout(close, duration);
      onCleanup(() => clearTimeout(timer));
    });
    const gone = inject(DestroyRef);
    const { nativeElement: host } = inject<ElementRef<HTMLElement>>(ElementRef);
    afterNextRender(() => {
      const pushed = document.getElementById(this.toast().pushes);
      if (!pushed) return;
      const { paddingTop } = pushed.style;
      pushed.style.paddingTop = `${host.offsetHeight - OVERLAP_PX}px`;
      gone.onDestroy(() => (pushed.style.paddingTop = paddingTop));
    });
  }

  protected enter(event: FocusEvent): void {
    this.focused.set(true);
    this.cameFrom = event.relatedTarget;
  }

  /** It leaves to the side that it was pushed to. */
  protected swipe({ changedTouches: [touch] }: TouchEvent): void {
    const way = (touch?.clientX ?? 0) - this.start;
    if (!this.toast().dismissible || Math.abs(way) < SHORTEST_SWIPE_PX) return;
    this.aside.set(`${Math.sign(way) * 100}vw`);
    setTimeout(() => this.close(), LEAVES_WITHIN_MS);
  }

  /** A message stands at the end of the page, too far for the Tab key. What is open above the page closes first. */
  protected dismiss(event: Event): void {
    if (this.toast().dismissible && !event.defaultPrevented) this.close();
  }

  /** Gives the focus back to the control that had it. */
  protected close(): void {
    if (this.focused() && this.cameFrom instanceof HTMLElement) this.cameFrom.focus();
    this.toast().close();
  }
}
