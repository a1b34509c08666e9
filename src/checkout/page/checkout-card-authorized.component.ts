import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Says why the card shows another amount for a day. */
@Component({
  selector: 'qz-checkout-card-authorized',
  template: `
    Your card will be authorized to account for potential adjustments to your order. The final amount will only be
    settled after final confirmation.
  `,
  styles: `
    :host {
      display: block;
      font-size: var(--qz-text-0);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutCardAuthorizedComponent {}
