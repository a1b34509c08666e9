export { FILTER_QUERY_KEYS, type FilterChange } from './filters/filter-records';
export { ProductsFilterContainerComponent } from './filters/products-filter-container.component';
export { isViewType } from './results/search-records';
export { SearchBoxComponent } from './search-box/search-box.component';
export { MultiStoreProductSearchBoxComponent } from './multi-store/multi-store-product-search-box.component';
export { MultiStoreProductSearchResultsComponent } from './multi-store/multi-store-product-search-results.component';
