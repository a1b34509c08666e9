import type { PageLinkKind } from '../../kit/navigation/page-links';
import type { ConfirmedKind, PurchaseKind } from '../../shared/purchase-kinds';

const INVOICES = 'ORDER_HISTORY_INVOICES';

/** The list in the buyer's account that has this kind of purchase. Tickets and gift cards have none. */
export const PURCHASE_LISTS: Readonly<Record<PurchaseKind | ConfirmedKind, PageLinkKind | undefined>> = {
  products: 'ORDER_HISTORY_PRODUCTS',
  'gift-card': undefined,
  event: undefined,
  charge: INVOICES,
  invoice: INVOICES,
  'on-account-payment': INVOICES,
  'wine-club': 'ORDER_HISTORY_WINE_CLUB',
};
