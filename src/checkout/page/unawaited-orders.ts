import { Injectable, Injector, inject, signal } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { ShopperMark } from '../../core/customer/shopper-mark';
import { ToastService } from '../../core/toasts/toast.service';
import { Merchant } from '../../kit/merchant/merchant';
import { loadPatiently } from '../../shared/load-patiently';
import { keepSentOrder } from '../../shared/purchases';
import { PurchaseEnd } from '../framework/purchase-end';
import { CHECKOUT_PARTS } from '../framework/checkout-parts';
import { CheckoutVisit } from '../framework/checkout-visit';
import {
  type KeptOrder,
  LEFT_UNSENT,
  buyerIn,
  hasOrdersOfOthers,
  ordersLeftUnsent,
  unansweredOrders,
} from '../framework/kept-orders';
import { OrderPlacing } from '../framework/order-placing';
import { OrdersUnderWay } from '../framework/orders-under-way';
import { StepsConfig } from '../framework/steps-config';
import { STRATEGIES } from '../strategies/strategy-table';

/** A checkout looks for its order itself, and leads on to the confirmation. */
const CHECKOUTS = 'qz-elements\\.checkout, qz-checkout, qz-checkout-flow, qz-payment-form';

const FORGOTTEN = 'Please sign in to see whether your order has reached the store.';

/** Tells whoever has gone on without waiting for his order what became of it, on whatever page he is then. */
@Injectable({ providedIn: 'root' })
export class UnawaitedOrders {
  private readonly customers = inject(CustomerManager);
  private readonly mark = inject(ShopperMark);
  private readonly toasts = inject(ToastService);
  private readonly purchaseEnd = inject(PurchaseEnd);
  private readonly injector = inject(Injector);
  private readonly underWay = inject(OrdersUnderWay);
  private looking?: Promise<void>;
  private pageShownAt = performance.timeOrigin;

  constructor() {
    let known = buyerIn(this.customers.getCustomer());
    // Some browsers forget on each page who has signed in.
    this.customers.follow((customer) => {
      const buyer = buyerIn(customer);
      if (buyer !== known) void this.tell();
      known = buyer;
    });
  }

  /** Back may have brought up a page that is older than the order. */
  tell(pageShownAt = this.pageShownAt): Promise<void> {
    this.pageShownAt = pageShownAt;
    this.looking ??= this.look().finally(() => (this.looking = undefined));
    return this.looking;
  }

  private async look(): Promise<void> {
    for (const [purchase, order] of ordersLeftUnsent(this.pageShownAt)) {
      keepSentOrder(purchase, { ...order, isUnsent: false });
      this.toasts.error(LEFT_UNSENT, { autoClose: false });
    }
    const customer = await this.customers.whenKnown();
    if (!customer.isLoggedIn && this.mark.isCustomerExpected && hasOrdersOfOthers(customer)) {
      this.toasts.warning(FORGOTTEN, { duration: 10_000 });
    }
    for (const [purchase, order] of unansweredOrders(customer)) {
      if (!order.isTold && !document.querySelector(CHECKOUTS)) await this.find(purchase, order);
    }
  }

  /** As its checkout would that was left meanwhile: the shopper hears of it, and stays where he is. */
  private async find(purchase: string, order: KeptOrder): Promise<void> {
    const { opened, search } = order;
    const { context = 'products' } = opened;
    const { strategy, providers } = await loadPatiently(STRATEGIES[context]);
    // Its checkout has opened meanwhile. Whoever asks last gets the answer.
    if (this.underWay.has(purchase)) return;
    const checkout = Injector.create({ providers: [CHECKOUT_PARTS, StepsConfig, ...providers], parent: this.injector });
    const seller = signal(new Merchant({ id: opened.merchantId }));
    const visit = checkout.get(CheckoutVisit);
    visit.request = {
      context: signal(opened.context),
      contextId: signal(opened.contextId),
      merchant: seller,
      cartId: signal(opened.cartId),
      address: signal(opened.address ?? (search || '?')),
      selectedGiftCardPriceValue: signal(opened.selectedGiftCardPriceValue),
    };
    const orderable = checkout.get(strategy);
    // Whatever is in the cart by now, this order went to that store.
    visit.soldBy(seller);
    if (visit.purchase() !== purchase) {
      // A frame may have named it in another way.
      keepSentOrder(purchase);
      keepSentOrder(visit.purchase(), order);
    }
    const answer = checkout.get(OrderPlacing).lookAgain(orderable);
    checkout.destroy();
    const id = await answer;
    if (id !== undefined) this.purchaseEnd.renewPage({ id, context });
  }
}
