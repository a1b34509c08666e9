/*
 * Shows one address of the book and lets its owner make it the default for delivery or billing,
 * delete it or ask for its editing. The three changes share one path: `change` tells the host to
 * block the list, sends the request, and hands over the new book or shows the error. The blocked
 * state lives in the host, which gives it back as `isWaiting`, so that one running change holds up
 * all rows.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { faPencil } from '@fortawesome/free-solid-svg-icons/faPencil';
import { faTrashCan } from '@fortawesome/free-solid-svg-icons/faTrashCan';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { IconComponent } from '../../../core/display/icon.component';
import type { Address } from '../../../core/models/address';
import type { AddressBook } from '../../../core/rest/answers';
import { ToastService } from '../../../core/toasts/toast.service';
import { PopupManagerService } from '../../../kit/dialogs/popup-manager.service';
import { StopPropagationDirective } from '../../../kit/display/stop-propagation.directive';
import { customerAddress, wholeAddress } from '../../../locations';
import { errorText } from '../../../shared/error-text';

/** One address of the book, and what its owner can do with it. */
@Component({
  selector: 'qz-profile-page-address-row',
  imports: [IconComponent, StopPropagationDirective],
  templateUrl: './profile-page-address-row.component.html',
  styleUrl: './profile-page-address-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageAddressRowComponent {
  readonly address = input.required<Address>();
  /** The book is being changed. */
  readonly isWaiting = input(false);
  /** Whether it asks before it deletes. */
  readonly asksFirst = input(false);

  /**
   * Comes only after a request that succeeded, and before `enable`.
   */
  readonly onComplete = output<AddressBook>();
  readonly editAddress = output<Address>();
  readonly disable = output();
  readonly enable = output();

  protected readonly line = computed(() => wholeAddress(this.address()));
  protected readonly customers = inject(CustomerManager);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);
  protected readonly icons = { pencil: faPencil, bin: faTrashCan };

  protected deliverHere(): Promise<void> {
    return this.change(() => this.customers.setDefaultAddress(this.address()));
  }

  protected billHere(): Promise<void> {
    return this.change(() => this.customers.setDefaultBillingAddress(this.address()));
  }

  protected async delete(): Promise<void> {
    // Read once, so that the address deleted is the one named in the question, even if the input
    // changes while the popup is open.
    const address = this.address();
    if (!this.asksFirst() || (await this.isMeant(address)))
      await this.change(() => this.customers.deleteAddress(address));
  }

  /**
   * A popup that rejects counts as a no, so nothing is deleted without a clear yes.
   */
  private isMeant(address: Address): Promise<boolean> {
    return this.popups
      .openConfirmationPopup({
        title: 'Delete Address',
        body: `Are you sure you want to delete "${customerAddress(address, true)}"?`,
        confirmText: 'Yes',
        declineText: 'Cancel',
      })
      .catch(() => false);
  }

  /**
   * Takes a function and not a promise, so that nothing has been sent yet when the guard turns the
   * change away.
   */
  private async change(request: () => PromiseLike<AddressBook>): Promise<void> {
    // For a deletion this runs after the question was answered, by which time another row may have
    // begun a change.
    if (this.isWaiting()) return;
    this.disable.emit();
    try {
      this.onComplete.emit(await request());
    } catch (failure) {
      this.toasts.error(errorText(failure));
      // It may have been done all the same, here or in another window.
      await this.customers.refreshCustomer();
    }
    this.enable.emit();
  }
}
