/*
 * Draws a bookmark for a product that its model calls a staff pick, filled when there is a
 * description and outlined otherwise. Without a product, or for any other product, the template
 * renders nothing.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faBookmark as faBookmarkOutline } from '@fortawesome/free-regular-svg-icons/faBookmark';
import { faBookmark } from '@fortawesome/free-solid-svg-icons/faBookmark';
import { IconComponent } from '../../core/display/icon.component';
import type { Product } from '../../core/models/product';

/** Marks what the store's staff recommend; filled when they wrote why. The page itself has their words. */
@Component({
  selector: 'qz-product-staff-pick',
  imports: [IconComponent],
  template: `@if (product()?.isStaffPick()) {
    <div class="qz-primary-alt-color" role="note" aria-label="This product is a staff pick">
      <qz-icon [icon]="product()!.hasStaffPickDescription() ? filled : outline" />
    </div>
  }`,
  styles: `
    :host:empty {
      display: none;
    }
    div {
      display: grid;
      place-items: center;
      width: 24px;
      height: 24px;
      font-size: 20px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductStaffPickComponent {
  /**
   * It has to be the model and not a bare record, since the template calls its methods.
   */
  readonly product = input<Product>();

  /**
   * A template reaches only members of its class, so the imported icons are kept as fields.
   */
  protected readonly filled = faBookmark;
  protected readonly outline = faBookmarkOutline;
}
