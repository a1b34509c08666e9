export { OptionParamsHandlerService } from './options/option-params-handler.service';
export type { AvailabilityStatus, OptionTag } from './options/option-params-handler.service';
export { ProductOptionPipe } from './options/product-option.pipe';
export { ProductOptionsPipe } from './options/product-options.pipe';
export { ObserveVisibilityDirective } from './visibility/observe-visibility.directive';
export { ProductImageComponent } from './image/product-image.component';
export { openProductMedia } from './image/open-product-media';
