import { ChangeDetectionStrategy, Component, type Type, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { LOGIN_PAGE } from '../../shared/store-pages';

/** Asks a visitor who he is before he buys. The cart that he came with stays. */
@Component({
  selector: 'qz-checkout-login',
  imports: [LateComponentDirective, LoadFailureComponent],
  template: `
    <p>Please login/create an account to checkout</p>
    @if (isBusiness) {
      <a class="qz-button-solid" [href]="loginPage">Login or create an account</a>
    } @else {
      <div class="selector">
        @if (selector.value(); as component) {
          <ng-container [qzLateComponent]="component" [inputs]="{ checkingOut: canSupportGuestCheckout() }" />
        } @else if (selector.state() === 'failed') {
          <qz-load-failure [reason]="selector.error()" (again)="selector.retry()" />
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      margin-bottom: var(--qz-space-5);
    }
    p {
      margin: 0 0 var(--qz-space-3);
    }
    a.qz-button-solid {
      margin: 0;
      text-decoration: none;
    }
    /* The place of what is on its way, so that the cart below does not jump. */
    .selector {
      min-height: 290px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutLoginComponent {
  /** What is bought can be ordered without an account. */
  readonly canSupportGuestCheckout = input(false);

  protected readonly isBusiness = inject(ConfigManagerService).portfolioMode;
  protected readonly loginPage = LOGIN_PAGE;
  protected readonly selector = latestLoad<Type<unknown>>();

  constructor() {
    if (!this.isBusiness) {
      void this.selector.run(() => import('../../account').then((module) => module.LoginSelectorComponent));
    }
  }
}
