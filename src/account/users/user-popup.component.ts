/*
 * Creates a user for the current customer's merchant and hands the result to whoever opened the
 * dialog. A submit locks the dialog, sends the form's values, then either closes with the user or
 * shows the failure inside the form, and unlocks at the end. A search of the business's users by
 * email and name serves as the second way to a result, for a user who was created although the
 * answer got lost.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { BusinessUser, ListedUser } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { failureText } from '../../kit/state/failure-text';
import { errorText } from '../../shared/error-text';
import { shownFields } from './listed-user';
import { NewUserFormComponent } from './new-user-form.component';
import type { UserForm, UserValues } from './user-form';

/** Invites somebody to buy for the business, and closes with him. */
@Component({
  selector: 'qz-user-popup',
  imports: [NewUserFormComponent],
  template: `
    <h2>Create New User</h2>
    <qz-new-user-form [isLoading]="false" [updatingUser]="isCreating()" (submitUser)="create($event)">
      @if (problem(); as words) {
        <p role="alert">{{ words }}</p>
      }
    </qz-new-user-form>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--qz-space-5) var(--qz-space-4);
    }
    h2 {
      margin: 0 0 var(--qz-space-4);
      font-size: var(--qz-text-4);
      line-height: var(--qz-line-tight);
    }
    p {
      margin: 0;
      color: var(--qz-bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserPopupComponent {
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly dialog = inject<DialogRef<BusinessUser | ListedUser>>(DialogRef);

  protected readonly isCreating = signal(false);
  protected readonly problem = failureText();

  protected async create(form: UserForm): Promise<void> {
    // A second submit while the first is under way would ask for the same user twice.
    if (this.isCreating()) return;
    const values = form.values();
    const { name, email, phone: phone_number, user_permissions_role_id } = values;
    this.setCreating(true);
    // Takes an earlier failure off the screen before the new attempt.
    this.problem.set('');
    try {
      const params = { email, user_permissions_role_id, name, phone_number };
      const created = await this.customers.sendOrFind<BusinessUser, ListedUser>(
        `new user ${name} ${email}`,
        () => this.vornNet.addUser(this.businessId, params),
        () => this.findCreated(values),
      );
      // disableClose is still true here, but it only holds back Escape and clicks on the backdrop,
      // not a call of close.
      this.dialog.close(created);
    } catch (failure) {
      // The dialog stays open with the form in it, so the typed values can be corrected and sent
      // again.
      this.problem.set(errorText(failure));
    }
    this.setCreating(false);
  }

  private async findCreated({ name, email }: UserValues): Promise<ListedUser | undefined> {
    const { users } = await this.vornNet.getMyWholesaleUsers({
      entityId: this.businessId,
      target_entity: this.config.actualEntityStr,
      ransack_criteria: { m: 'and', user_email_cont: email, blocked_eq: false, deleted_eq: false },
    });
    return users.map((user) => ({ user, ...shownFields(user) })).find((one) => one.email === email && one.name === name)
      ?.user;
  }

  private get businessId() {
    return this.customers.getCustomer().merchant?.id;
  }

  /** The dialog can't be closed meanwhile: nobody would learn what has become of the new user. */
  private setCreating(isCreating: boolean): void {
    this.isCreating.set(isCreating);
    this.dialog.disableClose = isCreating;
  }
}
