/*
 * Draws a strip of thumbnail buttons and keeps a selection of its own, which starts from the
 * parent's and changes at once on a click. The click is then told to the parent, so the two stay
 * in step when the parent binds both ways.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  booleanAttribute,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import type { ImageRecord } from '../../product';

/** All pictures of a product as small ones, to choose the large one from. */
@Component({
  selector: 'qz-product-image-slider',
  template: `@if (productThumbnailImages().length > 1) {
    <div class="qz-strip" role="group" aria-label="Pictures" [class.vertical]="verticalView()">
      @for (image of productThumbnailImages(); track $index) {
        <button
          type="button"
          [class.selected]="image === selected()"
          [attr.aria-pressed]="image === selected()"
          (click)="selectThumbnail(image)"
        >
          <img loading="lazy" [src]="image['thumbnail']" [alt]="'Thumbnail view image selector position: ' + $index" />
        </button>
      }
    </div>
  }`,
  styleUrl: './product-image-slider.component.css',
  host: { class: 'qz-product-image-slider' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductImageSliderComponent {
  /**
   * With fewer than two pictures nothing is drawn, as there is nothing to choose.
   */
  readonly productThumbnailImages = input<readonly ImageRecord[]>([]);
  /**
   * Compared by identity, so it must be one of the objects in the list; an equal copy would mark
   * no button.
   */
  readonly selectedThumbnail = input<ImageRecord>();
  /** The pictures stand one below the other. */
  readonly verticalView = input(false, { transform: booleanAttribute });
  readonly selectedThumbnailChange = output<ImageRecord>();

  /**
   * Writable, yet set back to the parent's picture whenever that input changes.
   */
  protected readonly selected = linkedSignal(() => this.selectedThumbnail());

  /**
   * Marks the picture before telling the parent, so a parent that does not bind the selection
   * still gets the right button marked. A second click on the same picture emits again.
   */
  selectThumbnail(image: ImageRecord): void {
    this.selected.set(image);
    this.selectedThumbnailChange.emit(image);
  }
}
