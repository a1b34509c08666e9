/*
 * Opens the offers of a product in a dialog and hands the given data on to it unchanged.
 */
import type { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { AddressRecord } from '../../core/models/address';
import type { Identifier } from '../../core/models/product';
import type { PreferredMerchant } from '../../core/rest/answers';
import type { ConnectedOption } from '../connected-options/connected-option';

/** A product whose offers are shown in a dialog, and what is known of the shopper's wishes. */
export interface OffersDialogData {
  readonly productId: Identifier;
  readonly entityId?: Identifier;
  readonly availableMerchants?: readonly PreferredMerchant[];
  readonly option?: ConnectedOption;
  readonly passedAddressObject?: AddressRecord;
}

/**
 * The component is imported only when the dialog opens, so its code is not loaded beforehand. The
 * width leaves 32px of the window free: a window of 1000px gives 968px, and from 1132px on it
 * stays at 1100px.
 */
export const openProductOffers = (dialogs: DialogOpener, data: OffersDialogData): Promise<unknown> =>
  dialogs.open(
    () =>
      import('./product-offers-wrapper-modal.component').then((module) => module.ProductOffersWrapperModalComponent),
    {
      data,
      ariaLabel: 'Offers of stores',
      panelClass: 'product-page-modal',
      width: 'min(1100px, calc(100vw - 32px))',
    },
  );
