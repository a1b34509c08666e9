export { Merchant } from './merchant/merchant';
export { MerchantLoaderService } from './merchant/merchant-loader.service';
export { ProductsCheckoutItemComponent } from './line-item/products-checkout-item.component';
export { SingleProductCheckoutItemComponent } from './line-item/single-product-checkout-item.component';
export { CouponCodeComponent } from './cart/coupon-code.component';
export { NoItemsInCartComponent } from './cart/no-items-in-cart.component';
export { CartPageComponent } from './cart/cart-page.component';
