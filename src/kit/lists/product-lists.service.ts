import { Injectable, inject, signal } from '@angular/core';
import { BehaviorSubject, Observable } from 'rxjs';
import { errorText } from '../../shared/error-text';
import { ElementActionsService } from '../actions/element-actions.service';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { CustomerModel } from '../../core/models/customer';
import type { ProductListName, ProductListStatus } from '../../core/rest/answers/catalogue-answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { liveRecord } from '../../core/state/live-record';
import { CustomerTurns } from '../state/customer-turns';
import { overBack } from '../state/over-back';
import { OwnMarks } from './own-marks';

type ProductId = string | number | undefined;

interface ListedProduct {
  readonly id?: string | number;
  customer_favorite?: boolean;
}

const FAVORITES = 'favorites';

/** The customer's lists of products: favourites, saved for later, and those with names of his own. */
@Injectable({ providedIn: 'root' })
export class ProductListsService {
  readonly DEFAULT_PRODUCT_LISTS: readonly string[] = [FAVORITES, 'saved_for_later'];

  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly actions = inject(ElementActionsService);
  private readonly marks = inject(OwnMarks);
  private readonly turns = inject(CustomerTurns);

  private readonly currentLists = signal<readonly ProductListName[]>([]);
  private readonly publishedLists = new BehaviorSubject<readonly ProductListName[]>([]);

  /** In which lists each product is. Screens keep these arrays and follow their changes, so they are never replaced. */
  productStatus = new Map<ProductId, ProductListStatus[]>();
  /** The requests of those statuses, so that each product is asked for once. */
  private statusLoads = new Map<ProductId, Promise<ProductListStatus[]>>();

  initialLoad = true;
  /** Customers announce themselves several times while a page starts; their lists are asked for once. */
  private isLoading = false;
  customer: CustomerModel | undefined;
  /** Whose lists these are. */
  private turn = 0;

  constructor() {
    inject(CustomerManager).follow((customer) => this.customerUpdated(customer), true);
  }

  get lists(): readonly ProductListName[] {
    return this.currentLists();
  }

  /** The current lists at once, and every later change. */
  getListsObservable(): Observable<readonly ProductListName[]> {
    return this.publishedLists.asObservable();
  }

  async productListsStatus(productId: ProductId): Promise<ProductListStatus[] | undefined> {
    const entity = this.config.actualEntity;
    if (!entity) return undefined;
    this.forgetOthers();
    const known = this.statusLoads.get(productId);
    if (known) return known;

    const loads = this.statusLoads;
    const statuses = this.statusesOf(productId);
    const load = this.vornNet.getProductItemLists(entity.type, entity.id, productId).then((answer) => {
      // What the customer changed in the meantime is newer than the answer.
      const missing = answer.filter(({ list_name }) => !statuses.some((status) => status.list_name === list_name));
      statuses.push(...missing.map((status) => liveRecord(status)));
      return statuses;
    });
    loads.set(productId, load);
    load.catch(() => loads.delete(productId));
    return load;
  }

  isProductInLists(statuses: readonly ProductListStatus[] | undefined): boolean {
    return statuses?.some((status) => status.in_list) ?? false;
  }

  async updateProductListItem(product: ListedProduct, add: boolean, listName: string): Promise<unknown> {
    const entity = this.config.actualEntity;
    const isHeart = listName === FAVORITES;
    if (isHeart) this.marks.noteFavorite(product.id, add, false);
    try {
      const answer = await overBack(async () => {
        // On the page from which he comes back, he may have changed his mind.
        if (isHeart) add = this.marks.lastHeart(product.id) ?? add;
        return this.vornNet.updateProductListItem(entity?.type ?? '', entity?.id, product, add, listName);
      });
      if (isHeart) {
        product.customer_favorite = add;
        this.marks.noteFavorite(product.id, add);
      }
      this.updateListStatus(listName, add, product.id);
      return answer;
    } catch (failure) {
      if (isHeart) this.marks.noteFavorite(product.id, !add);
      this.actions.showMessage('Error', errorText(failure));
      throw failure;
    }
  }

  async deleteProductList(listName: string): Promise<void> {
    const entity = this.config.actualEntity;
    const remaining = await this.vornNet.deleteProductList(entity?.type ?? '', entity?.id, listName);
    for (const statuses of this.productStatus.values()) {
      const status = statuses.find(({ list_name }) => list_name === listName);
      if (status) status.in_list = false;
    }
    this.publish(remaining);
  }

  private customerUpdated(customer: CustomerModel): void {
    this.customer = customer;
    this.forgetOthers();
    if (!customer.isLoggedIn || !this.initialLoad || this.isLoading) return;
    this.isLoading = true;
    const entity = this.config.actualEntity;
    const session = this.statusLoads;
    this.vornNet.getOwnerProductLists(entity?.type ?? '', entity?.id).then(
      (lists) => {
        // The lists of somebody who has signed out since are nobody's business.
        if (session !== this.statusLoads) return;
        this.initialLoad = this.isLoading = false;
        this.publish(lists);
      },
      // The next change of the customer tries again.
      () => (this.isLoading = false),
    );
  }

  /** Screens ask for the lists of a new customer, or of his next business, before everybody has heard of him. */
  private forgetOthers(): void {
    const turn = this.turns.count();
    if (turn === this.turn) return;
    this.turn = turn;
    this.initialLoad = true;
    this.isLoading = false;
    this.publish([]);
    this.productStatus = new Map();
    this.statusLoads = new Map();
  }

  /** Takes note of what the server has done. */
  updateListStatus(listName: string, inList: boolean, productId: ProductId): void {
    const isDefault = this.DEFAULT_PRODUCT_LISTS.includes(listName);
    const statuses = isDefault ? this.statusesOf(productId) : this.productStatus.get(productId);
    const status = statuses?.find(({ list_name }) => list_name === listName);
    if (status) status.in_list = inList;
    else statuses?.push(liveRecord({ list_name: listName, in_list: inList }));

    const isKnown = isDefault || this.lists.some(({ list_name }) => list_name === listName);
    if (!isKnown) this.publish([...this.lists, { list_name: listName }]);
  }

  private statusesOf(productId: ProductId): ProductListStatus[] {
    const known = this.productStatus.get(productId);
    if (known) return known;
    const created = liveRecord<ProductListStatus[]>([]);
    this.productStatus.set(productId, created);
    return created;
  }

  private publish(lists: readonly ProductListName[]): void {
    this.currentLists.set(lists);
    this.publishedLists.next(lists);
  }
}
