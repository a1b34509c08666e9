import { Injectable, inject } from '@angular/core';
import { DialogOpener } from '../dialogs/dialog-opener';
import type { ConfirmationPopupData } from '../../kit/dialogs/confirmation-popup.component';
import type { Modal } from './modals';

export interface AgeQuestion {
  readonly header?: string;
  readonly description?: string;
  readonly onVerification?: (verified: boolean) => void;
}

export interface StoreChangeDialogData {
  readonly cartContent?: unknown;
  readonly merchant?: unknown;
  readonly merchantIds?: unknown;
  readonly offerType?: unknown;
  readonly address?: unknown;
  readonly close?: () => void;
  readonly onMerchantCheckoutOptionSelected?: (option: unknown) => void;
}

export interface SearchDialogRequest {
  readonly merchantId?: unknown;
  readonly shopPage?: string;
  /** Stands in the empty dialog until something is typed. */
  readonly greeting?: string;
  /** What it says when nothing fits. */
  readonly nothingFound?: string;
}

/**
 * Opens the dialogs that pages and older screens ask for through `ostrelElements.modalInitiator`. Each operation gives
 * what its dialog was closed with. The names ending in "External" are the ones that callers outside use.
 */
@Injectable({ providedIn: 'root' })
export class ModalInitiatorService {
  private readonly dialogs = inject(DialogOpener);

  openAgeVerificationModal(question: AgeQuestion): Promise<unknown> {
    return this.open((modals) => modals.ageVerification(question));
  }

  openAgeVerificationModalExternal(question: AgeQuestion): Promise<unknown> {
    return this.openAgeVerificationModal(question);
  }

  openChangeStoreModal(change: StoreChangeDialogData): Promise<unknown> {
    return this.open((modals) => modals.changeStore(change));
  }

  openChangeStoreModalExternal(change: StoreChangeDialogData): Promise<unknown> {
    return this.openChangeStoreModal(change);
  }

  openSearchModal(request: SearchDialogRequest): Promise<unknown> {
    return this.open((modals) => modals.search(request));
  }

  /** Gives true when the customer confirms, "decline" when he does not, and nothing when he closes the question. */
  openConfirmationModal(question: ConfirmationPopupData): Promise<unknown> {
    return this.open((modals) => modals.confirmation(question));
  }

  /** Gives the signature as an image's data address; an empty text, or nothing, when nobody signed. */
  openSignatureModal(given?: { readonly signature?: string }): Promise<unknown> {
    return this.open((modals) => modals.signature(given));
  }

  /** Most pages open none of them, so what each consists of is loaded with the first. */
  private async open(choose: (modals: typeof import('./modals')) => Modal): Promise<unknown> {
    return this.dialogs.open(...choose(await import('./modals')));
  }
}
