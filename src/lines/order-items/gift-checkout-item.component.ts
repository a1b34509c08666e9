import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faGift } from '@fortawesome/free-solid-svg-icons/faGift';
import { IconComponent } from '../../core/display/icon.component';

export interface GiftCardOrder {
  /** Its price, or the range of its prices, in words. */
  readonly name: string;
}

/** An eGift card that is being bought. */
@Component({
  selector: 'qz-gift-checkout-item',
  imports: [IconComponent],
  template: `
    <qz-icon [icon]="giftIcon" />
    <div class="qz-what" role="group" aria-label="eGift card details">
      <b role="group" aria-label="eGift card name">eGift Card</b>
      <div class="qz-soft">{{ order()?.name }}</div>
    </div>
  `,
  styleUrl: './order-item.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftCheckoutItemComponent {
  readonly order = input<GiftCardOrder | null>();
  protected readonly giftIcon = faGift;
}
