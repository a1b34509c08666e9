export { AboutPageComponent } from './about/about-page.component';
export { OfflinePageComponent } from './outages/offline-page.component';
export { SystemDownPageComponent } from './outages/system-down-page.component';
