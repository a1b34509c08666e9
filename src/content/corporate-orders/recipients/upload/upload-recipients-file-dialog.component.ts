/*
 * Takes a file from the customer, shows its mistakes or sends its recipients, and closes with the
 * order that results. A choice runs through take, which reads the file, has isAgreed ask where
 * somebody would be replaced, and leaves the sending to replaceBy. Nothing is sent while the file
 * has a mistake or the customer declines, and the dialog stays open for another choice. While a
 * file is being worked on, setLoading keeps the customer from closing the dialog.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../../../core/display/icon.component';
import { CustomerManager } from '../../../../core/customer/customer-manager';
import type { Identifier } from '../../../../core/models/product';
import type { CorporateOrderRecord } from '../../../../core/rest/answers';
import { VornNetService } from '../../../../core/rest/vorn-net.service';
import { type ToastHandle, ToastService } from '../../../../core/toasts/toast.service';
import { PopupManagerService } from '../../../../kit/dialogs/popup-manager.service';
import { SpinnerComponent } from '../../../../kit/display/spinner.component';
import { assetAddress } from '../../../../shared/assets';
import type { CorporateOrderRecipient } from '../../order/corporate-order';
import { fieldsOf, isBlank } from '../recipient-fields';
import { COLUMNS, type FileRecipient, columnTitle, readRecipients } from './recipients-file';

export interface UploadDialogData {
  readonly merchantId: Identifier;
  readonly corporateOrderId: string;
  /** Whom the file replaces. */
  readonly recipients: readonly CorporateOrderRecipient[];
  /** Nobody is being saved any more: who is stored after the file would come on top of it. */
  readonly settled: Promise<void>;
}

/**
 * 1 gives "1 recipient"; 0 and 3 give "0 recipients" and "3 recipients".
 */
const people = (count: number): string => `${count} recipient${count === 1 ? '' : 's'}`;

/** Replaces the recipients of an order by those of a file, and closes with the order as the server has it then. */
@Component({
  selector: 'qz-upload-recipients-file-dialog',
  imports: [IconComponent, SpinnerComponent],
  templateUrl: './upload-recipients-file-dialog.component.html',
  styleUrl: './upload-recipients-file-dialog.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UploadRecipientsFileDialogComponent {
  protected readonly dialog = inject<DialogRef<CorporateOrderRecord>>(DialogRef);
  private readonly data = inject<UploadDialogData>(DIALOG_DATA);
  private readonly calls = inject(VornNetService).corporateOrders;
  private readonly customers = inject(CustomerManager);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);

  protected readonly cross = faXmark;
  /**
   * "phone_number" becomes "Phone Number". The reader takes either as a heading, so customers may
   * copy what they see here.
   */
  protected readonly columns = COLUMNS.map(columnTitle);
  protected readonly sampleFile = assetAddress('corporate_orders/recipients.csv');
  protected readonly isLoading = signal(false);
  protected readonly fileName = signal('');
  protected readonly mistakes = signal<readonly string[]>([]);

  /**
   * Kept so that the next choice can close the error of the one before.
   */
  private failure?: ToastHandle;

  protected async take(field: HTMLInputElement): Promise<void> {
    // Without a file nothing changes, and the mistakes of the last one stay in view.
    const file = field.files?.[0];
    if (!file) return;
    this.fileName.set(file.name);
    this.mistakes.set([]);
    this.failure?.close();
    this.setLoading(true);
    try {
      const { recipients, mistakes } = await readRecipients(file);
      this.mistakes.set(mistakes);
      // The order matters: the question comes only for a file without mistakes, and the upload
      // only after a yes.
      if (!mistakes.length && (await this.isAgreed(recipients.length))) await this.replaceBy(recipients);
    } catch {
      this.failure = this.toasts.error('Error uploading recipients');
    }
    // Reached after success, refusal and failure alike, since the catch above throws nothing on;
    // otherwise the dialog would stay locked.
    this.setLoading(false);
    // Browsers say nothing when the same file is chosen again.
    field.value = '';
  }

  private async isAgreed(count: number): Promise<boolean> {
    // Blank forms don't count. With Ada, Ben and one blank form, a file of three asks "3
    // recipients replace your 2".
    const present = this.data.recipients.filter((recipient) => !isBlank(fieldsOf(recipient))).length;
    if (!present) return true;
    const question = {
      title: `${people(count)} replace your ${present}`,
      confirmText: 'Replace',
      declineText: 'Cancel',
    };
    // A rejected popup counts as a no, so it doesn't end in the error toast of take.
    return this.popups.openConfirmationPopup(question).catch(() => false);
  }

  private async replaceBy(recipients: readonly FileRecipient[]): Promise<void> {
    const { merchantId, corporateOrderId, settled } = this.data;
    await settled;
    const order = await this.customers.sendOrFind(
      recipients,
      () => this.calls.uploadRecipients(merchantId, corporateOrderId, recipients),
      () => this.findReplaced(recipients.length),
    );
    // An order without a list counts as 0. If 2 of 3 were taken, the customer is warned, but the
    // dialog still closes with that order, as the page has to show what is stored now.
    const stored = order.recipients?.length ?? 0;
    if (stored !== recipients.length) {
      this.toasts.warning(`The store has taken ${stored} of ${people(recipients.length)}. Please check the list.`);
    }
    this.dialog.close(order);
  }

  /**
   * The list counts as replaced if it has as many recipients as the file and none with an earlier
   * identifier. With 1 and 2 before and a file of two, finding 1 and 2 gives false although the
   * number fits; finding 101 and 102 gives the order.
   */
  private async findReplaced(count: number): Promise<CorporateOrderRecord | false> {
    const order = await this.calls.get(this.data.merchantId, this.data.corporateOrderId);
    const earlier = new Set(this.data.recipients.map(({ id }) => id));
    return order.recipients?.length === count && !order.recipients.some(({ id }) => earlier.has(id)) && order;
  }

  /** Closed meanwhile, the page would go on with recipients who are gone. */
  private setLoading(isLoading: boolean): void {
    this.isLoading.set(isLoading);
    // This stops Escape and clicks on the backdrop, but not close(), so replaceBy can still close
    // the dialog while it is locked.
    this.dialog.disableClose = isLoading;
  }
}
