export { EventTimePipe, eventTimes } from './events/days/event-time.pipe';
export { eventAddress } from './events/services/event-address';
export { DEFAULT_EVENT_ICON, EventService } from './events/services/event.service';
export { showsAnswer } from './tree/answer-tree';
export { ElementRendererService } from './tree/element-renderer.service';
export { ContainerComponent } from './tree/container.component';
export { SliderWrapperComponent } from './slider/slider-wrapper.component';
export type { PromoBanner } from './slider/promo-banner';
export { StoreMarkupComponent } from './tree/store-markup.component';
