/*
 * Shows the two pages of an account's deletion: the question, and what came of it. Neither talks
 * to the server. The question hands the work to the screen that opened it, through `ctrl` in the
 * dialog's data, and the second page only reads a result from there. Their buttons close the
 * dialog directly, so the callback that `CustomerPages` runs on hiding a page is not run by them.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { ModalPageComponent } from '../../kit/dialogs/modal-page.component';
import type { CustomerPageData } from './customer-pages';

const CLOSE = 'Close delete account page';

/** The screen that opens the question and tells of its outcome. */
export interface DeletionScreen {
  /**
   * The page waits for this to settle before its button can be used again.
   */
  deleteCustomer(): PromiseLike<unknown>;
}

/** Whether the account could be deleted. */
export interface DeletionOutcome {
  readonly customerDeltedRes: boolean;
}

/** Asks before the customer's account is deleted for good. It stays open until the screen closes it. */
@Component({
  selector: 'qz-delete-customer-page',
  imports: [ModalPageComponent],
  template: `<qz-modal-page heading="Delete Customer" [closeLabel]="close">
    <p>
      Deleting your account will result in permanently removing your data including order history, loyalty rewards, etc.
    </p>
    <p>Please note: Account deletion is final. You will not be able to recover it.</p>
    <p>Are you sure you want to delete your account?</p>
    <button type="button" class="qz-button-outline" (click)="dialog.close()">No, keep my account</button>
    <button type="button" class="qz-button-solid" [disabled]="isWaiting()" (click)="delete()">
      Yes, delete my account
    </button>
  </qz-modal-page>`,
  styleUrl: './delete-customer-pages.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteCustomerPageComponent {
  private readonly screen = inject<CustomerPageData<DeletionScreen>>(DIALOG_DATA).ctrl;
  protected readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly close = CLOSE;
  protected readonly isWaiting = signal(false);

  protected async delete(): Promise<void> {
    // The button is disabled only once the view has been updated, so a second click before that is
    // stopped here.
    if (this.isWaiting()) return;
    this.isWaiting.set(true);
    try {
      await this.screen?.deleteCustomer();
    } finally {
      // The page may still be open after a failure, so the button must work again. The failure
      // itself is not caught and passes on.
      this.isWaiting.set(false);
    }
  }
}

@Component({
  selector: 'qz-delete-customer-confirmation-page',
  imports: [ModalPageComponent],
  template: `<qz-modal-page heading="Delete Customer" [closeLabel]="close">
    @if (isDeleted) {
      <p>Your account has been deleted.</p>
    } @else {
      <p>
        Unfortunately, we couldn't delete your account. You might have pending orders or active subscriptions in our
        system.
      </p>
      <p>Please contact us to complete your account deletion.</p>
    }
    <button type="button" class="qz-button-solid" (click)="dialog.close()">Go back to home page</button>
  </qz-modal-page>`,
  styleUrl: './delete-customer-pages.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteCustomerConfirmationPageComponent {
  /**
   * Read once, when the page is made. Anything but `true`, a missing `ctrl` included, shows the
   * text for a failed deletion.
   */
  protected readonly isDeleted =
    inject<CustomerPageData<DeletionOutcome>>(DIALOG_DATA).ctrl?.customerDeltedRes === true;
  protected readonly dialog = inject<DialogRef>(DialogRef);
  protected readonly close = CLOSE;
}
