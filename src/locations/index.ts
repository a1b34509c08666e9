export { ClosestOpeningHoursComponent } from './hours/closest-opening-hours.component';
export { StoreHoursComponent } from './hours/store-hours.component';
export { StoreInfoLineComponent, type StoreInfoLine } from './hours/store-info-line.component';
export { TimeService, type NextOpening } from './hours/time.service';
export type { DayHours, WeeklyHours } from './hours/weekly-hours';
export { PhoneFormatPipe } from './info-page/phone-format.pipe';
export { OFFER_TYPES, type OfferType, type StoreRecord } from './store/store-record';
