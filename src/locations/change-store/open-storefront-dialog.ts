import type { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { Product } from '../../core/models/product';
import type { Identifier } from '../../core/models/product-record';

/** What is being bought when the store turns out not to have all of it. */
export interface RefusedCheckout {
  readonly items: readonly Product[];
  readonly merchant: { readonly id?: Identifier; readonly name?: string };
  readonly offer_type?: string;
  readonly address?: { readonly full_address?: string | null } | null;
}

/** Shows which products the store lacks, and offers ways to go on. Settles when the dialog closes. */
export const openStorefrontDialog = (dialogs: DialogOpener, checkoutData: RefusedCheckout): Promise<unknown> =>
  dialogs.open(
    () => import('./storefront-dialog-wrapper.component').then((module) => module.StorefrontDialogWrapperComponent),
    {
      data: { checkoutData },
      width: 'min(615px, calc(100vw - 32px))',
      panelClass: 'checkout-oos-storefront-dialog-wrapper',
      ariaLabel: 'Missing Products',
    },
  );
