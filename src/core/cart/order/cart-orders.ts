import { Injectable, inject } from '@angular/core';
import { entityText } from '../../../shared/rest-path';
import { configReader } from '../../configuration/config-reader';
import type { OrderTotals } from '../../rest/answers/checkout-answers';
import { VornNetService } from '../../rest/vorn-net.service';
import { CartContents } from '../contents/cart-contents';
import type { AnyProduct } from '../contents/cart-lines';
import { OrderCustomer, OrderDraft, OrderStructure } from './order-draft';
import { OrderState } from './order-state';

const TRANSACTION = { ablk: false };

const withoutAddress = ({ address: _, ...customer }: OrderCustomer): OrderCustomer => customer;

/** Has the server price and place orders. Few pages do: load it when it is first needed. */
@Injectable({ providedIn: 'root' })
export class CartOrders {
  private readonly cart = inject(CartContents);
  private readonly draft = inject(OrderDraft);
  private readonly orderState = inject(OrderState);
  private readonly vornNet = inject(VornNetService);
  private latestTotals = 0;
  private readonly ordersUnderWay = new Map<string, Promise<unknown>>();

  /** Has the server price the order for the product's cart, or for the first one. A refusal is handed on whole, since the checkout tells refusals by their code. */
  async getTotals(
    customer: OrderCustomer,
    useStoreCredit?: boolean,
    originUrl?: string,
    shippingOption?: unknown,
    orderOptions?: unknown,
    isPurchaseOrder = false,
    product?: AnyProduct,
  ): Promise<OrderTotals> {
    const turn = ++this.latestTotals;
    const order = this.fullStructure(useStoreCredit, shippingOption, orderOptions, isPurchaseOrder, product);
    const totals = await this.vornNet.transactions.getTotal(customer, order, TRANSACTION, originUrl);
    // A late answer prices the order as it was before the shopper changed it.
    if (turn !== this.latestTotals) return totals;
    Object.assign(this.orderState.fields.order, {
      tax: totals.tax,
      discount: totals.discount,
      discountedSubtotal: totals.discounted_subtotal_amount,
      storeCredit: totals.store_credit_used,
      deliveryFee: totals.delivery_fee,
      shippingOptions: totals.shipping_options,
      shippingOption: totals.shipping_option,
    });
    return totals;
  }

  /** Places the order for the product's cart, or for the first one. A second click gets the answer to the first. */
  generateOrder(
    customer: OrderCustomer,
    originUrl?: string,
    useStoreCredit?: boolean,
    shippingOption?: unknown,
    orderOptions?: unknown,
    isPurchaseOrder = false,
    product?: AnyProduct,
  ): Promise<unknown> {
    this.draft.checkAddress(customer);
    const key = product ? this.cart._getCartType(product) : (Object.keys(this.cart.carts)[0] ?? '');
    const cart = this.cart.carts[key];
    const underWay = this.ordersUnderWay.get(key);
    if (underWay) return underWay;
    const placed = this.vornNet.transactions
      .placeOrder(
        this.orderState.isPickup() ? withoutAddress(customer) : customer,
        this.fullStructure(useStoreCredit, shippingOption, orderOptions, isPurchaseOrder, product),
        TRANSACTION,
        originUrl,
        cart?.id ?? cart?.cart_id,
      )
      .finally(() => this.ordersUnderWay.delete(key));
    this.ordersUnderWay.set(key, placed);
    return placed;
  }

  private fullStructure(
    useStoreCredit: boolean | undefined,
    shippingOption: unknown,
    orderOptions: unknown,
    isPurchaseOrder: boolean,
    product?: AnyProduct,
  ): OrderStructure {
    const owner = configReader.config?.merchantConfigs?.[0]?.merchant?.inventory_owner;
    return {
      ...this.draft.generateCartStructure(isPurchaseOrder, product),
      ...(useStoreCredit && { store_credit: true }),
      ...(shippingOption ? { shipping_option: shippingOption } : {}),
      ...(orderOptions ? { order_options: orderOptions } : {}),
      ...(isPurchaseOrder && owner && { payment_receiver: entityText(owner) }),
    };
  }
}
