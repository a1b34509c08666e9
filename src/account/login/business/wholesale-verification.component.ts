/*
 * Sends a store's account and licence numbers to the server and, once they are accepted, shows the
 * answer with a button back to shopping. The step component gets submitVerification, which reads
 * the fields by name. Success sets the message and isLinked, which also hides the welcome text,
 * and then calls the link service's retry(). Failures leave as errors from getValidationError,
 * with the store's advice where that applies.
 */
import { jsonText } from '../../../shared/plain-data';
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { NavigationUtil } from '../../../core/utilities/navigation-util';
import { EntityMetadataService } from '../../../kit/supply-link/entity-metadata.service';
import { type FieldReader, LoginStepComponent } from '../step/login-step.component';
import { BusinessNumbersComponent } from './business-numbers.component';
import { getValidationError } from './validation-error';

/** Links the store of who is signed in to the distributor whose site this is. */
@Component({
  selector: 'qz-login-wholesale-verification',
  imports: [BusinessNumbersComponent, LoginStepComponent],
  template: `
    <qz-login-step label="Next" busyLabel="Verifying..." [send]="submitVerification">
      @if (!isLinked()) {
        <p>Welcome! We found that your current account is not linked to the distributor, Please verify your account.</p>
      }
      <qz-login-business-numbers isStrict [validationMethod]="validationMethod()" />
      <div below>
        <p role="status">{{ successMsg() }}</p>
        @if (isLinked()) {
          <button type="button" class="qz-link-button" (click)="goBack()">Continue Shopping</button>
        }
      </div>
    </qz-login-step>
  `,
  styleUrl: '../../../kit/forms/link-button.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WholesaleVerificationComponent {
  readonly validationMethod = input<string | null>();

  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly config = inject(ConfigManagerService);

  private readonly link = inject(EntityMetadataService);

  protected readonly successMsg = signal('');
  protected readonly isLinked = signal(false);
  /** To where he was asked to sign in, such as his checkout. */
  protected readonly goBack = NavigationUtil.goBack;

  /**
   * An arrow function in a field, since the template passes it on as a value and it still needs
   * this component as its "this".
   */
  protected readonly submitVerification = async (field: FieldReader): Promise<void> => {
    // Clears the message of an earlier try. isLinked is left alone, so the way back stays once a
    // try has succeeded.
    this.successMsg.set('');
    try {
      // Only stores have a link. The server tells all others so.
      const numbers = {
        external_account_id: field('external_account_id').trim(),
        // Printed ones begin with letters, by which nobody knows them.
        license_number: field('license_number').replace(/\D/g, ''),
        distributor_id: this.config.actualEntity?.id,
      };
      const send = (name: object) => this.vornNet.MerchantUser.wholesaleVerification({ ...numbers, ...name });
      // The key is made of the tidied numbers: "AB-123" and "123" as licence both give 123, and so
      // the same key.
      const answer = await this.customers.sendOrFind(jsonText(numbers), send);
      this.successMsg.set(answer);
      this.isLinked.set(true);
      // Reached only after the server has agreed; a failure above jumps to the catch and leaves
      // isLinked as it was.
      this.link.retry();
    } catch (failure) {
      throw getValidationError(failure, this.config.signUpErrorMessage);
    }
  };
}
