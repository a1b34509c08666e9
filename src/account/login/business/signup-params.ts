import type { Identifier } from '../../../core/models/product';

/** What somebody says of himself and his store, under the server's names. The form's fields have the same ones. */
export interface SignupParams {
  readonly first_name?: string;
  readonly last_name?: string;
  readonly email?: string;
  readonly phone_number?: string;
  readonly password?: string;
  readonly password_confirmation?: string;
  readonly external_account_id?: string;
  readonly license_number?: string;
  readonly distributor_id?: Identifier;
  /** The server lists stores that may be his, in place of making one at once. */
  readonly list_possible_merchants?: unknown;
  readonly address?: string;
  /** What is wanted of each of those stores. */
  readonly only_fields?: readonly string[];
}
