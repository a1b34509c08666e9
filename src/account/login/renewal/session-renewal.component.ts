/*
 * Shows the login selector in a dialog, under a heading that asks the customer to sign in again.
 * It doesn't handle the sign-in's outcome: whoever opened the dialog does that and closes it,
 * while the cross closes it without one.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { type AfterViewInit, ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { IconComponent } from '../../../core/display/icon.component';
import { LoginSelectorComponent } from '../login-selector.component';

/** The login above a page whose customer's session has ended. */
@Component({
  selector: 'qz-session-renewal',
  imports: [IconComponent, LoginSelectorComponent],
  template: `
    <header>
      <h2 tabindex="-1" cdkFocusInitial>Please sign in again</h2>
      <button type="button" aria-label="Close" (click)="dialog.close()"><qz-icon [icon]="cross" /></button>
    </header>
    <p>
      You were signed out after a while, <b>{{ name }}</b>. What you have entered on this page stays.
    </p>
    <qz-login-login-selector />
  `,
  styleUrl: '../../../kit/dialogs/dialog-head.css',
  styles: `
    :host {
      display: block;
      padding: var(--qz-space-5);
    }
    p {
      margin: var(--qz-space-2) 0 var(--qz-space-5);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionRenewalComponent implements AfterViewInit {
  protected readonly dialog = inject<DialogRef<void>>(DialogRef);
  private readonly config = inject(ConfigManagerService);
  /**
   * Can be read only once the view exists; before that, a required query throws. That is why the
   * mode is chosen in `ngAfterViewInit`.
   */
  private readonly selector = viewChild.required(LoginSelectorComponent);

  protected readonly cross = faXmark;
  /**
   * Read once when the dialog is made, so the text keeps this name even if the customer changes
   * while it is open.
   */
  protected readonly name = inject(CustomerManager).getCustomer().name;

  ngAfterViewInit(): void {
    // It is known as what a business user signs in.
    if (this.config.portfolioMode) this.selector().continueWithEmail();
  }
}
