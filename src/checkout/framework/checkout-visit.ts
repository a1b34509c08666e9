import { Injectable, type Signal, computed, effect, inject, signal, untracked } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { lastSignOut } from '../../core/customer/shopper-mark';
import type { Identifier } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { PageAddress } from '../../shared/page-address';
import { jsonText } from '../../shared/plain-data';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import type { Merchant } from '../../kit/merchant/merchant';
import { CustomerAtSeller } from './customer-at-seller';

/** What the page was asked to check out. */
export interface CheckoutRequest {
  /** What is bought. Without it, the products of a cart. */
  readonly context: Signal<PurchaseKind | undefined>;
  /** What is bought in that context, where it is one thing: an event, a club. */
  readonly contextId: Signal<Identifier | null | undefined>;
  /** The store that the page asks to buy from. Goods in a cart may be sold by another one. */
  readonly merchant: Signal<Merchant>;
  /** One of several carts. */
  readonly cartId: Signal<Identifier | null | undefined>;
  /** What the page's address says elsewhere: which invoices are paid, which product a plan sends. */
  readonly address?: Signal<string | null | undefined>;
  /** What a gift card is to be worth, where its buyer has chosen that already. */
  readonly selectedGiftCardPriceValue: Signal<number | undefined>;
}

/** The shopper, the purchase and the store of a checkout. Each checkout page provides its own. */
@Injectable()
export class CheckoutVisit {
  private readonly config = inject(SellerConfig);
  private readonly customers = inject(CustomerManager);
  private readonly customerThere = inject(CustomerAtSeller);

  /** Set by the page as its first act. */
  request!: CheckoutRequest;

  readonly customer = computed(() => this.customers.getCustomer());
  private readonly ofGoods = signal<Signal<Merchant | undefined> | undefined>(undefined);
  /** The store that sells. Everything in a purchase asks this one. */
  readonly merchant = computed(() => this.ofGoods()?.() ?? this.request.merchant());

  /** Whether all that depends on the store is that of the seller by now, also what he owes the customer. */
  readonly isAtSeller = computed(() => {
    const { id } = this.merchant();
    return (id == null || sameId(id, this.config.merchantId)) && this.customerThere.isKnown();
  });

  constructor() {
    // Its record may be made anew by what follows from entering it.
    const entered = computed(() => this.merchant(), {
      equal: (one, other) => one === other || sameId(one.id, other.id),
    });
    effect((onCleanup) => {
      const seller = entered();
      onCleanup(untracked(() => this.customerThere.enter(seller)));
    });
  }

  /** For what buys a cart: its goods say who sells them. */
  soldBy(seller: Signal<Merchant | undefined>): void {
    this.ofGoods.set(seller);
  }

  /** The option that a plan sends again and again. Many products share a plan. */
  get plannedOptionId(): string | undefined {
    return this.planned();
  }
  private readonly planned = computed(() => this.readAddress().get('wine-club-product-option-id'));

  /** Whether the purchase has an address apart from the page's, which is about something else. */
  get standsApart(): boolean {
    return Boolean(this.request.address?.());
  }

  /** A copy of the address that says what is bought. */
  readAddress(): PageAddress {
    return new PageAddress(this.request.address?.() ?? undefined);
  }

  /**
   * Tells this purchase from others of the same page: another customer or store begins afresh, and so does a sales
   * representative who buys for another business.
   */
  readonly purchase = computed(() => {
    const { id, merchant: buyer } = this.customer();
    return id == null ? this.purchaseBeforeSignIn() : this.purchaseOf(id, buyer?.id ?? '');
  });
  /** The same purchase while nobody was signed in. */
  readonly purchaseBeforeSignIn = computed(() => {
    // Whoever signs out takes his own along.
    this.customer();
    return this.purchaseOf('', lastSignOut());
  });

  private purchaseOf(...shopper: readonly Identifier[]): string {
    const { context, contextId } = this.request;
    const planned = this.plannedOptionId ? [this.plannedOptionId] : [];
    return jsonText([...shopper, this.merchant().id, context() ?? '', contextId() ?? '', ...planned]);
  }
}
