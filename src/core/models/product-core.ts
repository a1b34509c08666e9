import { untracked } from '@angular/core';
import { recordModel } from '../../shared/record-model';
import { storeOrigin } from '../../shared/store-pages';
import { liveMembers } from '../state/live-members';
import { ignoreAssignments } from './derived-members';
import { chooseOption, storeOf } from './option-choice';
import { productAddress } from './product-address';
import type {
  EveryChoice,
  Identifier,
  LiveProductFields,
  OptionDisplayData,
  ProductFields,
  ProductOptionRecord,
  ProductRecord,
  StoreEntry,
} from './product-record';
import { sameId } from './same-id';
import { withSoundStocks } from './stock';

/** The option's own texts and price come first, so those of the record stand under other names. */
interface CoveredFields {
  readonly _name?: string;
  readonly _description?: string;
  readonly _price?: number;
  readonly _originURL?: string;
}

const liveFieldsOf = (record: ProductRecord, optionId?: Identifier): LiveProductFields =>
  ({
    option: record.option ?? chooseOption(record, optionId),
    merchant_id: record.merchant_id,
    quantity: record.quantity,
    stock_unit: record.stock_unit,
    stored_item_action: record.stored_item_action,
    cart_type: record.cart_type,
    customer_favorite: record.customer_favorite,
    shipping_availability: record.shipping_availability,
    history_count: record.history_count,
  }) satisfies EveryChoice;

/** The record behind a product, and which of its options is current. */
export class ProductCore extends recordModel<ProductFields & LiveProductFields & CoveredFields>() {
  static {
    ignoreAssignments(this.prototype);
  }

  /** With a record that names its option, that option stays; otherwise the wanted one is looked for. */
  constructor(record: ProductRecord | ProductCore, optionId?: Identifier) {
    const fields = untracked<ProductRecord>(() => withSoundStocks({ ...record }));
    const live = liveFieldsOf(fields, optionId);
    const own: Record<string, unknown> = {};
    for (const [field, value] of Object.entries(fields)) if (!(field in live)) own[field] = value;
    own['_name'] = fields.name || fields._name;
    own['_description'] = fields.description || fields._description;
    own['_price'] = fields.price || fields._price;
    own['_originURL'] = storeOrigin();
    super(own);
    liveMembers(this as LiveProductFields, live);
  }

  /** Makes the wanted option current, or else the store's default one. */
  loadProductOption(optionId?: Identifier): void {
    this.option = chooseOption(this, optionId);
  }

  getSelectedMerchant(): StoreEntry | undefined {
    return storeOf(this);
  }

  /** Takes the product from another store, with that store's default option. */
  setMerchantId(id: Identifier): void {
    if (sameId(id, this.merchant_id)) return;
    this.merchant_id = id;
    // The cart of the former store is not the one that the product goes into now.
    this.cart_type = undefined;
    this.loadProductOption();
  }

  offersFrom(merchantId: Identifier): StoreEntry | undefined {
    return this.merchants?.find(({ merchant_id }) => sameId(merchant_id, merchantId));
  }

  get currentOptionId(): Identifier | undefined {
    return this.option?.option_id;
  }

  get merchantOptions(): readonly ProductOptionRecord[] {
    return this.merchants?.[0]?.product_options ?? [];
  }

  get optionIds(): (Identifier | undefined)[] {
    return this.merchantOptions.map(({ option_id }) => option_id);
  }

  get hasMoreThanOneOption(): boolean {
    return this.merchantOptions.length > 1;
  }

  get optionDisplayData(): OptionDisplayData {
    return this.option?.option_display_data ?? {};
  }

  get name(): string | undefined {
    return this.optionDisplayData.name ?? this._name;
  }

  get description(): string | undefined {
    return this.optionDisplayData.description ?? this._description;
  }

  get subtitle(): string | undefined {
    return this.optionDisplayData.subtitle;
  }

  get additionalProperties(): Readonly<Record<string, unknown>> {
    return this.option?.additional_properties ?? {};
  }

  get hasAdditionalProperties(): boolean {
    return Object.keys(this.additionalProperties).length > 0;
  }

  get richProperties(): readonly unknown[] {
    return this.option?.rich_properties ?? [];
  }

  get preOrderDetails(): Readonly<Record<string, unknown>> {
    return this.option?.preorder_details ?? {};
  }

  /** Whether the store has to order it first. */
  get isSpecialOrder(): boolean {
    const { till_available, available_text } = this.preOrderDetails;
    return Boolean(till_available || available_text);
  }

  get productTags(): unknown[] {
    return [...[this.basic_category ?? []].flat(), ...Object.values(this.additional_properties ?? {})];
  }

  get originURL(): string | undefined {
    return this._originURL;
  }

  get url(): string | undefined {
    return productAddress(this, this.originURL);
  }

  /** The product as plain data, with the texts that it has of its own. */
  override toJSON(): ProductRecord {
    return { ...(this as ProductRecord), name: this._name, description: this._description };
  }
}
