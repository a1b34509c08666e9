/*
 * Loads the login selector's code on demand and draws it under a short request to sign in. Until
 * it arrives only the request is shown, in a space of fixed minimum height; if loading fails, a
 * retry takes its place. The guest checkout flag is passed on to the loaded component as its
 * checkingOut input.
 */
import { ChangeDetectionStrategy, Component, type Type, input } from '@angular/core';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';

/** Asks a visitor who he is before he buys. The cart that he came with stays. */
@Component({
  selector: 'qz-checkout-login',
  imports: [LateComponentDirective, LoadFailureComponent],
  template: `
    <p>Please login/create an account to checkout</p>
    @if (selector.value(); as component) {
      <ng-container [qzLateComponent]="component" [inputs]="{ checkingOut: canSupportGuestCheckout() }" />
    } @else if (selector.state() === 'failed') {
      <qz-load-failure [reason]="selector.error()" (again)="selector.retry()" />
    }
  `,
  styles: `
    /* The place of what is on its way, so that the cart below does not jump. */
    :host {
      display: block;
      min-height: 340px;
      margin-bottom: var(--qz-space-5);
    }
    p {
      margin: 0 0 var(--qz-space-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutLoginComponent {
  /** What is bought can be ordered without an account. */
  readonly canSupportGuestCheckout = input(false);

  /**
   * Holds the component class along with the state and error of its loading, which the template
   * picks its branch by.
   */
  protected readonly selector = latestLoad<Type<unknown>>();

  constructor() {
    // Started on creation and not awaited: the outcome reaches the template through the selector's
    // state.
    void this.selector.run(() => import('../../account').then((module) => module.LoginSelectorComponent));
  }
}
