export { PaginationPagesComponent } from './pagination/pagination-pages.component';
