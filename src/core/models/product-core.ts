import { type WritableSignal, signal, untracked } from '@angular/core';
import { ignoreAssignments } from './derived-members';
import { chooseOption, storeOf } from './option-choice';
import { productAddress } from './product-address';
import type {
  Identifier,
  LiveProductFields,
  OptionDisplayData,
  ProductFields,
  ProductOptionRecord,
  ProductRecord,
  StoreEntry,
} from './product-record';
import { sameId } from './same-id';

const LIVE_FIELDS: ReadonlySet<string> = new Set<keyof LiveProductFields>([
  'option',
  'merchant_id',
  'quantity',
  'stock_unit',
  'stored_item_action',
  'cart_type',
  'customer_favorite',
  'shipping_availability',
  'history_count',
]);

/** The option's own texts and price come first, so those of the record stand under other names. */
const COVERED_FIELDS: Readonly<Record<string, string>> = {
  name: '_name',
  description: '_description',
  price: '_price',
};

// The record's fields stand on the product under their own names; the constructor copies them.
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export interface ProductCore extends ProductFields, LiveProductFields {}

/** The record behind a product, and which of its options is current. */
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class ProductCore {
  /**
   * The live fields are members of each product itself, so that a spread or a deep copy takes them along. They share
   * one signal, since a page may hold a thousand products.
   */
  static readonly #liveMembers = Object.fromEntries(
    Array.from(LIVE_FIELDS, (name) => [
      name,
      {
        configurable: true,
        enumerable: true,
        get(this: ProductCore): unknown {
          return Reflect.get(this.#live(), name);
        },
        set(this: ProductCore, value: unknown): void {
          const before = untracked(this.#live);
          if (!Object.is(Reflect.get(before, name), value)) this.#live.set({ ...before, [name]: value });
        },
      },
    ]),
  );

  static {
    ignoreAssignments(this.prototype);
  }

  readonly #live: WritableSignal<LiveProductFields>;
  declare readonly _name?: string;
  declare readonly _description?: string;
  declare readonly _price?: number;
  declare readonly _originURL: string;

  /** With a record that names its option, that option stays; otherwise the wanted one is looked for. */
  constructor(record: ProductRecord | ProductCore, optionId?: Identifier) {
    const live: Record<string, unknown> = {};
    const own: Record<string, unknown> = {};
    for (const [name, value] of Object.entries(record)) {
      const cover = COVERED_FIELDS[name];
      if (cover) {
        if (value) own[cover] ??= value;
      } else if (LIVE_FIELDS.has(name)) live[name] = value;
      else if (!(name in this) && typeof value !== 'function') own[name] = value;
    }
    Object.assign(this, own, { _originURL: window.location.origin });
    this.#live = signal<LiveProductFields>(live);
    Object.defineProperties(this, ProductCore.#liveMembers);
    if (!live['option']) this.#live.set({ ...live, option: chooseOption(this, optionId) });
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

  get productTags(): unknown[] {
    return [...[this.basic_category ?? []].flat(), ...Object.values(this.additional_properties ?? {})];
  }

  get originURL(): string {
    return this._originURL;
  }

  get url(): string | undefined {
    return productAddress(this, this.originURL);
  }

  /** The product as plain data, with the texts that it has of its own. */
  toJSON(): ProductRecord {
    return { ...(this as ProductRecord), name: this._name, description: this._description };
  }
}
