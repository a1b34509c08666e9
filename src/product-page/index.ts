export { type ConnectedOption, constructOption } from './connected-options/connected-option';
export { type OfferedProduct, openProductOffers } from './offers-wrapper/open-product-offers';
export { ProductPageComponent } from './page/product-page.component';
