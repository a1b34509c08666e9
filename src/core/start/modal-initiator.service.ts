import { Injectable, inject } from '@angular/core';
import { DialogOpener, DialogOptions } from '../dialogs/dialog-opener';

export interface AgeQuestion {
  readonly header?: string;
  readonly description?: string;
  readonly onVerification?: (verified: boolean) => void;
}

export interface StoreChange {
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
}

const FULL_WINDOW: DialogOptions = {
  maxWidth: '100vw',
  width: '100vw',
  height: '100vh',
  ariaLabelledBy: 'qz-change-store-title',
};

/**
 * Opens the dialogs that pages and older screens ask for through `ostrelElements.modalInitiator`. Each operation gives
 * what its dialog was closed with. The names ending in "External" are the ones that callers outside use.
 */
@Injectable({ providedIn: 'root' })
export class ModalInitiatorService {
  private readonly dialogs = inject(DialogOpener);

  openAgeVerificationModal({ header, description, onVerification }: AgeQuestion): Promise<unknown> {
    return this.dialogs.open(
      () => import('../age/age-verification-modal.component').then((module) => module.AgeVerificationModalComponent),
      {
        data: { header, description, onVerification },
        width: '80vw',
        disableClose: true,
        panelClass: 'age-verificaton-modal',
      },
    );
  }

  openAgeVerificationModalExternal(question: AgeQuestion): Promise<unknown> {
    return this.openAgeVerificationModal(question);
  }

  openChangeStoreModal(change: StoreChange): Promise<unknown> {
    return this.dialogs.open(
      () =>
        import('../../locations/change-store/change-store-modal.component').then(
          (module) => module.ChangeStoreModalComponent,
        ),
      {
        ...FULL_WINDOW,
        data: {
          cartContent: change.cartContent,
          currentMerchantId: change.merchant,
          otherMerchantIds: change.merchantIds,
          offerType: change.offerType,
          addressObject: change.address,
          closeCallback: change.close,
          selectCallback: change.onMerchantCheckoutOptionSelected,
        },
      },
    );
  }

  openChangeStoreModalExternal(change: StoreChange): Promise<unknown> {
    return this.openChangeStoreModal(change);
  }

  openSearchModal({ merchantId, shopPage }: SearchDialogRequest): Promise<unknown> {
    return this.dialogs.open(
      () => import('../../product/search/simple-modal.component').then((module) => module.SimpleModalComponent),
      { data: { merchantId, shopPage }, panelClass: 'search-modal', ariaLabel: 'Search' },
    );
  }
}
