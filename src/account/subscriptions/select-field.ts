import type { Address, AddressRecord } from '../../core/models/address';

/** What one can choose for a subscription, under the name that the server gives it. */
export interface SelectInputConfig {
  readonly label: string;
  readonly key: 'offer_type' | 'full_address' | 'payment_method' | 'limited_cycles' | 'addon_ids';
  readonly pickedOptionValue: string | number | undefined;
  readonly options: readonly {
    readonly value: string | number;
    readonly viewValue: string;
    /** It may stay, and can't be chosen. */
    readonly isOver?: boolean;
  }[];
  /** What follows from the choice. */
  readonly note?: string;
}

export type Picked = Partial<Record<SelectInputConfig['key'], string | number>>;

const PARTS = ['street_address', 'apt', 'city', 'state', 'zipcode'] as const;

/** Neighbours share a street, and towns share its name. */
export const isSamePlace = (one: AddressRecord | Address, other: AddressRecord | Address): boolean =>
  PARTS.every((part) => (one[part] ?? '') === (other[part] ?? ''));
