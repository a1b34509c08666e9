import type { MerchantRecord } from '../../core/configuration/global-config';

/** The customer wants to go on in another store. The page around takes him there. */
export interface StoreSwitch {
  readonly merchant: MerchantRecord;
  /** The stores among which he could choose. */
  readonly otherMerchants: readonly (MerchantRecord | undefined)[];
}
