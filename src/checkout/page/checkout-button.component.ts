import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { faCreditCard } from '@fortawesome/free-solid-svg-icons/faCreditCard';
import { IconComponent } from '../../core/display/icon.component';

/** Places the order. While it is on its way the button keeps the focus, but does nothing. */
@Component({
  selector: 'qz-checkout-button',
  imports: [IconComponent],
  template: `
    <button
      type="button"
      class="qz-button-solid"
      data-hook="checkout-button"
      [disabled]="!isEnabled() && !isLoading()"
      [attr.aria-disabled]="isLoading() || null"
      [attr.aria-label]="isLoading() ? 'Processing' : null"
      (click)="isLoading() || placeOrderClicked.emit()"
    >
      @if (isLoading()) {
        <span class="spinner"></span>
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

  protected readonly cardIcon = faCreditCard;
}
