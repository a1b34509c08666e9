/*
 * Loads one user, shows him in the details form that takes a customer, and saves what is changed
 * there. The loaded record is the one source: the model for the form and the account status are
 * both computed from it. Loading, saving and loading again all go through employer, so they
 * address the same entity. After a save the record is replaced, and the view follows.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import { CustomerModel, alike } from '../../core/models/customer';
import type { SingleUser } from '../../core/rest/answers';
import type { Fields } from '../../core/rest/calls/call-types';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { ProfilePageMyDetailsComponent } from '../profile/details/profile-page-my-details.component';
import { itemPage } from '../profile/item-page';
import { UserAccountStatusService } from './user-account-status.service';

/** The details of one user of the business, or for sales representatives of one of their distributor's people. */
@Component({
  selector: 'qz-single-user',
  imports: [IconComponent, LoadFailureComponent, ProfilePageMyDetailsComponent, SpinnerComponent],
  template: `
    @if (user(); as shown) {
      <qz-profile-page-my-details [customer]="shown" [saveSingleUser]="save">
        @if (signupStatus(); as account) {
          <div>
            Account Status
            <p><qz-icon [icon]="account.icon" [style.color]="account.color" /> {{ account.tooltip }}</p>
          </div>
        }
      </qz-profile-page-my-details>
    } @else if (load.state() === 'failed') {
      <qz-load-failure [reason]="load.error()" (again)="load.retry()" />
    } @else {
      <p class="qz-loading" role="status" aria-label="Loading"><qz-spinner /></p>
    }
  `,
  styles: `
    div {
      font-size: var(--qz-text-1);
    }
    p {
      display: flex;
      gap: var(--qz-space-2);
      align-items: baseline;
      margin: var(--qz-space-1) 0 0;
      font-size: var(--qz-text-2);
    }
    .qz-loading {
      display: grid;
      place-items: center;
      min-height: 420px;
      font-size: 32px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingleUserComponent {
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly profile = inject(ProfilePageService);
  private readonly statuses = inject(UserAccountStatusService);
  private readonly vornNet = inject(VornNetService);

  protected readonly load = itemPage<SingleUser>({
    itemId: () => this.profile.singleUserId,
    // Because the function is async, an error thrown while the employer is worked out becomes a
    // failed load instead of escaping.
    fetch: async (userId) => this.vornNet.getEntityUser(this.employer(), userId),
  });
  protected readonly user = computed(() => {
    const record = this.load.value();
    // The form wants a CustomerModel. It is built from a shallow copy, while the loaded record
    // stays the object that save compares by identity.
    return record && new CustomerModel({ ...record });
  });
  protected readonly signupStatus = computed(() => {
    const record = this.load.value();
    return record && this.statuses.getStatus(record);
  });

  /**
   * An arrow keeps its this when the template hands it to the form as an input. When the update is
   * refused, the rejection goes on to the form and nothing below it runs.
   */
  protected readonly save = async (changes: Fields): Promise<void> => {
    // The record is there, because the form that calls this is shown only once it has loaded. It
    // is held here from before the waiting, to be compared afterwards.
    const user = this.load.value()!;
    const employer = this.employer();
    await this.customers.updateSingleUserDetails(employer!, user.id, changes);
    const customer = this.customers.getCustomer();
    // Somebody may have changed his own details here, and then the customer held by the
    // application has to change with them. This comes before the check below, since it holds
    // whichever user is shown by now.
    if (alike(customer.id, user.id)) this.customers.updateCustomer(customer.withDetails(changes));
    // Meanwhile the address may name somebody else.
    if (this.load.value() !== user) return;
    // Saved is saved, even when the line breaks now.
    const fetchSaved = () => this.vornNet.getEntityUser(employer, user.id).catch(() => ({ ...user, ...changes }));
    // Going through the load replaces the record, and with it the form's model and the status. If
    // fetching fails, the old record with the changes over it is used: name "A" changed to "B"
    // still shows "B".
    await this.load.run(fetchSaved);
  };

  /**
   * Distributor users act for their current entity, the others for the merchant of the customer.
   * Undefined means that the customer has no merchant id.
   */
  private employer() {
    if (this.config.currentEntityUserType.isDistributorUser) return this.config.actualEntity;
    const id = this.customers.getCustomer().merchant?.id;
    return id === undefined ? undefined : ({ id, type: 'merchant' } as const);
  }
}
