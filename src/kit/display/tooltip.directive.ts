import { DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';

const SHOW_DELAY_MS = 250;
const GAP = 8;
let shown: { owner: TooltipDirective; bubble: HTMLElement } | undefined;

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
    '(pointerleave)': 'hide()',
    '(focusin)': 'show()',
    '(focusout)': 'hide()',
    '(pointerdown)': 'hide()',
    '(click)': 'answer()',
    '(keydown.escape)': 'hide()',
  },
})
export class TooltipDirective {
  readonly qzTooltip = input<string | null | undefined>('');
  /** Classes for the bubble, by which style sheets of a page can shape it. */
  readonly qzTooltipClass = input('');
  /** Where the bubble stands when there is room: beside a line of a list it hides no other line. */
  readonly qzTooltipSide = input<'above' | 'right'>('above');

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.hide());
  }

  protected plan(event: PointerEvent): void {
    if (event.pointerType === 'touch') return;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.show(), SHOW_DELAY_MS);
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
  }

  /** Who clicks a control that can do nothing more asks why. Some browsers give a clicked button no focus. */
  protected answer(): void {
    if (this.host.ariaDisabled !== 'true') return;
    this.host.focus({ preventScroll: true });
    this.show();
  }

  protected hide(): void {
    clearTimeout(this.timer);
    if (shown?.owner !== this) return;
    shown.bubble.remove();
    shown = undefined;
  }

  private place(bubble: HTMLElement): void {
    const target = this.host.getBoundingClientRect();
    const { width, height } = bubble.getBoundingClientRect();
    if (this.qzTooltipSide() === 'right' && target.right + width + 2 * GAP <= window.innerWidth) {
      bubble.style.left = `${target.right + GAP}px`;
      bubble.style.top = `${target.top + (target.height - height) / 2}px`;
      return;
    }
    const left = target.left + target.width / 2 - width / 2;
    const below = target.top < height + 2 * GAP;
    bubble.style.left = `${Math.max(GAP, Math.min(left, window.innerWidth - width - GAP))}px`;
    bubble.style.top = `${below ? target.bottom + GAP : target.top - height - GAP}px`;
  }
}
