export { ProductPageComponent } from './page/product-page.component';
