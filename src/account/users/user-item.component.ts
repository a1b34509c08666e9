/*
 * Loads one user for the form and saves what the form hands back, in two or three calls that may
 * fail separately. The record in load is the source of the user shown, updatingUser keeps saving
 * and deleting apart, and problem holds the words above the form's button. After a save the user
 * is loaded again, and only then does the form let go of the saved changes. A deletion ends by
 * leaving the page.
 */
import { ChangeDetectionStrategy, Component, Injector, computed, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { failureText } from '../../kit/state/failure-text';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { until } from '../../kit/state/until';
import { billingDay } from '../../lines';
import { errorText } from '../../shared/error-text';
import { leavePage } from '../../shared/leave-page';
import { profilePage } from '../../shared/store-pages';
import { itemPage } from '../profile/item-page';
import { MerchantAppUser } from './business-user';
import { NewUserFormComponent } from './new-user-form.component';
import type { UserForm, UserValues } from './user-form';

/** One of the calls that save a user. The server may take one and refuse the next. */
interface Saving {
  /** What is not saved when it fails. */
  readonly subject: string;
  /**
   * These are the fields that the form may let go of once the call has succeeded.
   */
  readonly values: Partial<UserValues>;
  /**
   * It is a function so that the call starts only when its turn comes.
   */
  readonly send: () => PromiseLike<unknown>;
}

/** One user of the business: who he is, what he may do, and the way to take his account away. */
@Component({
  selector: 'qz-user-item',
  imports: [LoadFailureComponent, NewUserFormComponent, SpinnerComponent],
  template: `
    @if (load.state() === 'failed' && !user()) {
      <qz-load-failure [reason]="load.error()" (again)="load.retry()" />
    } @else {
      <p>Last signed in: {{ lastSignIn() }}</p>
      @if (user(); as shown) {
        <qz-new-user-form
          [isLoading]="false"
          [updatingUser]="updatingUser()"
          [user]="shown"
          (submitUser)="update($event)"
        >
          @if (problem(); as words) {
            <p class="qz-error" role="alert">{{ words }}</p>
          }
        </qz-new-user-form>
        <hr />
        <button type="button" class="qz-button-outline" [disabled]="updatingUser()" (click)="delete()">Delete</button>
      } @else {
        <p class="qz-loading" role="status" aria-label="Loading"><qz-spinner /></p>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
    }
    p {
      margin: 0;
    }
    .qz-error {
      color: var(--qz-bad);
    }
    .qz-loading {
      display: grid;
      place-items: center;
      min-height: 320px;
      font-size: 32px;
    }
    hr {
      width: 100%;
      margin: 0;
      border: 0;
      border-top: 1px solid var(--qz-line-color);
    }
    button {
      justify-self: end;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserItemComponent {
  private readonly injector = inject(Injector);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);

  protected readonly load = itemPage({ fetch: (userId) => this.fetchUser(userId) });
  protected readonly user = computed(() => {
    const record = this.load.value();
    return record && MerchantAppUser.fromAPI(record);
  });
  protected readonly lastSignIn = computed(() => billingDay(this.user()?.last_sign_in_at));
  protected readonly updatingUser = signal(false);
  protected readonly problem = failureText();

  protected async update(form: UserForm): Promise<void> {
    const user = this.user();
    // The flag is set before anything is waited for, so a second submission finds it and does
    // nothing.
    if (!user || this.updatingUser()) return;
    this.updatingUser.set(true);
    this.problem.set('');
    // The values are taken as they are now. What is typed while the calls run is not sent, and
    // markSaved keeps it as a change.
    const savings = this.savingsFor(user, form);
    const saved: Partial<UserValues>[] = [];
    const problems: { readonly subject: string; readonly reason: string }[] = [];
    // The calls go one after another, so that the rest can be dropped when one fails without an
    // answer. After a refusal the next is still tried: with the details refused and the role
    // taken, one entry lands in problems and one in saved.
    for (const { subject, values, send } of savings) {
      try {
        await send();
        saved.push(values);
      } catch (failure) {
        problems.push({ subject, reason: errorText(failure) });
        // Without a line the others would fail, too.
        if (!isRefusal(failure)) break;
      }
    }
    // Until they have come back, the form keeps what was typed.
    if (saved.length) {
      // The saved changes may go only when the new record is there, or the fields would fall back
      // to the old values for a moment. If loading fails or a later load has overtaken this one,
      // they stay in the form.
      void this.load.retry().then((isLatest) => {
        if (isLatest && this.load.state() === 'ready') form.markSaved(Object.assign({}, ...saved));
      });
      // Until the loading has ended, well or badly, updatingUser stays set and nobody can save or
      // delete on the strength of the old record.
      await until(() => this.load.state() !== 'loading', this.injector);
    }
    // Success is reported only when no call failed. When some were saved and some not, the text
    // has to say which.
    if (problems.length) this.problem.set(this.describe(problems, saved.length === 0));
    else this.toasts.success('Changes updated');
    this.updatingUser.set(false);
  }

  protected async delete(): Promise<void> {
    // The user is taken before the question is asked, so the answer applies to the one who was
    // shown then.
    const user = this.user();
    // Closing the popup without an answer rejects, and that counts as a no.
    const isMeant = await this.popups
      .openConfirmationPopup({ title: 'Delete User?', body: 'Are you sure you want to delete this user?' })
      .catch(() => false);
    // Saving may have begun while the question was open, so the flag is looked at only now.
    if (!isMeant || !user || this.updatingUser()) return;
    this.updatingUser.set(true);
    this.problem.set('');
    try {
      // The last function finds out whether the user is gone. If he can still be fetched it gives
      // false, if the server refuses to give him it gives true, and any other failure gives false
      // because it proves nothing.
      await this.customers.sendOrFind(
        `user ${user.id} deleted`,
        () => this.vornNet.MerchantUser.deleteSingleUser(this.business(), user.id),
        () => this.fetchUser(user.id).then(() => false, isRefusal),
      );
      // The flag stays set on this path: the page is being left, and its buttons should not work
      // again before that.
      leavePage(profilePage({ section: 'users' }));
    } catch (failure) {
      // The page stays as it was, so the buttons are released for another try.
      this.problem.set(errorText(failure));
      this.updatingUser.set(false);
    }
  }

  /** Rights and messages have calls of their own. */
  private savingsFor(user: MerchantAppUser, form: UserForm): readonly Saving[] {
    const values = form.values();
    const { name, email, phone, user_permissions_role_id, email_enabled } = values;
    const [business, calls] = [this.business(), this.vornNet.MerchantUser];
    // Only email can be switched here, and the other channels have to survive. From email and sms,
    // switching email off leaves sms. Switching it on gives email, sms, email, which the set
    // further down reduces to email and sms.
    const others = user.enabledNotificationChannels.filter((channel) => channel !== 'email');
    const channels = email_enabled ? [...user.enabledNotificationChannels, 'email'] : others;
    const details: Saving = {
      subject: 'Name, email and phone',
      values: { name, email, phone },
      send: () => calls.updateSingleUserDetails(business, user.id, { ...values }),
    };
    const role: Saving = {
      subject: 'The role',
      values: { user_permissions_role_id },
      send: () => calls.updateSingleUserRole(business, user.id, user_permissions_role_id),
    };
    const notifications: Saving = {
      subject: 'Notification preferences',
      values: { email_enabled },
      send: () =>
        this.vornNet.updateUserMetadata({
          merchantId: business.id,
          userId: user.id,
          params: {
            notification_settings: { promotional_channels: [...new Set(channels)] },
            target_resource: this.config.actualEntityStr,
          },
        }),
    };
    // The details go first, so a lost connection there stops the others. The role is sent only
    // when it was touched, the notifications each time: a new name alone makes two calls, a new
    // role as well makes three.
    return [details, ...(form.isFieldChanged('user_permissions_role_id') ? [role] : []), notifications];
  }

  /**
   * When nothing was saved and all failures give the same reason, that reason stands alone.
   * Otherwise each failed part is named with its own, even if the reasons are alike, so that the
   * reader knows what to try again.
   */
  private describe(problems: readonly { readonly subject: string; readonly reason: string }[], isAll: boolean): string {
    const reasons = [...new Set(problems.map(({ reason }) => reason))];
    if (isAll && reasons.length === 1) return reasons[0]!;
    return problems.map(({ subject, reason }) => `${subject} could not be saved: ${reason}`).join(' ');
  }

  /**
   * The customer must belong to a merchant by the time this is called; without one, reading the id
   * throws.
   */
  private business() {
    return { id: this.customers.getCustomer().merchant!.id!, type: 'merchant' } as const;
  }

  /**
   * Both the load and the check after a deletion come through here, so they ask for the user in
   * the same way.
   */
  private fetchUser(userId: string | number) {
    const targetEntity = this.config.actualEntityStr;
    return this.vornNet.getMyWholesaleUser({ entityId: this.business().id, userId, targetEntity });
  }
}
