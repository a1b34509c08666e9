export { CouponCodeComponent } from './cart/coupon-code.component';
export { NoItemsInCartComponent } from './cart/no-items-in-cart.component';
export { CartPageComponent } from './cart/cart-page.component';
export { PaymentFormComponent } from './order-form/payment-form.component';
