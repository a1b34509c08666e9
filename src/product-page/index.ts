export { constructOption } from './connected-options/connected-option';
export { openProductOffers } from './offers-wrapper/open-product-offers';
export type { StoreSwitch } from './other-stores/store-switch';
export { ProductPageComponent } from './page/product-page.component';
export { ProductDescriptionComponent } from './contents/product-description.component';
export { ProductImageSliderComponent } from './pictures/product-image-slider.component';
export { firstPictures, imagesToArray } from './pictures/product-pictures';
