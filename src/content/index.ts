export { SliderWrapperComponent } from './slider/slider-wrapper.component';
export type { PromoBanner } from './slider/promo-banner';
