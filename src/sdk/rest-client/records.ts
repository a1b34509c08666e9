import type { Identifier } from '../../shared/identifier';
import type { OfferType } from '../../shared/offer-types';

/**
 * Records that the server sends to and takes from the older client, under the server's own names. They are plain data
 * and have nothing to do with the models of the same names that the elements use.
 */
export type { Identifier, OfferType };
/** The card processor's name for a stored card. */
export type CreditCardToken = string;

export interface Entity {
  readonly id: Identifier;
  readonly type: string;
}

export interface Coordinates {
  readonly lat: number;
  readonly lng: number;
}

export interface Address {
  id?: Identifier;
  state?: string;
  city?: string;
  street_address?: string;
  /** The older name of `street_address`. */
  street?: string;
  zipcode?: string | number;
  apt?: string;
  /** The default address of its kind. */
  default?: boolean;
  /** A delivery address that is the billing address as well. */
  default_billing_address?: boolean;
  [key: string]: unknown;
}

export interface CustomerInfo {
  readonly id?: Identifier;
  readonly name?: string;
  readonly image?: string | null;
  readonly phone_number?: string | null;
  readonly date_of_birth?: string | null;
  readonly address?: Address;
  readonly addresses?: readonly Address[];
  readonly billing_addresses?: readonly Address[];
  readonly default_address?: Address | null;
  readonly billing_address?: Address | null;
}

export interface CreditCard {
  readonly token: CreditCardToken;
  readonly bin?: string;
  readonly card_type?: string;
  readonly expiration_month?: string | number;
  readonly expiration_year?: string | number;
  readonly last_4?: string | number;
  readonly image_url?: string;
  readonly default?: boolean;
}

export interface CustomerUser {
  readonly id: Identifier;
  readonly email: string;
  readonly customer_info?: CustomerInfo;
  readonly credit_cards?: readonly CreditCard[];
  /** The card processor's own record of the customer. */
  readonly full_info?: { readonly Phone?: string; readonly Address?: readonly Address[] };
}

/** What a transaction needs to know of the customer. */
export interface UserDetails {
  /** Authorises the card processor's fields for this customer. */
  readonly Token?: string;
  readonly customer_user: CustomerUser;
}

export interface CustomerAnswer {
  readonly customer_user: CustomerUser;
  /** The card that the request stored. */
  readonly new_card?: CreditCard;
}

export interface MerchantAppUser {
  readonly id?: Identifier;
  readonly name?: string;
  readonly email?: string;
  readonly phone?: string;
  readonly merchant?: { readonly merchant?: { readonly id: Identifier }; readonly [key: string]: unknown };
}

export interface DistributorUser {
  readonly id: Identifier;
  readonly name?: string;
  readonly email?: string;
  readonly phone?: string;
}

export interface Order {
  readonly offer_type?: OfferType | (string & {});
  /** In percent. */
  readonly tip?: number;
  readonly products?: readonly {
    readonly product: {
      readonly product_id: string;
      readonly merchant_id: string;
      readonly price: number;
      readonly quantity: number;
    };
  }[];
  readonly [key: string]: unknown;
}

export interface SuccessfulOrder {
  readonly order: {
    readonly id: string;
    /** Without tax and tip. */
    readonly subtotal_amount?: number;
    readonly tax_amount?: number;
    readonly tip_amount?: number;
    readonly transaction_id?: string;
    readonly type?: OfferType;
  };
  readonly user?: {
    readonly id: Identifier;
    readonly name?: string;
    readonly phone?: string;
    readonly delivery_address?: Address;
  };
  readonly customer_user?: CustomerUser;
}

export interface ProductPictures {
  readonly original?: string;
  readonly large?: string;
  readonly medium?: string;
  readonly small?: string;
  readonly thumbnail?: string;
}

export interface ProductOffer {
  readonly merchant_id: string;
  readonly price: number;
  readonly quantity: number;
  /** Estimated time until the customer has the product. */
  readonly eta?: number;
  readonly full_address?: string;
}

export interface Product {
  readonly id: string;
  readonly name: string;
  readonly additional_properties?: Readonly<Record<string, unknown>>;
  readonly basic_category?: readonly string[];
  readonly producer?: string;
  readonly description?: string;
  readonly images?: { readonly primary?: ProductPictures; readonly more_images?: readonly ProductPictures[] };
  readonly size?: { readonly quantity?: number; readonly measure?: string };
  readonly summary?: string;
  readonly tags?: readonly string[];
  readonly views?: readonly string[];
  readonly merchants?: Readonly<Partial<Record<OfferType, ProductOffer>>>;
  readonly [key: string]: unknown;
}

export interface CartItem {
  readonly id: string;
  readonly option?: Readonly<Record<string, unknown>>;
  readonly quantity: number;
}

/** What narrows a product search; every key is optional. */
export interface SearchParams {
  /** The greatest distance from a store whose offers count. */
  radius?: number;
  text?: string;
  name?: string;
  names?: readonly string[];
  ids?: readonly string[];
  basic_category?: string;
  views?: string | readonly string[];
  tag?: string;
  tags?: string | readonly string[];
  [key: string]: unknown;
}

export interface SearchPreviewParams extends SearchParams {
  offer_type: OfferType | (string & {});
}

export interface SearchPage {
  readonly products?: readonly (Product | { readonly product: Product })[];
  readonly additional_properties?: Readonly<Record<string, unknown>>;
  readonly promo_banners?: readonly unknown[];
  readonly product?: Product;
  readonly in_stock_product?: Product;
}

export interface Merchant {
  readonly id: Identifier;
  readonly name?: string;
  readonly address?: {
    readonly full_address?: string;
    /** Longitude first. */
    readonly location?: { readonly coordinates?: readonly [number, number] };
  };
  readonly app_info?: { readonly unified_link?: string; readonly [key: string]: unknown };
  readonly [key: string]: unknown;
}

export interface MerchantMessage {
  readonly active?: boolean;
  readonly [key: string]: unknown;
}

/** What the platform keeps about a page of a merchant's site. */
export interface UrlData {
  readonly widget_input: {
    readonly url: string;
    readonly last_update?: string;
    readonly created_at?: string;
    readonly hits?: number;
    readonly data?: Readonly<Record<string, unknown>>;
  };
}

export interface WidgetManifest {
  /** Address of the script that builds the widget. */
  readonly entry_point: string;
}

export interface LocationData {
  readonly latitude: number;
  readonly longitude: number;
  readonly [key: string]: unknown;
}

/** A content container as pages and app screens show it. */
export type ContainerRecord = Readonly<Record<string, unknown>>;

/** "Now", or a window. */
export type DeliveryTime = 'Now' | { readonly start: string; readonly end: string };
