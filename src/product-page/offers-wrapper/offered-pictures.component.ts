/*
 * Shows one large picture above a slider of thumbnails, both fed by the same `selectedThumbnail`.
 * The list of thumbnails is derived from the inputs, and a pick in the slider is written back to
 * the signal, which changes the large picture.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import type { ProductImages, ProductRecord } from '../../core/models/product';
import { ProductImageComponent } from '../../product';
import { ProductImageSliderComponent } from '../pictures/product-image-slider.component';
import { firstPictures, imagesToArray } from '../pictures/product-pictures';

const SHOWN = 5;

/** The pictures of a product in the chosen size and vintage, one of them large. */
@Component({
  selector: 'qz-offered-pictures',
  imports: [ProductImageComponent, ProductImageSliderComponent],
  template: `
    <div class="qz-large">
      <qz-product-image
        size="original"
        preloadImageSize="medium"
        [product]="product()"
        [selectedImage]="selectedThumbnail()"
      />
    </div>
    <qz-product-image-slider
      [productThumbnailImages]="thumbnails()"
      [selectedThumbnail]="selectedThumbnail()"
      (selectedThumbnailChange)="selectedThumbnail.set($event)"
    />
  `,
  host: { class: 'qz-pictures' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OfferedPicturesComponent {
  readonly product = input<ProductRecord>({});
  /** Those of the chosen size and vintage. */
  readonly images = input<ProductImages | null>();

  /**
   * Pictures handed in through `images` take precedence over those in the option's display data,
   * and the product's own go along as the second argument. Of eight pictures the first five are
   * kept.
   */
  protected readonly thumbnails = computed(() => {
    const { option, images } = this.product();
    const ofOption = this.images() ?? option?.option_display_data?.images;
    return imagesToArray(firstPictures(ofOption, images)).slice(0, SHOWN);
  });
  /**
   * Writable for the slider, yet it falls back to the first picture whenever the thumbnails are
   * computed anew, so a picture of the former size does not stay selected. With no pictures it is
   * undefined.
   */
  protected readonly selectedThumbnail = linkedSignal(() => this.thumbnails()[0]);
}
