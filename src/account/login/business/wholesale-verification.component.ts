import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { type FieldReader, LoginStepComponent } from '../step/login-step.component';
import { BusinessNumbersComponent } from './business-numbers.component';
import { getValidationError } from './validation-error';

/** Links the store of who is signed in to the distributor whose site this is. */
@Component({
  selector: 'qz-login-wholesale-verification',
  imports: [BusinessNumbersComponent, LoginStepComponent],
  template: `
    <qz-login-step label="Next" busyLabel="Verifying..." [send]="submitVerification">
      <p>Welcome! We found that your current account is not linked to the distributor, Please verify your account.</p>
      <qz-login-business-numbers isStrict [validationMethod]="validationMethod()" />
      <p below role="status">{{ successMsg() }}</p>
    </qz-login-step>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WholesaleVerificationComponent {
  readonly validationMethod = input<string | null>();

  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);

  protected readonly successMsg = signal('');

  protected readonly submitVerification = async (field: FieldReader): Promise<void> => {
    this.successMsg.set('');
    try {
      // Only stores have a link. Whoever else gets here is told so by the server.
      const answer = await this.vornNet.MerchantUser.wholesaleVerification({
        external_account_id: field('external_account_id').trim(),
        license_number: field('license_number'),
        distributor_id: this.config.actualEntity?.id,
      });
      this.successMsg.set(answer);
    } catch (failure) {
      throw getValidationError(failure, this.config.signUpErrorMessage);
    }
  };
}
