/*
 * Shows a bookmark for a product that the staff picked, and nothing for others. Whether the staff
 * left a description decides both the icon and the tooltip: filled with an invitation to see the
 * notes, or an outline with the plain words "Staff Pick". The component itself handles no click;
 * the tooltip speaks of one on what surrounds it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { faBookmark as faBookmarkOutline } from '@fortawesome/free-regular-svg-icons/faBookmark';
import { faBookmark } from '@fortawesome/free-solid-svg-icons/faBookmark';
import { IconComponent } from '../../core/display/icon.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { type ProductInput, productModel } from '../product-model';

/** The store's own recommendation. Filled when the staff wrote why; the product's page tells it. */
@Component({
  selector: 'qz-product-item-staff-pick',
  imports: [IconComponent, TooltipDirective],
  template: `@if (model()?.isStaffPick()) {
    @let hasNotes = model()!.hasStaffPickDescription();
    <div
      class="qz-primary-alt-color"
      role="note"
      tabindex="0"
      aria-label="This product is a staff pick"
      qzTooltipSide="left"
      [qzTooltip]="hasNotes ? 'Staff Pick - Click to see our notes' : 'Staff Pick'"
    >
      <qz-icon [icon]="hasNotes ? filled : outline" />
    </div>
  }`,
  styles: `
    :host {
      display: block;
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
export class ProductItemStaffPickComponent {
  readonly product = input<ProductInput>();

  /**
   * Component fields, because a template cannot reach the imported icons by itself.
   */
  protected readonly filled = faBookmark;
  protected readonly outline = faBookmarkOutline;
  /**
   * Undefined without a product. The template then stops at its first condition, which is why it
   * may use the model unchecked further in.
   */
  protected readonly model = productModel(this.product);
}
