export { ProductsFilterContainerComponent } from './filters/products-filter-container.component';
export { SearchBoxComponent } from './search-box/search-box.component';
