export { CartCheckout } from './cart/cart-checkout';
export { CartComponent } from './cart/cart.component';
export { PaymentFormComponent } from './order-form/payment-form.component';
export { holdOrders, unansweredPurchase } from './framework/kept-orders';
export { UnawaitedOrders } from './page/unawaited-orders';
export { OrderSource } from './framework/order-source';
