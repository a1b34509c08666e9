/*
 * Takes an address in a login step, requests a password reset and then swaps the form for a
 * notice. The step calls submit and shows what it rejects with, while success flips
 * resetPasswordSent, on which the template turns. Resend Email flips it back, so the form returns
 * filled in from email and nothing is sent until it is submitted again.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, output, signal, viewChild } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { afterDrawing } from '../../../kit/state/after-drawing';
import { type FieldReader, LoginStepComponent } from '../step/login-step.component';

/** Asks for an e-mail by which one chooses a new password. */
@Component({
  selector: 'qz-login-reset-password',
  imports: [LoginStepComponent],
  template: `
    @if (resetPasswordSent()) {
      <p #sent tabindex="-1">
        We've sent you an email ({{ email() }}) to reset your password. Didn't receive the email? Check your junk email
        or click below to resend the email.
      </p>
      <button type="button" class="qz-button-outline" (click)="resetPasswordSent.set(false)">Resend Email</button>
      <button type="button" class="qz-button-solid" (click)="continueWithEmail.emit()">Sign In</button>
    } @else {
      <qz-login-step #step label="Reset Password" [send]="submit">
        <label>
          Email *
          <input
            type="email"
            name="email"
            autocomplete="username"
            placeholder="Email *"
            required
            [value]="email()"
            [attr.aria-describedby]="step.errorId()"
          />
        </label>
      </qz-login-step>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qz-space-3);
    }
    p {
      margin: 0;
      outline: none;
      overflow-wrap: anywhere;
    }
    button {
      width: 100%;
      margin: 0;
      font-family: inherit;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResetPasswordComponent {
  readonly continueWithEmail = output();

  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly sent = viewChild<ElementRef<HTMLElement>>('sent');

  protected readonly email = signal('');
  protected readonly resetPasswordSent = signal(false);

  constructor() {
    // The form goes away with whatever had the focus in it, so the notice takes over; tabindex -1
    // lets code focus it. While the form is shown the query yields undefined, hence the optional
    // call.
    afterDrawing(this.sent, (text) => text?.nativeElement.focus());
  }

  /**
   * An arrow function, because the step receives it as a bare value and calls it without this
   * component as its receiver.
   */
  protected readonly submit = async (field: FieldReader): Promise<void> => {
    const email = field('email').trim();
    // A rejection leaves here before either signal changes, so the form stays and the step can
    // show the error.
    await this.vornNet.Customer.resetPassword(email, this.config.actualEntity?.id);
    this.email.set(email);
    this.resetPasswordSent.set(true);
  };
}
