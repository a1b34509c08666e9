const PURCHASED = 'Purchase_inPanel';

/** Something was bought, or a bill paid, in a panel over this page, which was not left for it. */
export const tellOfPurchase = (): boolean => window.dispatchEvent(new CustomEvent(PURCHASED));

/** What the page shows of orders and bills may have changed. */
export const hearOfPurchase = (act: () => void, signal: AbortSignal): void =>
  window.addEventListener(PURCHASED, act, { signal });
