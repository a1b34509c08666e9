import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { PromoBanner } from './promo-banner';

/** Shows promo banners as one slider. */
@Component({
  selector: 'qz-slider-wrapper',
  template: '',
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SliderWrapperComponent {
  readonly banners = input<readonly PromoBanner[] | string | null>();
  /** Tells this slider from others on the page. */
  readonly sliderIdentifier = input<string>();
  readonly containerElement = input<HTMLElement>();
}
