export { productKey } from './line-item/product-key';
export { ProductsCheckoutItemComponent } from './line-item/products-checkout-item.component';
export { SingleProductCheckoutItemComponent } from './line-item/single-product-checkout-item.component';
