import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { afterDrawing } from '../../kit/state/after-drawing';
import { isFocusFree, isLeaving } from '../../shared/focus-place';

/** Takes the code of an eGift card. */
@Component({
  selector: 'qz-redeem-gift-card',
  template: `
    @if (resp()) {
      <p role="status" data-hook="message">{{ resp() }}</p>
    } @else {
      <div class="qz-field">
        <input
          #field
          qz-secret
          type="text"
          placeholder="Add eGift Card code"
          aria-label="Add eGift Card code"
          data-hook="text-input"
          autocomplete="off"
          [disabled]="loading()"
          [value]="gift_code()"
          (input)="gift_code.set(field.value)"
          (keydown.enter)="redeem()"
        />
      </div>
      <button
        type="button"
        class="qz-apply"
        data-hook="redeem-button"
        [disabled]="!gift_code().trim() || loading()"
        (click)="redeem()"
      >
        Redeem
      </button>
    }
  `,
  styleUrl: '../cart/coupon-code.component.css',
  styles: `
    p {
      margin: 0;
      color: var(--qz-good);
      font-weight: var(--qz-weight-strong);
    }
  `,
  host: { '(focusout)': 'leave($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RedeemGiftCardComponent {
  readonly loading = input(false);
  /** What the server said of a redeemed card. */
  readonly resp = input<string>();
  readonly giftCardRedeemed = output<string>();

  protected readonly gift_code = signal('');
  private readonly field = viewChild<ElementRef<HTMLElement>>('field');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** A code that the store has refused keeps nobody from paying without it. */
  private latest?: string;

  constructor() {
    let wasLoading = false;
    afterDrawing(this.loading, (isLoading) => {
      // While it was disabled, the field has lost the focus. A code that was refused is mended there.
      if (wasLoading && !isLoading && isFocusFree()) this.field()?.nativeElement.focus();
      wasLoading = isLoading;
    });
  }

  protected redeem(): void {
    const code = this.gift_code().trim();
    if (!code || this.loading()) return;
    this.latest = code;
    this.giftCardRedeemed.emit(code);
  }

  /** Whoever types a code and goes on to pay means to pay with it. */
  protected leave(event: FocusEvent): void {
    if (isLeaving(this.host, event) && this.gift_code().trim() !== this.latest) this.redeem();
  }
}
