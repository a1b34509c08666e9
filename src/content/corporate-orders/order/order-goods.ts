import { Injectable, computed, effect, inject, linkedSignal, untracked } from '@angular/core';
import { CartManager } from '../../../core/cart/cart-manager';
import { CartSync } from '../../../core/cart/sync/cart-sync';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Cart } from '../../../core/models/cart';
import { Carts } from '../../../core/models/carts';
import type { Identifier } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { type ToastHandle, ToastService } from '../../../core/toasts/toast.service';
import { wholeCents } from '../../../kit/utilities/money-util';
import { saveInTurn } from '../../../kit/state/save-in-turn';
import type { CorporateOrder } from './corporate-order';
import { CurrentCorporateOrder } from './current-corporate-order';

interface Goods {
  readonly option_id?: Identifier;
  readonly quantity?: number;
}

interface ChosenGoods {
  readonly order: CorporateOrder;
  readonly text: string;
  readonly cart: ReturnType<Cart['constructCorporateOrdersCart']>;
}

/** What decides whether two lists hold the same goods, whatever their order. */
function textOf(goods: readonly Goods[]): string {
  const amounts = new Map<string, number>();
  for (const { option_id, quantity = 0 } of goods) {
    amounts.set(String(option_id), (amounts.get(String(option_id)) ?? 0) + quantity);
  }
  return JSON.stringify([...amounts].sort());
}

const NOTHING = textOf([]);

const goodsOf = (order: CorporateOrder): string =>
  textOf(order.getSingleProductOrders().map(({ option, quantity }) => ({ option_id: option?.option_id, quantity })));

/**
 * Keeps what each recipient gets in step with the shopper's carts, from the first moment on: the carts may have been
 * filled on another page. Once the order is placed, what he puts there is his own, unless he says otherwise.
 */
@Injectable()
export class OrderGoods {
  private readonly carts = inject(CartManager);
  private readonly cartSync = inject(CartSync);
  private readonly calls = inject(VornNetService).corporateOrders;
  private readonly toasts = inject(ToastService);
  private readonly config = inject(ConfigManagerService);
  private readonly current = inject(CurrentCorporateOrder);

  /** A chain sends from all its stores. What lies in the cart of an independent shop beside them is no gift. */
  private readonly content = computed(() => {
    const carts = Object.entries(this.carts.cartContent);
    return new Carts(Object.fromEntries(carts.filter(([key]) => this.isOurs(key.split('-')[0]!))));
  });
  /** What is done to them in the cart, and not to the gifts. */
  readonly leftOut = computed(() =>
    this.isFollowing() || this.canChange()
      ? this.content()
          .products.filter(({ hasSelectedModifiers }) => hasSelectedModifiers)
          .map(
            ({ name, selectedModifiers }) => `${selectedModifiers.map(({ title }) => title).join(' and ')} (${name})`,
          )
      : [],
  );
  /** What each recipient would get now, in dollars. */
  readonly priceInCarts = computed(() =>
    wholeCents(
      this.content().products.reduce((sum, line) => sum + line.priceBeforeModifiers * (line.quantity ?? 0), 0),
    ),
  );
  /** What the carts hold, as a text to compare. Not known while a change is on its way: the server may refuse it. */
  private readonly inCarts = computed(() =>
    this.carts.areCartsKnown && !this.carts.isCartUpdating
      ? textOf(
          this.content()
            .generateItems()
            .map(({ product }) => product),
        )
      : undefined,
  );
  /** The goods that the server has taken last. */
  private readonly taken = linkedSignal(() => {
    const order = this.current.order();
    return order && untracked(() => goodsOf(order));
  });
  /** Those that were handed on last. */
  private latest?: string;
  /** Says that the server did not take them, until it does. */
  private failure?: ToastHandle;

  private readonly isFollowing = computed(() => {
    const order = this.current.order();
    return order !== undefined && !order.isPlaced() && !this.current.isPlacing();
  });

  private readonly saves = saveInTurn((chosen: ChosenGoods) => this.send(chosen));

  /** Whether the server does not have the latest goods, since it refused them or could not be reached. */
  readonly hasFailed = computed(
    () => this.isFollowing() && this.saves.hasFailed() && !this.saves.isSaving() && this.isBehind(),
  );
  /** Whether the server is about to get other goods. */
  readonly isWaiting = computed(
    () =>
      this.saves.isSaving() ||
      (this.isFollowing() && !this.hasFailed() && (this.carts.isCartUpdating || this.isBehind())),
  );
  /** Whether the gifts of a placed order could still become what the carts hold now. */
  readonly canChange = computed(
    () => this.current.order()?.getState() === 'pending' && this.inCarts() !== NOTHING && this.isBehind(),
  );

  constructor() {
    effect(() => {
      const goods = this.inCarts();
      if (!this.isFollowing() || goods === undefined) return;
      untracked(() => {
        if (goods !== (this.saves.isSaving() ? this.latest : this.taken())) this.save();
      });
    });
  }

  /** Sends the goods: once more after a failure, or in place of those that were ordered. */
  save(): void {
    const [order, text] = [this.current.order(), this.inCarts()];
    if (!order || text === undefined) return;
    this.latest = text;
    void this.saves.save({ order, text, cart: this.content().constructCorporateOrdersCart() });
  }

  private isOurs(seller: Identifier): boolean {
    const { merchantId } = this.current;
    const recordOf = (id: Identifier) => this.config.merchants.find((store) => sameId(store?.id, id));
    const [ours, theirs] = [recordOf(merchantId), recordOf(seller)];
    return sameId(merchantId, seller) || !ours || !theirs || sameId(ours.chain?.id, theirs.chain?.id);
  }

  private isBehind(): boolean {
    const goods = this.inCarts();
    return goods !== undefined && goods !== this.taken();
  }

  private async send({ order, text, cart }: ChosenGoods): Promise<void> {
    // The buyer has signed out since.
    if (order !== this.current.order()) return;
    try {
      const known = await this.current.read(order);
      if (known.state !== order.getState()) {
        // Another window has placed it: the gifts are not to follow the carts any more.
        this.current.take(order, known);
        if (order === this.current.order()) this.taken.set(goodsOf(order));
        return;
      }
      this.current.take(order, await this.calls.updateProducts(this.current.merchantId, order.id, cart));
      this.failure?.close();
      // The server may leave out what it no longer has. Asked again, it would do so again.
      if (order === this.current.order()) this.taken.set(text);
      // Those of a placed order are bought, and leave the carts.
      if (order.isPlaced()) void this.cartSync.readAgain();
    } catch (failure) {
      this.failure = this.toasts.error("could not update order's products, please try again");
      throw failure;
    }
  }
}
