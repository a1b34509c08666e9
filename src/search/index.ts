export { SearchBoxComponent } from './search-box/search-box.component';
