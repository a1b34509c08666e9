import { Directive, ElementRef, inject, input, model } from '@angular/core';

/** A finger never rests quite still. */
const HYSTERESIS = 10;

/**
 * Lets one draw a card up over what it lies on, and down again: by its handle, or with a click on it. Closed, only its top
 * can be seen. The card fills its container; `card-open` and `card-closed` on it say where it is.
 */
@Directive({
  selector: '[merchantCardDragger]',
  host: {
    '[class.card-open]': 'open()',
    '[class.card-closed]': '!open()',
    '(pointerdown)': 'grip($event)',
    '(pointermove)': 'drag($event)',
    '(pointerup)': 'release()',
    '(pointercancel)': 'release()',
    '(click)': 'toggle($event)',
  },
})
export class MerchantCardDraggerDirective {
  /** What of the card is its handle, as a selector. */
  readonly merchantCardDragger = input.required<string>();
  readonly open = model(false);

  private readonly card = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private held?: { readonly finger: number; readonly y: number; readonly top: number };
  /** How far the finger has gone since it touched the handle. */
  private way = 0;

  protected grip(event: PointerEvent): void {
    this.way = 0;
    if (!this.isHandle(event) || !event.isPrimary || event.button !== 0) return;
    const place = this.card.parentElement?.getBoundingClientRect().top ?? 0;
    this.held = { finger: event.pointerId, y: event.clientY, top: this.card.getBoundingClientRect().top - place };
  }

  protected drag({ clientY, pointerId }: PointerEvent): void {
    if (!this.held || pointerId !== this.held.finger) return;
    this.way = clientY - this.held.y;
    if (Math.abs(this.way) < HYSTERESIS && !this.card.style.transform) return;
    this.card.setPointerCapture(pointerId);
    this.card.style.transition = 'none';
    this.card.style.transform = `translateY(${Math.max(0, this.held.top + this.way)}px)`;
  }

  protected release(): void {
    if (!this.held) return;
    this.held = undefined;
    this.card.style.transition = '';
    this.card.style.transform = '';
    if (Math.abs(this.way) >= HYSTERESIS) this.open.set(this.way < 0);
  }

  protected toggle(event: Event): void {
    // The end of a drag is a click, too.
    if (this.isHandle(event) && Math.abs(this.way) < HYSTERESIS) this.open.update((isOpen) => !isOpen);
    this.way = 0;
  }

  private isHandle({ target }: Event): boolean {
    return target instanceof Element && target.closest(this.merchantCardDragger()) !== null;
  }
}
