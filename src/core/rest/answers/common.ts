/** What answers of several areas hold. */
export type { Identifier } from '../../models/product-record';

/** An answer of which only success or refusal counts. */
export type Done = unknown;

export interface Money {
  readonly cents: number;
  readonly currency: string;
  /** The same amount in currency units. */
  readonly units: number;
}

/** One line of a price summary, ready to be shown. */
export interface PriceDescriptor {
  readonly key?: string;
  readonly title: string;
  readonly value: string;
}

/** Something that the page does when asked to, by its name in the table of actions. */
export interface ActionRecord {
  readonly type: string;
  readonly params?: Readonly<Record<string, unknown>> | null;
}

/** A store, a business or a person as a purchase names it. */
export interface Party {
  readonly name?: string;
  readonly email?: string | null;
  readonly phone_number?: string | null;
  readonly full_address?: string | null;
}
