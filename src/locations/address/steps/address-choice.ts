import type { AddressRecord } from '../../../core/models/address';

/** What the address steps tell their checkout. */
export interface AddressChoice {
  readonly address: AddressRecord;
  /** Whether the checkout goes on to the next step. */
  readonly advance: boolean;
}
