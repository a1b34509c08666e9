/*
 * Keeps the state of a product search and loads its pages one at a time. getItems starts a request
 * through searchCall, unless one is running or the list has ended, and then waits in outcome for
 * the result. load hands each answer to add or fail, which update the shared fields, and outcome
 * turns those into a resolved or rejected promise. reset raises `run`, and by that number load
 * recognises answers that belong to an abandoned list.
 */
import type { PagedRequest } from '../paged-request';
import { restClient } from '../published-client';
import type { Coordinates, Identifier, OfferType, Product, SearchPage, SearchParams } from '../records';

/** What is searched: a store, what is around a product or a barcode in a store, or the stores that serve a place. */
export type SearchTarget =
  | string
  | { readonly merchant: Identifier; readonly product: Identifier }
  | { readonly merchant: Identifier; readonly barcode: string }
  | Coordinates;

type Found = Product | readonly Product[];

/** One product search, page by page, with everything that it has found so far. */
export class Search {
  params: SearchParams;
  additional_properties: Readonly<Record<string, unknown>> = {};
  promo_banners: readonly unknown[] = [];
  endOfList = false;
  limit = 20;
  /**
   * Offset of the next page. It moves on only after a page with products, so a failed page is
   * asked for again.
   */
  skip = 0;
  items: Found[] = [];
  responses: SearchPage[] = [];
  busy = false;
  error = false;
  errorMsg?: unknown;

  /**
   * Settles when the latest request has been dealt with. It starts out resolved so that outcome
   * can await it at any time.
   */
  private page: Promise<void> = Promise.resolve();
  /** Grows when the list starts again, so that pages of the list before are not mixed in. */
  private run = 0;

  constructor(
    readonly initParams: SearchTarget,
    params?: SearchParams,
  ) {
    if (!initParams) throw new Error('Must Include initParams');
    // The object is kept, not copied, so orderBy writes its `order` into the caller's params.
    this.params = params ?? {};
  }

  /** Adds the next page. Resolves with whether the list has ended. */
  getItems(params?: SearchParams): Promise<boolean> {
    if (params) this.params = params;
    this.searchCall();
    return this.outcome();
  }

  searchCall(): void {
    if (this.busy || this.endOfList) return;
    // Built before busy is set: request() throws on a target it can't use, and a flag set earlier
    // would then never be cleared.
    const request = this.request().skip(this.skip).limit(this.limit);
    this.busy = true;
    this.error = false;
    this.page = this.load(request, this.run);
  }

  getResults(): Found[] {
    return this.items;
  }

  getResultByIndex(index: number): Found | undefined {
    return this.items[index];
  }

  /** The item with that id, or the list of items that holds it; an empty record when there is none. */
  getResult(id: Identifier): Found | Record<string, never> {
    // Compared as strings, so 2 finds an item with the id '2'. When several match, the one added
    // last is returned.
    const matches = (product: Product) => String(product.id) === String(id);
    const found = this.items.findLast((item) => (isList(item) ? item.some(matches) : matches(item)));
    return found ?? {};
  }

  lastResponse(): SearchPage | undefined {
    return this.responses.at(-1);
  }

  getErrorMsg(): unknown {
    return this.errorMsg;
  }

  getParams(): SearchParams {
    return this.params;
  }

  changeLimit(limit: number): void {
    this.limit = limit;
  }

  /** Starts the list again, for one view of the catalogue or for all. */
  reset(views?: string): void {
    // An answer still under way now carries an old number and is ignored. It won't clear busy
    // either, so that is done here.
    this.run++;
    this.endOfList = this.error = this.busy = false;
    this.items = [];
    this.skip = 0;
    this.getAllAdditionalProperties({ views: [views ?? ''] }).catch(() => undefined);
  }

  orderBy(field: string, direction: string): void {
    // Checked before the reset, so a wrong direction leaves the present list as it was.
    if (!/^(asc|desc)$/i.test(direction)) throw new Error('Direction Must be ASC or DESC');
    this.reset();
    this.params['order'] = `${field} ${direction}`;
    // The rejection is dropped because nobody awaits it here; the reason remains in error and
    // errorMsg.
    this.getItems().catch(() => undefined);
  }

  async getAllAdditionalProperties(params: SearchParams = {}): Promise<Readonly<Record<string, unknown>>> {
    const target = this.initParams;
    const store = typeof target === 'object' && 'merchant' in target ? target.merchant : target;
    const { data } = await restClient().products.getAdditionalProperties(store as Identifier, params);
    this.additional_properties = data.additional_properties;
    return this.additional_properties;
  }

  /**
   * Picks the endpoint by the shape of the target. A product wins over a barcode when both are
   * given, and an empty one counts as absent. These two lookups receive only the offer type, while
   * the other searches get all params.
   */
  private request(): PagedRequest<SearchPage> {
    const { products, merchants } = restClient();
    const target = this.initParams;
    const offerType = this.params['offer_type'] as OfferType | undefined;
    if (typeof target === 'string') return merchants.search(target, this.params);
    if (!('merchant' in target)) return products.search(target.lat, target.lng, this.params);
    if ('product' in target && target.product) return products.related(target.product, target.merchant, offerType);
    if ('barcode' in target && target.barcode) return products.by_barcode(target.barcode, target.merchant, offerType);
    throw new Error('initParams must name a product or a barcode beside the merchant');
  }

  /**
   * Never rejects: refusals and thrown errors both end in fail, and outcome reports them to each
   * waiting caller.
   */
  private async load(request: PagedRequest<SearchPage>, run: number): Promise<void> {
    try {
      const answer = await request.on();
      if (run !== this.run) return;
      if (answer.result === 0) this.add(answer.data);
      else this.fail(answer.errors);
    } catch (failure) {
      if (run === this.run) this.fail(failure);
    } finally {
      // After a reset the flag belongs to the newer request, so an outdated one must leave it
      // alone.
      if (run === this.run) this.busy = false;
    }
  }

  private add(page: SearchPage): void {
    if (!page.products?.length) {
      this.endOfList = true;
      // A page without products may still carry a product of its own, which callers reach through
      // lastResponse.
      if (page.product || page.in_stock_product) this.responses.push(page);
      return;
    }
    this.responses.push(page);
    this.items.push(
      ...(page.products.map((entry) => ('product' in entry && entry.product ? entry.product : entry)) as Product[]),
    );
    this.additional_properties = page.additional_properties ?? {};
    this.promo_banners = page.promo_banners ?? [];
    // Moves by the limit and not by the number received: 5 items at skip 40 with a limit of 20
    // lead to 60, where the empty page then ends the list.
    this.skip += this.limit;
  }

  private fail(reason: unknown): void {
    this.error = true;
    this.errorMsg = reason;
  }

  private async outcome(): Promise<boolean> {
    // A restart during the wait puts a new promise into `page` and sets busy again, so the loop
    // goes on until the newest request is done.
    do await this.page;
    while (this.busy);
    if (this.error) throw this.errorMsg;
    return this.endOfList;
  }
}

/**
 * Array.isArray alone doesn't narrow a readonly array out of the union, hence a guard with its own
 * type.
 */
const isList = (item: Found): item is readonly Product[] => Array.isArray(item);
