/*
 * Describes dialogs as data without opening them. Each function turns a request into a pair: a
 * function that imports the component, and the options to show it with. `ModalInitiatorService`
 * spreads that pair into the arguments of `DialogOpener.open`, so the order within the pair
 * matters. A component's chunk is not requested until its function is called.
 */
import type { Type } from '@angular/core';
import type { DialogOptions } from '../dialogs/dialog-opener';
import type { ConfirmationPopupData } from '../../kit/dialogs/confirmation-popup.component';
import type { AgeQuestion, SearchDialogRequest, StoreChangeDialogData } from './modal-initiator.service';

/** What a dialog shows, and how. */
export type Modal = readonly [component: () => Promise<Type<unknown>>, options: DialogOptions];

/**
 * Copies the three known fields, so whatever else a script put into its question does not reach
 * the dialog.
 */
export const ageVerification = ({ header, description, onVerification }: AgeQuestion): Modal => [
  () => import('../../kit/age/age-verification-modal.component').then((module) => module.AgeVerificationModalComponent),
  {
    data: { header, description, onVerification },
    width: '80vw',
    disableClose: true,
    panelClass: 'age-verificaton-modal',
  },
];

/**
 * Translates the names callers use into those handed to the dialog: `merchant: 7, merchantIds: [8,
 * 9]` becomes `currentMerchantId: 7, otherMerchantIds: [8, 9]`. A field left out still arrives as
 * a key, with undefined.
 */
export const changeStore = (change: StoreChangeDialogData): Modal => [
  () =>
    import('../../locations/change-store/change-store-modal.component').then(
      (module) => module.ChangeStoreModalComponent,
    ),
  {
    panelClass: 'qz-whole-window',
    ariaLabelledBy: 'qz-change-store-title',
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
];

/**
 * The request goes on as it is, so its field names are the ones the dialog is given.
 */
export const search = (request: SearchDialogRequest): Modal => [
  () => import('../../search/simple-modal/simple-modal.component').then((module) => module.SimpleModalComponent),
  { data: request, panelClass: 'search-modal', ariaLabel: 'Search' },
];

export const confirmation = (data: ConfirmationPopupData): Modal => [
  () => import('../../kit/dialogs/confirmation-popup.component').then((module) => module.ConfirmationPopupComponent),
  { data, panelClass: 'confirmation-popup' },
];

/**
 * Called without an argument, it still gives options, with `data` undefined.
 */
export const signature = (data?: { readonly signature?: string }): Modal => [
  () => import('../../kit/forms/signature-popup.component').then((module) => module.SignaturePopupComponent),
  { data },
];
