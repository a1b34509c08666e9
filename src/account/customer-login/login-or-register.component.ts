/*
 * Shows either the login or the registration in a dialog and closes it with the customer that one
 * of them emits. CustomerLoginService opens it and waits for that result; Cancel closes it without
 * one, which the service turns into a rejection.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { nativeBridge } from '../../shared/native-bridge';
import { CustomerLoginComponent } from './customer-login.component';
import { CustomerRegisterComponent } from './customer-register.component';

/** The login in a dialog, and the registration in its place. It closes with whoever is signed in then. */
@Component({
  selector: 'qz-login-or-register',
  imports: [CustomerLoginComponent, CustomerRegisterComponent],
  template: `
    <h2 class="qz-primary-alt-color">Login to Continue</h2>
    @if (showRegister()) {
      <qz-customer-register
        [merchantId]="merchantId"
        (onRegister)="dialog.close($event)"
        (onClose)="showRegister.set(false)"
      />
    } @else {
      <qz-customer-login
        [merchantId]="merchantId"
        [isPhone]="isPhone"
        (onLogin)="dialog.close($event)"
        (onGoToRegister)="showRegister.set(true)"
      />
    }
    <button type="button" class="qz-link-button" (click)="dialog.close()">Cancel</button>
  `,
  styleUrl: '../../kit/forms/link-button.css',
  styles: `
    :host {
      display: grid;
      justify-items: center;
      padding: var(--qz-space-4) 0;
    }
    h2 {
      margin: 0;
      font-size: var(--qz-text-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginOrRegisterComponent {
  /**
   * The store's id, given as the dialog's data by initiateLogin.
   */
  protected readonly merchantId = inject<Identifier>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<CustomerModel>>(DialogRef);
  /**
   * Decided once, when the dialog opens: a native bridge means the phone's own logins.
   */
  protected readonly isPhone = nativeBridge() !== undefined;
  /**
   * Switching destroys one component and makes the other, so the way back begins with a fresh
   * login.
   */
  protected readonly showRegister = signal(false);
}
