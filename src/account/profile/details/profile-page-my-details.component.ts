/*
 * Lets a user's name, phone and birthday be edited and saved, and lets customers delete their
 * account. Typed values live in signals of their own, apart from the customer, and the form shows
 * the typed value if there is one and the saved one otherwise. `save` checks the entries, sends
 * only what differs, and then drops the typed values that were sent, so that the customer's data
 * shows through again. Deletion goes its own way: question, request, sign-out.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal, viewChild } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import type { CustomerModel } from '../../../core/models/customer';
import type { Fields } from '../../../core/rest/calls/call-types';
import { isRefusal } from '../../../core/rest/request-outcome';
import { ToastService } from '../../../core/toasts/toast.service';
import { ageProblem } from '../../../kit/age/of-age';
import { PopupManagerService } from '../../../kit/dialogs/popup-manager.service';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { DateFieldComponent, type CalendarDate } from '../../../kit/forms/date-field.component';
import {
  type PhoneEntry,
  PhoneNumberGeneralInputComponent,
} from '../../../kit/phone/phone-number-general-input.component';
import { errorText } from '../../../shared/error-text';
import { Logger } from '../../../shared/logger';
import { AccountDeletion } from '../../customer/account-deletion';
import { ProfileEditing } from '../../customer/profile-editing';
import { IdentityBarcodeComponent } from './identity-barcode.component';

const DELETION = [
  'Deleting your account will result in permanently removing your data',
  'including order history, loyalty rewards, etc.',
  'Please note: Account deletion is final. You will not be able to recover it.',
  'Are you sure you want to delete your account?',
].join(' ');

/**
 * What the customer tells about himself, or what is known of another user. Whatever is typed stays until it is saved;
 * what the host puts inside the element stands above the button.
 */
@Component({
  selector: 'qz-profile-page-my-details',
  imports: [DateFieldComponent, IdentityBarcodeComponent, PhoneNumberGeneralInputComponent, SpinnerComponent],
  templateUrl: './profile-page-my-details.component.html',
  styleUrls: [
    '../../../kit/forms/text-field.css',
    '../../../kit/forms/link-button.css',
    './profile-page-my-details.component.css',
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageMyDetailsComponent {
  readonly customer = input.required<CustomerModel>();
  /** Saves somebody else's details. Without it they are the customer's own. */
  readonly saveSingleUser = input<(changes: Fields) => Promise<unknown>>();

  /** The address with which he signs in is changed apart, since the store confirms it by mail. */
  protected readonly editing = inject(ProfileEditing);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly deletion = inject(AccountDeletion);
  private readonly toasts = inject(ToastService);
  private readonly popups = inject(PopupManagerService);

  /**
   * In these three, undefined means untouched. An empty text is an entry like any other and hides
   * the saved value.
   */
  private readonly typedName = signal<string | undefined>(undefined);
  private readonly typedPhone = signal<PhoneEntry | undefined>(undefined);
  private readonly typedBirthday = signal<CalendarDate | undefined>(undefined);
  /**
   * The name to fall back on if the field is left blank; `beginName` has to run before the typing
   * for it to hold.
   */
  private nameBefore = '';

  /**
   * With `??` an emptied field stays empty during typing; `||` would bring the saved name back at
   * once.
   */
  protected readonly name = computed(() => this.typedName() ?? this.customer().name ?? '');
  /** A day of the calendar, which the server keeps as the midnight with which it begins in Greenwich. */
  private readonly savedBirthday = computed(() => this.customer().date_of_birth?.slice(0, 10) ?? '');
  protected readonly birthday = computed(() => this.typedBirthday() ?? this.savedBirthday());
  protected readonly ageProblem = computed(() => ageProblem(this.birthday()));
  /**
   * Set by hand and not computed, because the complaint should appear only on saving and go away
   * with the next typing.
   */
  protected readonly phoneProblem = signal('');
  /**
   * Both fields are required children, which throw when read before the view is drawn. They are
   * read only while saving.
   */
  private readonly birthdayField = viewChild.required(DateFieldComponent);
  private readonly phoneField = viewChild.required(PhoneNumberGeneralInputComponent);

  protected readonly isSaving = signal(false);
  protected readonly isMobileApp = this.config.isMobileApp;
  /** The accounts of business users belong to their business. */
  protected readonly canDelete = computed(() => !this.config.portfolioMode);

  protected beginName(): void {
    this.nameBefore = this.name();
  }

  protected typeName(text: string): void {
    this.typedName.set(text);
  }

  protected leaveName(): void {
    // With "Ann" at the start and only spaces at the end, the field goes back to "Ann".
    if (!this.name().trim()) this.typedName.set(this.nameBefore);
  }

  protected typePhone(entry: PhoneEntry): void {
    this.typedPhone.set(entry);
    this.phoneProblem.set('');
  }

  protected typeBirthday(day: CalendarDate): void {
    this.typedBirthday.set(day);
  }

  protected async save(): Promise<void> {
    // The name may still be blank at this point, so it is put back before anything is compared.
    this.leaveName();
    // The phone check stands last because it also writes its message: that appears only when
    // nothing before it has stopped the saving.
    if (this.isSaving() || this.ageProblem() || this.birthdayField().isUnfinished() || !this.isPhoneFine()) return;
    // Kept as they are now, since the customer can go on typing while the request runs.
    const [name, phone, birthday] = [this.typedName(), this.typedPhone(), this.typedBirthday()];
    // A part whose condition fails spreads to nothing, so its key is missing and the server is not
    // asked to change it. A birthday typed as 1990-05-01 goes out as "1990-05-01T00:00:00.000Z",
    // and an emptied one as null.
    const changes = {
      ...(name !== undefined && name !== this.customer().name && { name }),
      ...this.phoneToSave(),
      ...(birthday !== undefined &&
        birthday !== this.savedBirthday() && { date_of_birth: birthday ? `${birthday}T00:00:00.000Z` : null }),
    };
    // With nothing changed there is neither a request nor a message.
    if (!Object.keys(changes).length) return;
    this.isSaving.set(true);
    try {
      // The host's function is used if there is one. Otherwise the optional call gives undefined,
      // and `??` moves on to the customer's own details.
      await (this.saveSingleUser()?.(changes) ?? this.customers.updateDetails(changes));
      // What was typed since is another change.
      this.typedName.update((now) => (now === name ? undefined : now));
      // Compared as an object: any entry that came in after the snapshot is another one and is
      // kept.
      this.typedPhone.update((now) => (now === phone ? undefined : now));
      this.typedBirthday.update((now) => (now === birthday ? undefined : now));
      this.toasts.success('Changes updated');
    } catch (failure) {
      // The typed values are left alone here, so the customer can try again without entering them
      // anew.
      this.toasts.error(errorText(failure));
    }
    this.isSaving.set(false);
  }

  /**
   * Each step depends on the one before: no request without a yes, and no sign-out unless the
   * deletion went through.
   */
  protected async deleteAccount(): Promise<void> {
    const isMeant = await this.popups
      .openConfirmationPopup({
        title: 'Delete your account?',
        body: DELETION,
        confirmText: 'Yes, delete my account',
        declineText: 'No, keep my account',
        mobileColumnView: true,
      })
      .catch(() => false);
    if (!isMeant) return;
    try {
      await this.deletion.delete();
    } catch (failure) {
      Logger.error('Account deletion failed', failure);
      const reason = errorText(failure);
      // Only a refusal is announced as a failed deletion; for other errors the reason stands
      // alone.
      this.toasts.error(isRefusal(failure) ? `Account deletion failed (${reason})` : reason);
      return;
    }
    this.toasts.success('Account deleted');
    await this.customers.signOut();
  }

  /** Half a number is not saved, and neither is an older one in its place. */
  private isPhoneFine(): boolean {
    // An untouched field passes, and so does an emptied one if no number was saved. Emptying a
    // saved number is refused, as is an incomplete one. The message is set or cleared on each
    // call.
    const typed = this.typedPhone();
    const isFine = !typed || typed.valid || (!typed.text && !this.customer().phone_number);
    this.phoneProblem.set(isFine ? '' : 'Please enter a valid phone number');
    return isFine;
  }

  private phoneToSave() {
    // The number comes from the field itself and not from the typed entry; without one the phone
    // is left out of the changes.
    const phone_number = this.phoneField().number();
    return phone_number ? { phone_number } : {};
  }
}
