import { DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';

const SHOW_DELAY_MS = 250;
const GAP = 8;
const ENDINGS = ['pointerleave', 'pointerdown', 'focusout', 'keydown'];
let shown: { owner: TooltipDirective; bubble: HTMLElement } | undefined;

export type TooltipSide = 'above' | 'below' | 'left' | 'right';

/**
 * A short explanation that appears while its element is pointed at or holds the focus.
 *
 * Put it on a wrapper around a control that may be disabled, since such a control reports no pointer. The text is not
 * the control's name: that stays in its label.
 */
@Directive({
  selector: '[qzTooltip]',
  host: {
    '(pointerenter)': 'plan($event)',
    '(focusin)': 'show()',
    '(click)': 'answer()',
  },
})
export class TooltipDirective {
  readonly qzTooltip = input<string | null | undefined>('');
  /** Classes for the bubble, by which style sheets of a page can shape it. */
  readonly qzTooltipClass = input('');
  /** Where the bubble stands when there is room; otherwise above or below. */
  readonly qzTooltipSide = input<TooltipSide>('above');

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.hide());
  }

  protected plan(event: PointerEvent): void {
    if (event.pointerType === 'touch') return;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.show(), SHOW_DELAY_MS);
    this.awaitEnd();
  }

  protected show(): void {
    const text = this.qzTooltip();
    if (!text || shown?.owner === this) return;
    shown?.owner.hide();
    const bubble = document.createElement('div');
    bubble.className = `qz-tooltip ${this.qzTooltipClass()}`.trim();
    bubble.setAttribute('role', 'tooltip');
    bubble.textContent = text;
    document.body.append(bubble);
    this.place(bubble);
    shown = { owner: this, bubble };
    this.awaitEnd();
  }

  /** A click on a control that can do nothing more asks why. Some browsers give a clicked button no focus. */
  protected answer(): void {
    if (this.host.ariaDisabled !== 'true') return;
    this.host.focus({ preventScroll: true });
    this.show();
  }

  /** Only who has something to end listens for it: a page may hold a thousand tooltips. */
  private awaitEnd(): void {
    for (const type of ENDINGS) this.host.addEventListener(type, this.end);
  }

  private readonly end = (event: Event): void => {
    if (!(event instanceof KeyboardEvent) || event.key === 'Escape') this.hide();
  };

  private hide(): void {
    clearTimeout(this.timer);
    for (const type of ENDINGS) this.host.removeEventListener(type, this.end);
    if (shown?.owner !== this) return;
    shown.bubble.remove();
    shown = undefined;
  }

  private place(bubble: HTMLElement): void {
    const target = this.host.getBoundingClientRect();
    const { width, height } = bubble.getBoundingClientRect();
    const middle = target.top + (target.height - height) / 2;
    const centre = target.left + (target.width - width) / 2;
    const inWindow = Math.max(GAP, Math.min(centre, window.innerWidth - width - GAP));
    const places: Record<TooltipSide, readonly [left: number, top: number]> = {
      above: [inWindow, target.top - height - GAP],
      below: [inWindow, target.bottom + GAP],
      left: [target.left - width - GAP, middle],
      right: [target.right + GAP, middle],
    };
    const hasRoom = (side: TooltipSide) => {
      const [left, top] = places[side];
      const isInside = left >= GAP && top >= GAP;
      return isInside && left + width + GAP <= window.innerWidth && top + height + GAP <= window.innerHeight;
    };
    const [left, top] = places[[this.qzTooltipSide(), 'above' as const].find(hasRoom) ?? 'below'];
    bubble.style.left = `${left}px`;
    bubble.style.top = `${top}px`;
  }
}
