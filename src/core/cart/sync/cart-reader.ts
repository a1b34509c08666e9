import { Injectable, Injector, inject, signal } from '@angular/core';
import { answerWithin } from '../../../shared/answer-within';
import { Logger } from '../../../shared/logger';
import type { EntityReference } from '../../../shared/rest-path';
import { localStore } from '../../../shared/storage';
import { configReader } from '../../configuration/config-reader';
import type { CartMap, ServerCart } from '../../models/cart-record';
import type { Identifier } from '../../models/product';
import { sameId } from '../../models/same-id';
import { RequestFailure } from '../../rest/request-outcome';
import { VornNetService } from '../../rest/vorn-net.service';
import { CartContents } from '../contents/cart-contents';
import { linesOf } from '../contents/cart-lines';
import { CartPresses } from '../contents/cart-presses';
import { cartsFrom } from './server-carts';

/** A shopper has several phones and computers, and nobody tells this one what he adds on another. */
const FRESH_MS = 5_000;
/** After this time an answer counts as lost: whoever waits for it wants to know. */
export const PATIENCE_MS = 20_000;

export const inTime = <T>(answer: Promise<T>): Promise<T> => answerWithin(PATIENCE_MS, answer, new RequestFailure(0));

/** Where a merchant's page keeps what a visitor's carts hold. */
export const KEPT_CARTS = 'qz_keptCarts';

/** Reads the carts from the server, and knows whether they may have changed since. */
@Injectable({ providedIn: 'root' })
export class CartReader {
  private readonly contents = inject(CartContents);
  private readonly presses = inject(CartPresses);
  private readonly vornNet = inject(VornNetService);
  private readonly injector = inject(Injector);
  /** Until the server has told what is in the carts, changes are ignored. */
  completedInitialLoad = false;

  private readonly known = signal(false);
  /** Stands for the latest reason to read the carts again. */
  private doubt?: object;
  private latestLoad = 0;
  private ahead?: { readonly storeId: Identifier; readonly answer: Promise<unknown> };
  /** Why the last load failed. */
  failure: unknown;
  /** Hears that the carts look like those of a visitor, as they do to somebody whose session has ended. */
  onVisitorsCarts?: () => void;

  /** Whether the server has told what this customer's carts hold. When it could not, they only look empty. */
  get areCartsKnown(): boolean {
    return this.known();
  }

  /** The entity that has these carts; the stores of a chain share theirs. */
  get actualEntity(): EntityReference | undefined {
    const entity = configReader.actualEntity;
    return entity?.type === 'merchant' ? { type: 'merchant', id: configReader.mainMerchantId ?? entity.id } : entity;
  }

  /** Whether the copy may differ from the server's carts in more than what is changed here. */
  get isBehind(): boolean {
    return !this.known() || Boolean(this.doubt) || Date.now() - this.presses.toldAt > FRESH_MS;
  }

  /** From now on the carts count as changed elsewhere, until they have been read again. */
  doubtCarts(): void {
    this.doubt = {};
    this.forgetAhead();
  }

  /**
   * Asks for the page's first carts while the server still says whose they are. The load that follows takes the answer
   * over. Later on, changes may overtake it.
   */
  askAhead(storeId: Identifier): void {
    if (this.completedInitialLoad) return;
    const answer = this.ask(storeId);
    // The load asks again.
    answer.catch(() => undefined);
    this.ahead = { storeId, answer };
  }

  /** The carts may have changed since they were asked for, or belong to somebody else. */
  forgetAhead(): void {
    this.ahead = undefined;
  }

  /**
   * Loads the open carts of a store.
   *
   * @param keepOnFailure whether the carts are known to be this customer's, so that a failed load says nothing new
   * @returns whether no later load has begun; only then is the cart ready
   */
  loadCarts(storeId: Identifier, keepOnFailure = false): Promise<boolean> {
    const load = ++this.latestLoad;
    return this.presses.queue.inTurn(async () => load === this.latestLoad && this.load(storeId, keepOnFailure));
  }

  /** Reads the carts of the present store once more, if they are in doubt. To be called in a turn of the queue. */
  async readAgain(): Promise<void> {
    const { merchantId } = this.contents;
    if (merchantId == null || !this.isBehind) return;
    const hasGoods = () => Object.values(this.presses.confirmed).some((cart) => linesOf(cart).length);
    const hadGoods = hasGoods();
    await this.load(merchantId, true);
    if (hadGoods && !hasGoods()) this.onVisitorsCarts?.();
  }

  /** Takes over the carts of an answer that was got elsewhere. An answer without carts leaves the copy as it is. */
  takeCarts(answer: unknown, storeId: Identifier | null = null): void {
    const carts = this.cartsOfStore(answer, storeId);
    if (Object.keys(carts).length) {
      this.presses.confirm(carts);
      this.contents.merchantId ??= Object.values(carts).flatMap(linesOf)[0]?.merchant_id;
    }
    this.completedInitialLoad = true;
    this.known.set(true);
  }

  /** The carts belong to somebody else from now on, and so does whatever is still on its way to them. */
  forgetCarts(): void {
    this.latestLoad++;
    this.known.set(false);
    this.presses.forget();
  }

  /** Such an app shows one store's carts, those of its storage among them, though the server answers with all stores'. */
  get isSingleStoreApp(): boolean {
    return configReader.isMobileApp && !configReader.multipleCartsEnabled;
  }

  private cartsOfStore(answer: unknown, storeId: Identifier | null): CartMap {
    const isOfStore = ({ cart_type }: ServerCart) =>
      storeId == null || !this.isSingleStoreApp || sameId(String(cart_type).split('-')[0], storeId);
    return cartsFrom(answer, isOfStore);
  }

  private ask(storeId: Identifier): Promise<unknown> {
    return inTime(this.vornNet.cartSync.get({ actualEntity: this.actualEntity, params: { merchant_id: storeId } }));
  }

  private answerFor(storeId: Identifier): Promise<unknown> {
    const { ahead } = this;
    this.forgetAhead();
    if (this.completedInitialLoad || ahead?.storeId !== storeId) return this.ask(storeId);
    return ahead.answer.catch(() => this.ask(storeId));
  }

  /** Only in browsers that forget the shop from page to page do the carts wait for this code. */
  private async withKept(answer: unknown): Promise<unknown> {
    if (!localStore.get(KEPT_CARTS)) return answer;
    const { CartKeeper } = await import('./cart-sender');
    return this.injector.get(CartKeeper).handOver(answer);
  }

  private async load(storeId: Identifier, keepOnFailure: boolean): Promise<boolean> {
    const { doubt, latestLoad } = this;
    const { confirmed: before, era } = this.presses;
    let carts: CartMap | undefined;
    try {
      carts = this.cartsOfStore(await this.withKept(await this.answerFor(storeId)), storeId);
    } catch (failure) {
      Logger.error('[CM] Failed retrieving the cart', failure);
      this.failure = failure;
    }
    if (latestLoad !== this.latestLoad) return false;
    // Another page has changed them since: Back has brought this one up.
    if (era !== this.presses.era && this.known()) return true;
    if (carts) {
      this.known.set(true);
      // What has happened since the request is news to its answer too.
      if (this.doubt === doubt) this.doubt = undefined;
    } else if (!keepOnFailure) {
      this.known.set(false);
      carts = {};
    }
    // Something newer may have come: a reading that somebody else's carts have left behind has no turn any more.
    if (before !== this.presses.confirmed) this.doubtCarts();
    else if (carts) this.presses.confirm(carts);
    this.completedInitialLoad = true;
    this.contents.merchantId = storeId;
    if (this.known()) this.presses.takeOver();
    return true;
  }
}
