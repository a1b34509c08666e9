import type { MerchantRecord } from '../../shared/merchant-record';

/** A store as the screens of this room have it, from the configuration and from lists of several sources. */
export interface StoreRecord extends MerchantRecord {
  /** Set where a list was made from several sources. Some of them write "pickup". */
  readonly offer_types?: readonly string[];
  /** It sells through the platform. */
  readonly is_integrated?: boolean;
}
