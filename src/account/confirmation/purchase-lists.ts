import type { PageLinkKind } from '../../kit/navigation/page-links';

const INVOICES = 'ORDER_HISTORY_INVOICES';

const LISTS: Readonly<Partial<Record<string, PageLinkKind>>> = {
  products: 'ORDER_HISTORY_PRODUCTS',
  charge: INVOICES,
  invoice: INVOICES,
  'on-account-payment': INVOICES,
  'wine-club': 'ORDER_HISTORY_WINE_CLUB',
};

/** The list in the buyer's account that has this kind of purchase. Tickets and gift cards have none. */
export const purchaseList = (context: string | null | undefined): PageLinkKind | undefined => LISTS[context ?? ''];
