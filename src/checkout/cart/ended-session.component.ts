import { ChangeDetectionStrategy, Component, Injector, computed, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ShopperMark } from '../../core/customer/shopper-mark';
import { LoginHintComponent } from '../../kit/display/login-hint.component';
import { SESSION_OVER } from '../../kit/state/session-over';
import { loadPatiently } from '../../shared/load-patiently';

/** Stands below an empty cart. To somebody whose session has ended, his own looks like that. */
@Component({
  selector: 'qz-ended-session',
  imports: [LoginHintComponent],
  template: `
    @if (hasEnded()) {
      <qz-login-hint what="cart" (click)="signIn($event)" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EndedSessionComponent {
  private readonly customers = inject(CustomerManager);
  private readonly injector = inject(Injector);
  private readonly mark = inject(ShopperMark);
  private readonly over = inject(SESSION_OVER);

  private readonly isStillShown = computed(() => this.over() === this.customers.getCustomer());
  protected readonly hasEnded = computed(() => {
    const { isReady, isLoggedIn } = this.customers.getCustomer();
    return this.isStillShown() || (isReady && !isLoggedIn && this.mark.isCustomerExpected);
  });

  /** Above the page, as long as that still shows him. */
  protected async signIn(event: Event): Promise<void> {
    if (!this.isStillShown()) return;
    event.preventDefault();
    const { SessionRenewal } = await loadPatiently(() => import('../../account'));
    await this.injector.get(SessionRenewal).offer();
  }
}
