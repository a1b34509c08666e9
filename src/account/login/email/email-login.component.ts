import { ChangeDetectionStrategy, Component, inject, output, signal } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { SignUpAvailability } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { LoginFlow } from '../login-flow';
import { type FieldReader, LoginStepComponent } from '../step/login-step.component';
import { SendAgainComponent } from '../step/send-again.component';

/** Signing in by e-mail: first the address, then, when somebody is known by it, the password. */
@Component({
  selector: 'qz-login-email-login',
  imports: [LoginStepComponent, SendAgainComponent],
  templateUrl: './email-login.component.html',
  styleUrls: ['../../../kit/forms/link-button.css', './email-login.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailLoginComponent {
  /** Nobody is known by this address yet. */
  readonly SignUp = output<string>();
  readonly ResetPassword = output();

  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly flow = inject(LoginFlow);

  protected readonly isMobileApp = this.config.isMobileApp;
  /** What the server knows of the address that it was asked about, whatever is typed meanwhile. */
  protected readonly account = signal<(SignUpAvailability & { readonly email: string }) | undefined>(undefined);
  /** A password manager may have filled it in beside the address. */
  protected passwordInput = '';
  /** Shoppers and representatives need no confirmation before they sign in. */
  protected readonly canSendConfirmation =
    this.config.portfolioMode && !this.config.currentEntityUserType.isDistributorUser;

  protected readonly submitAvailibilityCheck = async (field: FieldReader): Promise<void> => {
    const email = field('email').trim();
    const answer = await this.vornNet.Customer.signUpAvailability(email);
    if (answer.sign_up_availability) return this.SignUp.emit(email);
    this.passwordInput = field('password');
    this.account.set({ ...answer, email });
  };

  protected readonly submitSignIn = (field: FieldReader): Promise<void> =>
    this.flow.signIn(this.account()!.email, (customers, entityId) =>
      customers.signIn(this.account()!.email, field('password'), entityId),
    );

  protected readonly sendConfirmation = (): PromiseLike<unknown> =>
    this.vornNet.Customer.sendConfirmation(this.account()!.email, this.config.actualEntity?.id);
}
