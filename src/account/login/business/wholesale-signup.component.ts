import { ChangeDetectionStrategy, Component, booleanAttribute, input, signal } from '@angular/core';
import type { StoreRecord } from '../../../locations';
import { SignupMerchantSelectorComponent } from './signup-merchant-selector.component';
import { WholesaleSignupFormComponent } from './wholesale-signup-form.component';
import type { SignupParams } from './signup-params';

/** Makes the account of somebody who buys for a store, and finds out which store that is. */
@Component({
  selector: 'qz-login-wholesale-signup',
  imports: [SignupMerchantSelectorComponent, WholesaleSignupFormComponent],
  template: `
    @if (merchants(); as found) {
      <qz-signup-merchant-selector
        [merchants]="found"
        [params]="params()"
        (goBackToForm)="goBackToForm($event)"
        (accountMade)="forgetPassword()"
      />
    } @else {
      <qz-login-wholesale-signup-form
        [email]="email()"
        [params]="params()"
        [validationMethod]="validationMethod()"
        [showAddressInput]="showAddressInput()"
        (paramsChanged)="params.set($event)"
        (merchantsChanged)="merchants.set($event)"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WholesaleSignupComponent {
  readonly validationMethod = input<string | null>();
  readonly email = input('');
  readonly showAddressInput = input(false, { transform: booleanAttribute });

  /** Set once the server has looked for the store, also when it found none. */
  protected readonly merchants = signal<readonly StoreRecord[] | undefined>(undefined);
  /** With the password, so that the way back finds the form as it was. They live no longer than this view. */
  protected readonly params = signal<SignupParams>({});

  protected forgetPassword(): void {
    this.params.update((params) => ({ ...params, password: '', password_confirmation: '' }));
  }

  protected goBackToForm(params: SignupParams): void {
    this.params.set(params);
    this.merchants.set(undefined);
  }
}
