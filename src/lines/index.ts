export { lineKey } from './line-item/line-key';
export { CheckoutItemComponent, type CheckoutOrder } from './order-items/checkout-item.component';
export type { ClubOrder } from './order-items/club-checkout-item.component';
export type { EventOrder } from './order-items/event-checkout-item.component';
export { type ConfirmedLine, GenericCheckoutItemComponent } from './order-items/generic-checkout-item.component';
export type { GiftCardOrder } from './order-items/gift-checkout-item.component';
export { ProductsCheckoutItemComponent } from './line-item/products-checkout-item.component';
export { SingleProductCheckoutItemComponent } from './line-item/single-product-checkout-item.component';
