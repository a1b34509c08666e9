import { Injectable, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { CustomerModel } from '../../core/models/customer';
import { ToastService } from '../../core/toasts/toast.service';
import { MessageService } from '../../kit/messages/message.service';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { SpinnerService } from '../../kit/dialogs/spinner.service';
import type { CalendarDate } from '../../kit/forms/date-field.component';
import { StorageService } from '../../kit/storage/storage.service';
import { answerWithin } from '../../shared/answer-within';
import { errorText } from '../../shared/error-text';
import type { ProfileField } from './profile-fields';

/** What the server writes for somebody whose name it never learned. */
const NO_NAME = 'No Name';
const ASKED = 'asked_for_new_name';
/** On a merchant's page that keeps nothing for its frames, nobody answers. */
const STORAGE_MS = 3000;

const EMAIL_REQUESTED = "Your request has been recived and we will email you once it's done";

/**
 * Lets the customer change one thing about himself in a small dialog. The dialog closes once the entry holds; what comes
 * of it is said afterwards.
 */
@Injectable({ providedIn: 'root' })
export class ProfileEditing {
  private readonly customers = inject(CustomerManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly popups = inject(PopupManagerService);
  private readonly spinner = inject(SpinnerService);
  private readonly storage = inject(StorageService);
  private readonly messages = inject(MessageService);
  private readonly toasts = inject(ToastService);

  /** Ends when the dialog is closed and what was entered is saved, or refused. */
  async editProfileData(field: ProfileField): Promise<void> {
    const value = await this.dialogs.open<string>(
      () => import('./edit-profile-data.component').then((module) => module.EditProfileDataComponent),
      { data: { field, value: this.customers.getCustomer()[field] ?? '' }, panelClass: 'profile-edit-popup' },
    );
    if (value === undefined) return;
    const isSaved = await this.spinner.during(this.save({ [field]: value }));
    if (isSaved && field === 'email') this.toasts.show(EMAIL_REQUESTED, { duration: 7000 });
  }

  /** A birthday is a day of the calendar, the same wherever the phone is. */
  async editDateOfBirth(): Promise<void> {
    const date_of_birth = await this.dialogs.open<CalendarDate>(
      () => import('./edit-date-of-birth.component').then((module) => module.EditDateOfBirthComponent),
      { data: this.customers.getCustomer().date_of_birth?.slice(0, 10) ?? '', panelClass: 'profile-edit-popup' },
    );
    if (date_of_birth) await this.spinner.during(this.save({ date_of_birth }));
  }

  /** @returns whether it was saved */
  changePhoneNumber(_customer: unknown, phone_number: string): Promise<boolean> {
    return this.save({ phone_number });
  }

  /** Asks once in each browser, whatever the answer. */
  async askForName(): Promise<void> {
    if (!(await this.shouldChangeName(this.customers.getCustomer()))) return;
    this.storage.store(ASKED, true).catch(() => undefined);
    await this.changeNameDialog();
  }

  async shouldChangeName({ name }: Pick<CustomerModel, 'name'>): Promise<boolean> {
    if (name !== NO_NAME) return false;
    return answerWithin(STORAGE_MS, this.storage.fetch(ASKED), 'The page keeps nothing').then(
      (asked) => !asked,
      () => false,
    );
  }

  async changeNameDialog(): Promise<void> {
    const isWanted = await this.popups
      .openConfirmationPopup({
        title: "Hey! we think we couldn't get your name :(",
        body: 'Would you like to change it now?\n\nNote that you can always change it from your profile page.',
        confirmText: 'Yes',
        declineText: 'No',
      })
      .catch(() => false);
    if (isWanted) await this.editProfileData('name');
  }

  private async save(change: Readonly<Record<string, string>>): Promise<boolean> {
    try {
      await this.customers.updateDetails(change);
      return true;
    } catch (failure) {
      this.messages.Error(errorText(failure));
      return false;
    }
  }
}
