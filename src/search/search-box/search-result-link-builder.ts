/*
 * Makes a row with an address out of each suggestion in a preview, keywords first and then the
 * leading products. Keyword links and product tags pass through `shopUrl`, which encodes them and
 * picks the shop page, while a product's own address comes from its model. A missing preview gives
 * no rows.
 */
import { Product, type ProductRecord } from '../../core/models/product';
import type { KeywordRecord, SearchPreview } from '../../core/rest/answers/catalogue-answers';
import { SHOP_PAGE, onStoreSite } from '../../shared/store-pages';
import type { KeywordRow, ProductRow, SearchRow } from './search-preview';

const MOST_PRODUCTS = 5;

/** Turns what the server suggests into rows that lead somewhere. */
export class SearchResultLinkBuilder {
  constructor(
    private readonly shopPage: string | null | undefined,
    private readonly preview: SearchPreview | null | undefined,
  ) {}

  process(): SearchRow[] {
    return [...this.generateKeywords(), ...this.generateProducts()];
  }

  generateKeywords(): KeywordRow[] {
    // The type stands after the spread so that it wins over the record's. A keyword with both
    // category and brand is no brand, in keeping with its link.
    return (this.preview?.keywords ?? []).map((keyword) => ({
      ...keyword,
      type: !keyword.params?.basic_category && keyword.params?.brand ? 'brand' : keyword.type,
      url: this.keywordUrl(keyword),
    }));
  }

  generateProducts(): ProductRow[] {
    return (this.preview?.products ?? []).slice(0, MOST_PRODUCTS).map((record) => this.productRow(record));
  }

  private productRow(record: ProductRecord): ProductRow {
    const product = new Product(record);
    // The tags may come in nested lists; one level is flattened.
    const tags = product.productTags
      .flat()
      .map((tag) => ({ name: String(tag), url: this.shopUrl([['qz-query', tag]]) }));
    return { ...record, type: 'product', url: product.url, product, tags };
  }

  /**
   * The order decides: category, then brand, then properties, and the name as a plain search only
   * when none of these is there.
   */
  private keywordUrl({ name, params }: KeywordRecord): string {
    if (params?.basic_category) return this.shopUrl([['basic-category', params.basic_category[0]]]);
    if (params?.brand) return this.shopUrl([['brands', params.brand.name]]);
    const properties = Object.entries(params?.additional_properties ?? {});
    if (properties.length === 0) return this.shopUrl([['qz-query', name]]);
    return this.shopUrl(properties.map(([key, values]) => [key, values[0]]));
  }

  /**
   * A missing value leaves its key with nothing behind the equals sign, not the word `undefined`.
   */
  private shopUrl(pairs: readonly (readonly [string, unknown])[]): string {
    const query = pairs.map((pair) => pair.map((part) => encodeURIComponent(String(part ?? ''))).join('='));
    return `${this.shopPage || onStoreSite(`${SHOP_PAGE}/`)}?${query.join('&')}`;
  }
}
