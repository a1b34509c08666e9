import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ShopperMark } from '../../core/customer/shopper-mark';
import { LoginHintComponent } from '../../kit/display/login-hint.component';

/** Stands below an empty cart. To somebody whose session has ended, his own looks like that. */
@Component({
  selector: 'qz-ended-session',
  imports: [LoginHintComponent],
  template: `
    @if (hasEnded()) {
      <qz-login-hint what="cart" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EndedSessionComponent {
  private readonly customers = inject(CustomerManager);
  private readonly mark = inject(ShopperMark);

  protected readonly hasEnded = computed(() => {
    const { isReady, isLoggedIn } = this.customers.getCustomer();
    return isReady && !isLoggedIn && this.mark.isCustomerExpected;
  });
}
