/*
 * Collects a bank document, a signature and the consent to the terms, and sends the first two for
 * verification. Choosing a file and signing each fill a signal, and `isComplete` follows from
 * these and the consent. `submit` sends the papers through `BankVerification` and tells the parent
 * once that has succeeded. Failures of reading and of sending share one message.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import type { PaymentMethod } from '../../shared/payment-method';
import { AchOnboardingVerificationPaymentMethodPreviewComponent } from './ach-onboarding-verification-payment-method-preview.component';
import { AchOnboardingVerificationStepComponent } from './ach-onboarding-verification-step.component';
import { LARGEST_DOCUMENT_MB, readDocument, type UploadedDocument } from '../../kit/forms/read-document';
import { failureText } from '../../kit/state/failure-text';
import { BankVerification } from './bank-verification';
import { storeNameOf } from './store-name';
import { TermsAgreementComponent } from './terms-agreement.component';

/** Verifies a bank account by a document of the bank and the owner's signature. */
@Component({
  selector: 'qz-ach-onboarding-owner-verification',
  imports: [
    AchOnboardingVerificationPaymentMethodPreviewComponent,
    AchOnboardingVerificationStepComponent,
    TermsAgreementComponent,
    TooltipDirective,
  ],
  templateUrl: './ach-onboarding-owner-verification.component.html',
  styleUrl: './verification.css',
  styles: `
    .qz-document {
      display: grid;
      gap: var(--qz-space-2);
    }
    .qz-document input {
      max-width: 100%;
      min-height: var(--qz-target);
      font: inherit;
    }
    .qz-document input::file-selector-button {
      min-height: var(--qz-target);
      margin-inline-end: var(--qz-space-3);
      padding: 0 var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-pill);
      background: var(--qz-surface);
      color: inherit;
      font: inherit;
      cursor: pointer;
    }
    img {
      max-width: 100%;
      height: 80px;
      object-fit: contain;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AchOnboardingOwnerVerificationComponent {
  readonly paymentMethod = input.required<PaymentMethod>();
  /** The documents have arrived at the store. */
  readonly verificationSubmitted = output<true>();
  /** The owner changed his mind. */
  readonly resetState = output();

  private readonly config = inject(SellerConfig);
  private readonly popups = inject(PopupManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly verification = inject(BankVerification);

  protected readonly storeName = storeNameOf(this.config);
  protected readonly document = signal<UploadedDocument | undefined>(undefined);
  protected readonly signature = signal('');
  protected readonly isAgreed = signal(false);
  protected readonly isBusy = signal(false);
  protected readonly error = failureText();
  /**
   * An empty signature counts as none, so clearing it makes the form incomplete again.
   */
  protected readonly isComplete = computed(() => Boolean(this.document() && this.signature() && this.isAgreed()));
  protected readonly largest = LARGEST_DOCUMENT_MB;
  /**
   * Number of the latest choice, by which a finished read can tell whether it still counts.
   */
  private choices = 0;

  /** Of several files chosen in a row the last one counts, however long an earlier one takes to read. */
  protected async choose({ files }: HTMLInputElement): Promise<void> {
    // If file A gets 1 and file B gets 2 before A is read, A finds 1 against 2 and is dropped,
    // whether it was read or failed.
    const choice = ++this.choices;
    // The former document goes at once, so it can't be sent in place of the one still being read.
    this.document.set(undefined);
    this.error.set('');
    const file = files?.[0];
    // The count has gone up already, so emptying the field also discards a read that is under way.
    if (!file) return;
    try {
      const document = await readDocument(file);
      if (choice === this.choices) this.document.set(document);
    } catch (failure) {
      if (choice === this.choices) this.error.set(errorText(failure));
    }
  }

  protected async sign(): Promise<void> {
    // The popup's code is loaded when somebody signs, not with this component.
    const load = () => import('../../kit/forms/signature-popup.component').then((m) => m.SignaturePopupComponent);
    // The present signature goes along into the popup. A failure to open it is logged and not
    // shown as an error.
    const signature = await this.popups
      .openPopup<string>(load, { signature: this.signature() })
      .catch(() => Logger.error('no signature'));
    // Replaces the former signature in any case: a popup that ends without a value leaves none.
    this.signature.set(signature || '');
  }

  protected async submit(): Promise<void> {
    if (this.isBusy()) return;
    // Held in a constant, so a file chosen during the request doesn't change what is sent.
    const document = this.document();
    if (!document) {
      this.error.set('Please select a file first');
      return;
    }
    this.isBusy.set(true);
    this.error.set('');
    try {
      const account = this.paymentMethod();
      // Put together before the request starts, so the signature is the one present at the click.
      const papers = {
        payment_method_token: account.token,
        payment_receiver: this.config.actualEntityStr,
        verification_data: {
          type: 'documents',
          documents: [document],
          signature: { name: 'signature', data: this.signature() },
        },
      };
      await this.verification.begin(account, () => this.vornNet.PaymentMethods.ownerVerification(papers));
      this.verificationSubmitted.emit(true);
    } catch (failure) {
      this.error.set(errorText(failure));
      // Only a failure allows another attempt; after a success this instance stays busy, and the
      // same papers aren't sent twice.
      this.isBusy.set(false);
    }
  }
}
