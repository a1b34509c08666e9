/*
 * Shows two buttons and emits which one was pressed, 'distributor_user' for a sales rep or
 * 'merchant_app_user' for a customer; it keeps nothing itself, so storing the answer is left to
 * whoever listens.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import type { EntityUserType } from '../../../core/customer/customer-manager';

/** Asks as what somebody signs in to a distributor's site. */
@Component({
  selector: 'qz-login-user-type',
  template: `
    <button type="button" class="qz-button-outline" (click)="userTypeSelected.emit('distributor_user')">
      I'm a Sales Rep
    </button>
    <button type="button" class="qz-button-outline" (click)="userTypeSelected.emit('merchant_app_user')">
      I'm a Customer
    </button>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--qz-space-3);
    }
    button {
      margin: 0;
      padding-inline: var(--qz-space-2);
      font-family: inherit;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserTypeComponent {
  /**
   * Emits at each press, also when the same button is pressed twice.
   */
  readonly userTypeSelected = output<EntityUserType>();
}
