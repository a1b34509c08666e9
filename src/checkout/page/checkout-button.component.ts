import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { faCreditCard } from '@fortawesome/free-solid-svg-icons/faCreditCard';
import { IconComponent } from '../../core/display/icon.component';

/** Places the order. The pressed button keeps the focus, also while it does nothing. */
@Component({
  selector: 'qz-checkout-button',
  imports: [IconComponent],
  template: `
    <button
      type="button"
      class="qz-button-solid"
      data-hook="checkout-button"
      [class.qz-idle]="isIdle()"
      [disabled]="isIdle() && !hasFocus()"
      [attr.aria-disabled]="isIdle() || isLoading() || null"
      [attr.aria-label]="isLoading() ? 'Processing' : null"
      (focus)="hasFocus.set(true)"
      (blur)="hasFocus.set(false)"
      (click)="isIdle() || isLoading() || placeOrderClicked.emit()"
    >
      @if (isLoading()) {
        <span class="qz-own-spinner"></span>
      } @else {
        @if (showIcon()) {
          <qz-icon data-hook="icon" [icon]="cardIcon" />
        }
        {{ text() }}
      }
    </button>
  `,
  styleUrl: './checkout-button.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutButtonComponent {
  readonly text = input('');
  readonly isEnabled = input(true);
  readonly isLoading = input(false);
  readonly showIcon = input(true);
  readonly placeOrderClicked = output<void>();

  protected readonly isIdle = computed(() => !this.isEnabled() && !this.isLoading());
  /** A button that is disabled loses the focus, and whoever works by key his place on the page. */
  protected readonly hasFocus = signal(false);
  protected readonly cardIcon = faCreditCard;
}
