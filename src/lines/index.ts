export { lineKey } from './line-item/line-key';
export { ProductsCheckoutItemComponent } from './line-item/products-checkout-item.component';
export { SingleProductCheckoutItemComponent } from './line-item/single-product-checkout-item.component';
