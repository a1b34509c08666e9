import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { recordFrom } from '../../kit/state/record-input';
import { bannerTree } from './banner-tree';
import type { PromoBanner } from './promo-banner';
import { SliderComponent } from './slider.component';
import type { ReferenceElement } from '../tree/width-reference';

/** Shows promo banners as one slider, and nothing as long as there are none. */
@Component({
  selector: 'qz-slider-wrapper',
  imports: [SliderComponent],
  template: `@if (tree(); as container) {
    <qz-slider
      [container]="container"
      [containerElement]="containerElement()"
      [sliderIdentifier]="sliderIdentifier()"
    />
  }`,
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SliderWrapperComponent {
  static readonly needs = ['banners'] as const;

  /** The banners, or their JSON text. */
  readonly banners = input<readonly PromoBanner[] | string | null>();
  /** Tells this slider from others on the page. */
  readonly sliderIdentifier = input<string>();
  /** Has no effect: a slider is as wide as its place. */
  readonly containerElement = input<ReferenceElement>();

  private readonly config = inject(ConfigManagerService);
  private readonly list = recordFrom(this.banners);

  protected readonly tree = computed(() => {
    const banners = this.list();
    return banners?.length ? bannerTree(banners, this.config.merchantId) : undefined;
  });
}
