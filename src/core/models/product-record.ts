import type { Identifier } from '../../shared/identifier';

/** Products, their options and what belongs to them, as the server sends them. */
export type { Identifier };

export interface StockUnit {
  readonly unit_name?: string | null;
  readonly plural_unit_name?: string | null;
  /** How many base units (bottles, say) it holds. */
  readonly num_of_base_units?: number;
  readonly base_unit_name?: string | null;
  readonly [key: string]: unknown;
}

export interface UnitOfMeasure extends StockUnit {
  readonly quantity?: number;
}

export interface ModifierInput {
  readonly key?: string;
  readonly title?: string;
  readonly value?: string;
  readonly placeholder?: string;
  readonly hint?: string;
}

/** Something done to a product for a fee, such as an engraving. */
export interface ProductModifier {
  readonly id: Identifier;
  readonly key?: string;
  readonly title?: string;
  readonly fee?: number | string;
  readonly selector_id?: Identifier | null;
  readonly selector_title?: string;
  readonly is_default?: boolean;
  readonly modifier_inputs?: readonly ModifierInput[] | null;
}

export interface OptionSize {
  readonly quantity?: number | string;
  readonly measure?: string;
  readonly unit?: string;
  readonly pack?: number | string;
}

export interface OptionParams {
  readonly size?: OptionSize;
  readonly barcode?: unknown;
  readonly text?: string;
  readonly vintage?: string | number;
  readonly [key: string]: unknown;
}

export interface BadgeIcon {
  readonly group_name?: string;
  readonly mini_badge_html?: string;
  readonly badge_html?: string;
  readonly [key: string]: unknown;
}

export interface ProductListInfo {
  readonly metadata?: Readonly<Record<string, number>> | null;
  readonly stock_unit?: StockUnit;
  readonly quantity?: number;
}

export interface OptionDisplayData {
  readonly name?: string | null;
  readonly description?: string | null;
  readonly subtitle?: string;
  readonly images?: ProductImages;
}

export interface ProductImages {
  readonly primary?: Readonly<Record<string, string>>;
  readonly more_images?: readonly Readonly<Record<string, string>>[];
}

export interface StaffPick {
  readonly pick: true;
  readonly description: string | undefined;
}

/** A size or pack of a product at one store. */
export interface ProductOptionRecord {
  readonly option_id?: Identifier;
  readonly product_id?: Identifier;
  readonly merchant_id?: Identifier;
  readonly option_str?: string;
  readonly default_option?: boolean;
  readonly price?: number | null;
  readonly original_price?: number | null;
  readonly estimated_price?: number;
  /** Stock on hand, in base units. */
  readonly quantity?: number;
  readonly max_purchase_quantity?: number | null;
  readonly stock_unit?: StockUnit;
  readonly units_of_measure?: readonly UnitOfMeasure[] | null;
  readonly product_lists_info?: Readonly<Record<string, ProductListInfo>> | null;
  readonly past_purchase?: unknown;
  readonly staff_pick?: boolean;
  readonly staff_pick_description?: string;
  readonly product_badges?: unknown;
  readonly product_badge_icons?: readonly BadgeIcon[] | null;
  readonly badge?: { readonly value?: unknown; readonly [key: string]: unknown } | null;
  readonly product_modifiers?: readonly ProductModifier[] | null;
  readonly selected_product_modifiers?: readonly ProductModifier[] | null;
  readonly option_display_data?: OptionDisplayData | null;
  readonly additional_properties?: Readonly<Record<string, unknown>> | null;
  readonly rich_properties?: readonly unknown[] | null;
  readonly preorder_details?: Readonly<Record<string, unknown>> | null;
  readonly option_params?: OptionParams | null;
  readonly original_option_params?: Readonly<Record<string, unknown>> | null;
  readonly stock_components?: readonly unknown[] | null;
  readonly store_specific_tags?: readonly string[] | null;
  /** How far up the platform places the option; views of the best ones are counted. */
  readonly ostrel_rank?: number;
  /** Months, besides this one, for which there are prices. */
  readonly available_price_periods?: Readonly<Record<string, unknown>> | null;
  readonly product_url_path?: string;
  readonly product_url?: string;
}

/** A store that sells the product. */
export interface StoreEntry {
  readonly merchant_id?: Identifier;
  readonly merchant_name?: string;
  readonly full_address?: string;
  readonly coordinates?: readonly number[];
  readonly product_options?: readonly ProductOptionRecord[] | null;
  readonly [key: string]: unknown;
}

export type StoredItemAction = 'put_in_storage' | 'release_from_storage' | '';

/** What a record says about the product itself, whatever the option. */
export interface ProductFields {
  readonly id?: Identifier;
  readonly merchants?: readonly StoreEntry[] | null;
  readonly images?: ProductImages;
  readonly views?: readonly string[] | null;
  readonly basic_category?: string | readonly string[] | null;
  readonly additional_properties?: Readonly<Record<string, unknown>> | null;
  readonly product_url_path?: string;
  /** Its pictures come in a further size, "larger". */
  readonly is_enriched?: boolean;
  readonly product_rating?: number;
  readonly number_of_product_ratings?: number;
  /** 0 in any form: the product is shown, but not offered for the cart. */
  readonly show_add_to_cart?: unknown;
  readonly ordering_status_metadata?: Readonly<Record<string, number>> | null;
  readonly is_in_stock_product?: boolean | number;
  readonly spoOption?: ProductOptionRecord;
  readonly product_modifiers?: readonly ProductModifier[] | null;
  readonly cart_id?: Identifier;
  readonly estimated_price?: number;
  readonly original_price?: number | null;
  readonly estimated_total_price?: number;
  readonly original_total_price?: number | null;
  readonly error_message?: string | null;
}

/**
 * What the shopper settles for one line of a cart, beside the option and its modifiers.
 *
 * Code that copies lines is held to `EveryChoice`: a choice that is added here does not compile until each of these
 * places carries it on, or says that it leaves it out.
 */
export interface LineChoices {
  quantity?: number;
  stock_unit?: StockUnit;
  stored_item_action?: StoredItemAction | null;
}

export type EveryChoice<LeftOut extends keyof LineChoices = never> = Readonly<
  Record<Exclude<keyof LineChoices, LeftOut>, unknown> & Record<string, unknown>
>;

/** What screens assign to a product after it was made. */
export interface LiveProductFields extends LineChoices {
  option?: ProductOptionRecord;
  merchant_id?: Identifier;
  cart_type?: Identifier;
  customer_favorite?: boolean;
  shipping_availability?: string;
  history_count?: number;
}

export interface ProductRecord extends ProductFields, Readonly<LiveProductFields> {
  readonly name?: string;
  readonly description?: string;
  readonly price?: number;
  /** The product's own texts and price in the record of a `Product`. */
  readonly _name?: string;
  readonly _description?: string;
  readonly _price?: number;
}

/** A row of an order or of the customer's storage. */
export interface StoredProductOptionRow {
  readonly product?: ProductRecord;
  readonly option?: ProductOptionRecord;
  readonly price?: number;
  readonly original_price?: number;
  readonly ordering_status_metadata?: Readonly<Record<string, number>> | null;
  readonly stock_unit?: StockUnit;
  readonly quantity?: number;
  readonly stored_item_action?: StoredItemAction | null;
  /** The extras that were bought with it. Its price holds them. */
  readonly product_modifiers?: readonly Partial<ProductModifier>[] | null;
}
