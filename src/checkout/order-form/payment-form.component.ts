import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { loadedStore } from '../framework/loaded-store';
import { OrderFormComponent } from './order-form.component';

/** The checkout of one cart as a single form, for the phone app. */
@Component({
  selector: 'qz-payment-form',
  imports: [LoadFailureComponent, OrderFormComponent, SpinnerComponent],
  template: `
    @if (loaded.store.state() === 'failed') {
      <qz-load-failure [reason]="loaded.store.error()" (again)="loaded.store.retry()" />
    } @else if (loaded.isReady() && loaded.store.value(); as merchant) {
      <qz-order-form
        [merchant]="merchant"
        [cartId]="cartId()"
        [merchantIds]="merchantIds()"
        (storeChanged)="storeChanged.emit($event)"
      />
    } @else {
      <p role="status"><qz-spinner /><span class="qz-visually-hidden">Loading your order</span></p>
    }
  `,
  styles: `
    p {
      display: grid;
      place-items: center;
      height: 50vh;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentFormComponent {
  /** The store that the cart belongs to. */
  readonly merchantId = input<Identifier | null>();
  /** The cart to order, where there are several. */
  readonly cartId = input<Identifier | null>();
  /** The stores of the app. Where there are several, the customer may take his order to another one. */
  readonly merchantIds = input<readonly Identifier[]>([]);
  /** The goods are in the cart of this store now, and the host has to follow them. */
  readonly storeChanged = output<Identifier>();

  protected readonly loaded = loadedStore(this.merchantId);
}
