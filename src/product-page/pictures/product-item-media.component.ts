/*
 * Shows a full-screen button for a product that has media addresses, and on a click hands the
 * product and the dialog service to openProductMedia. Whether there is a button and what it opens
 * both follow from the product input.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { faExpand } from '@fortawesome/free-solid-svg-icons/faExpand';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import type { Product } from '../../core/models/product';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { mediaAddresses, openProductMedia } from '../../product';

/** Opens all pictures of a product over the page. */
@Component({
  selector: 'qz-product-item-media',
  imports: [IconComponent, StopEventDirective],
  template: `@if (hasPictures()) {
    <button type="button" qzStopEvent aria-label="See in full screen" (click)="openMediaModal()">
      <qz-icon [icon]="icon" />
    </button>
  }`,
  styles: `
    button {
      display: grid;
      place-items: center;
      width: var(--qz-target);
      height: var(--qz-target);
      margin: -8px;
      padding: 0;
      border: 0;
      border-radius: 50%;
      background: none;
      color: var(--qz-ink-soft);
      font-size: 20px;
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemMediaComponent {
  readonly product = input<Product>();

  /**
   * A field, since the template cannot reach an import.
   */
  protected readonly icon = faExpand;
  /**
   * Asks mediaAddresses and not the product's picture fields, so without an address there is no
   * button that would open an empty view.
   */
  protected readonly hasPictures = computed(() => {
    const product = this.product();
    return product !== undefined && mediaAddresses(product).length > 0;
  });
  private readonly dialogs = inject(DialogOpener);

  /**
   * Public, so it can be called while no product is set; then it does nothing. The result of
   * opening is dropped on purpose, and nobody waits for the dialog.
   */
  openMediaModal(): void {
    const product = this.product();
    if (product) void openProductMedia(this.dialogs, product, 90);
  }
}
