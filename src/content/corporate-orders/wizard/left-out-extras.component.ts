import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OrderGoods } from '../order/order-goods';

/** Says what of the buyer's cart is no part of the gifts. */
@Component({
  selector: 'qz-left-out-extras',
  template: `
    @if (goods.leftOut().join(', '); as extras) {
      <p role="note">These gifts come without extras. Nobody gets: {{ extras }}.</p>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LeftOutExtrasComponent {
  protected readonly goods = inject(OrderGoods);
}
