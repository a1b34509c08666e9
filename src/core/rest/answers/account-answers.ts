import type { MerchantRecord } from '../../../shared/global-config';
import type { AddressRecord } from '../../models/address';
import type { ActionRecord, Identifier } from './common';

/** What a customer gives to friends, so that both get something. */
export interface ReferralCoupon {
  /** The code that friends enter. */
  readonly coupon_name?: string;
  readonly invite_message?: string;
}

/** What a store owes a customer. */
export interface MerchantRelatedInfo {
  readonly store_credits?: number;
  readonly payment_credits?: number;
  readonly overall_credits?: number;
  readonly referral_coupon?: ReferralCoupon | null;
}

export interface StoreCreditsHistory {
  readonly histories: readonly {
    readonly value_diff: number;
    readonly message?: string;
    readonly value: number;
    readonly created_at: string;
  }[];
}

export interface MerchantMessage {
  readonly title?: string;
  readonly body?: string;
  readonly image_url?: string | null;
  readonly start_date?: string;
  readonly active?: boolean;
  readonly actions?:
    | readonly {
        readonly title?: string;
        /** "<target>.<action name>"; the target counts for nothing. */
        readonly callback?: string;
        readonly params?: ActionRecord['params'];
      }[]
    | null;
}

export interface MerchantMessages {
  readonly messages: readonly MerchantMessage[];
}

export interface AddressBook {
  readonly addresses: readonly AddressRecord[];
  readonly new_address?: AddressRecord;
}

export interface SignUpAvailability {
  readonly sign_up_availability?: boolean;
  readonly should_show_reminder?: boolean;
  readonly require_password_reset?: boolean;
}

export interface UnifiedSignup {
  readonly signup_elements?: unknown;
  readonly signup_state?: unknown;
}

export interface NotificationPreferences {
  readonly promotional_channels?: readonly string[] | null;
  readonly topics?: readonly { readonly tag: string; readonly name: string; readonly subscribed: boolean }[];
}

export interface EntityInfo {
  readonly merchant_signup_validation_method?: string;
  readonly merchant_signup_require_address?: boolean;
}

/** Somebody who buys for a business, as its list has him. The names of some fields depend on who asks. */
export interface ListedUser {
  readonly id: Identifier;
  readonly image?: string | null;
  readonly user_name?: string | null;
  readonly name?: string | null;
  readonly user_email?: string | null;
  readonly email?: string | null;
  readonly user_phone?: string | null;
  readonly phone_number?: string | null;
  readonly user_role_name?: string | null;
  readonly role?: string | null;
  readonly confirmed_at?: string | null;
  readonly confirmation_sent_at?: string | null;
  readonly last_sign_in_at?: string | null;
  readonly signed_in_to_target?: boolean;
  /** The same for the shop that asks, where they are known. */
  readonly entity_metadata?: {
    readonly user_confirmed_at?: string | null;
    readonly user_confirmation_sent_at?: string | null;
    readonly user_last_sign_in_at?: string | null;
    readonly user_sign_in_count?: number | null;
  } | null;
}

/** One of them in detail. */
export interface SingleUser extends ListedUser {
  readonly date_of_birth?: string | null;
}

/** Stores that may be the one for which somebody signs up, or a sentence once the account is made. */
export type WholesaleSignUp = string | { readonly merchants: readonly MerchantRecord[] };

export interface UserList {
  readonly user_count: number;
  readonly users: readonly ListedUser[];
}

/** Somebody who buys for a business, with his rights there. */
export interface BusinessUser {
  readonly id: Identifier;
  readonly name?: string | null;
  readonly email?: string | null;
  readonly phone?: string | null;
  readonly last_sign_in_at?: string | null;
  readonly permissions?: unknown;
  readonly user_permissions_role?: Partial<Role> | null;
  readonly entity_metadata?: {
    readonly notification_settings?: { readonly promotional_channels?: readonly string[] | null } | null;
  } | null;
  readonly merchant?: object | null;
  readonly associated_merchants?: readonly object[] | null;
}

export interface Role {
  readonly id: Identifier;
  readonly name: string;
}

export interface IdentityBarcode {
  readonly enabled?: boolean;
  /** By the app's bundle id. */
  readonly app_barcode?: Readonly<
    Record<string, { readonly image?: string; readonly raw?: { readonly data?: string } } | undefined>
  >;
}

export interface PaymentSessionParams {
  readonly adyen_session_params?: Readonly<Record<string, unknown>> | null;
  readonly braintree_session_params?: { readonly client_token?: string } | null;
  readonly stripe_publishable_key?: string | null;
}
