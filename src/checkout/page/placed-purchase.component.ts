import { CUSTOM_ELEMENTS_SCHEMA, ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ShownPurchase } from './placed-purchase';

/** The confirmation in place of a checkout, by its tag: its code follows once something was bought. */
@Component({
  selector: 'qz-placed-purchase',
  template: `
    <qz-elements.checkout-confirmation [orderId]="purchase().id" [orderContextType]="purchase().context">
      <p role="status">Your order is placed. One moment…</p>
    </qz-elements.checkout-confirmation>
  `,
  styles: `
    /* Room for the confirmation, whose top is in view from the first moment. */
    p {
      min-height: 100vh;
      text-align: center;
    }
  `,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlacedPurchaseComponent {
  readonly purchase = input.required<ShownPurchase>();
}
