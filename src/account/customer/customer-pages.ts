import type { DialogRef } from '@angular/cdk/dialog';
import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { MessageService } from '../../kit/messages/message.service';
import { MODAL_PAGE, type ModalContent } from '../../kit/dialogs/modal.service';
import { errorText } from '../../shared/error-text';
import type { DeletionOutcome, DeletionScreen } from './delete-customer-pages';

/** What a page gets from its opener, as the kit's `DIALOG_DATA`. */
export interface CustomerPageData<C = unknown> {
  /** What the page does through its opener. */
  readonly ctrl?: C;
  /** "Payment" and "Billing" let the customer pick an address. */
  readonly modalState?: string;
}

interface OpenPage {
  readonly viewId: string;
  readonly dialog: DialogRef;
  readonly callback?: () => unknown;
}

/** The pages about the customer that open above the screen: each has its own callback, and knows when it was closed. */
@Injectable({ providedIn: 'root' })
export class CustomerPages {
  private readonly analytics = inject(AnalyticsManager);
  private readonly dialogs = inject(DialogOpener);
  private readonly messages = inject(MessageService);
  /** The latest comes last. */
  private pages: readonly OpenPage[] = [];

  /** @param callback runs when the page is hidden from here, not when the customer dismisses it */
  async showModal(
    content: ModalContent,
    viewId: string,
    callback?: () => unknown,
    ctrl?: unknown,
    modalState?: string,
  ): Promise<void> {
    this.analytics.trackView({ title: viewId, path: viewId });
    try {
      const data: CustomerPageData = { ctrl, modalState };
      const dialog = await this.dialogs.show(content, { data, panelClass: MODAL_PAGE });
      this.pages = [...this.pages, { viewId, dialog, callback }];
      dialog.closed.subscribe(() => (this.pages = this.pages.filter((page) => page.dialog !== dialog)));
    } catch (failure) {
      this.messages.Error(errorText(failure));
    }
  }

  /** Hides the latest page, or the one under that name. */
  hideModal(): void {
    this.hide(this.pages.at(-1));
  }

  hideActiveModal(viewId: string): void {
    this.hide(this.pages.find((page) => page.viewId === viewId));
  }

  showAddress(modalState?: string, callback?: () => unknown): Promise<void> {
    return this.showModal(
      () => import('./address-page.component').then((module) => module.AddressPageComponent),
      `${modalState ?? ''}_Address`,
      callback,
      undefined,
      modalState,
    );
  }

  hideAddress(): void {
    this.hideModal();
  }

  showDeleteCustomer(modalState: string | undefined, callback: (() => unknown) | undefined, ctrl: DeletionScreen) {
    const page = () => import('./delete-customer-pages').then((module) => module.DeleteCustomerPageComponent);
    return this.showModal(page, 'Delete_Customer', callback, ctrl, modalState);
  }

  hideDeleteCustomer(): void {
    this.hideModal();
  }

  showCustomerDeleteConfirmation(
    modalState: string | undefined,
    callback: (() => unknown) | undefined,
    ctrl: DeletionOutcome,
  ) {
    const page = () =>
      import('./delete-customer-pages').then((module) => module.DeleteCustomerConfirmationPageComponent);
    return this.showModal(page, 'Delete_Customer_Confirmation', callback, ctrl, modalState);
  }

  private hide(page: OpenPage | undefined): void {
    page?.dialog.close();
    page?.callback?.();
  }
}
