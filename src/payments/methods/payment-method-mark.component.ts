import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faFileInvoiceDollar } from '@fortawesome/free-solid-svg-icons/faFileInvoiceDollar';
import { faGift } from '@fortawesome/free-solid-svg-icons/faGift';
import { IconComponent } from '../../core/display/icon.component';
import type { PaymentKind } from '../../shared/payment-kind';
import type { PaymentMethod } from '../../shared/payment-method';

/** Of those that come without a picture. */
const ICONS: Readonly<Record<PaymentKind, IconDefinition | undefined>> = {
  giftBalance: faGift,
  invoice: faFileInvoiceDollar,
  card: undefined,
  googlePay: undefined,
  applePay: undefined,
  bankAccount: undefined,
  olderBankAccount: undefined,
  unknown: undefined,
};

/** The picture by which one knows a means of payment. Not every one has one. */
@Component({
  selector: 'qz-payment-method-mark',
  imports: [IconComponent],
  template: `
    @if (method().imageUrl; as picture) {
      <img [src]="picture" [alt]="method().typeName" />
    } @else if (icon(); as icon) {
      <qz-icon [icon]="icon" />
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      font-size: calc(1.5 * var(--qz-rem));
    }
    :host:empty {
      display: none;
    }
    img {
      width: 44px;
      height: 28px;
      object-fit: contain;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMethodMarkComponent {
  readonly method = input.required<PaymentMethod>();

  protected readonly icon = computed(() => ICONS[this.method().kind]);
}
