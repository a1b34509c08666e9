/*
 * Puts the offers page into a dialog and adds a button to close it. What the opener passed as
 * dialog data is bound field by field to the inputs of the inner component, which does all the
 * loading and choosing itself. The bare `modalMode` attribute arrives there as an empty string and
 * is turned into true.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import type { OffersDialogData } from './open-product-offers';
import { ProductOffersWrapperComponent } from './product-offers-wrapper.component';

/** The offers of a product in a dialog, over whatever led to it. */
@Component({
  selector: 'qz-product-offers-wrapper-modal',
  imports: [IconComponent, ProductOffersWrapperComponent],
  template: `
    <button type="button" aria-label="Close" (click)="close($event)"><qz-icon [icon]="cross" /></button>
    <qz-product-offers-wrapper
      modalMode
      [productId]="data.productId"
      [availableMerchants]="data.availableMerchants"
      [entityId]="data.entityId"
      [option]="data.option"
      [passedAddressObject]="data.passedAddressObject"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-3);
      padding: var(--qz-space-4);
    }
    button {
      display: grid;
      place-items: center;
      justify-self: end;
      width: var(--qz-target);
      height: var(--qz-target);
      padding: 0;
      border: 1px solid var(--qz-line-color);
      border-radius: 50%;
      background: var(--qz-surface);
      color: inherit;
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOffersWrapperModalComponent {
  /**
   * Must have the shape that `openProductOffers` passes: the type argument is not checked at run
   * time. Only `productId` is required, so the other bindings may be undefined.
   */
  protected readonly data = inject<OffersDialogData>(DIALOG_DATA);
  protected readonly cross = faXmark;
  private readonly dialog = inject(DialogRef);

  /**
   * The click is stopped here so that no listener on an element further out reacts to it as well.
   * The dialog closes without a result.
   */
  protected close(click: Event): void {
    click.stopPropagation();
    this.dialog.close();
  }
}
