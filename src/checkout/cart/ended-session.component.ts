import { ChangeDetectionStrategy, Component, Injector, computed, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ShopperMark } from '../../core/customer/shopper-mark';
import { LoginHintComponent } from '../../kit/display/login-hint.component';
import { SessionBreak } from '../../kit/state/session-break';
import { loadPatiently } from '../../shared/load-patiently';

/** Whether nobody is signed in any more, though somebody was, and never signed out. For components that are made. */
export function signedOutUnasked() {
  const customers = inject(CustomerManager);
  const mark = inject(ShopperMark);
  return computed(() => {
    const { isReady, isLoggedIn } = customers.getCustomer();
    return isReady && !isLoggedIn && mark.isCustomerExpected;
  });
}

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
  private readonly isSignedOut = signedOutUnasked();
  private readonly sessionBreak = inject(SessionBreak);

  private readonly isStillShown = computed(() => this.sessionBreak.customer() === this.customers.getCustomer());
  protected readonly hasEnded = computed(() => this.isStillShown() || this.isSignedOut());

  /** Above the page, as long as that still shows him. */
  protected async signIn(event: Event): Promise<void> {
    if (!this.isStillShown()) return;
    event.preventDefault();
    const { SessionRenewal } = await loadPatiently(() => import('../../account'));
    await this.injector.get(SessionRenewal).offer();
  }
}
