/*
 * Turns a refused checkout into a list of the products that the store has too few of, and lets the
 * shopper act on them. The refused order arrives as dialog data, and the lists and texts for the
 * template are worked out from it once, while the component is built. Both actions walk through
 * that list: saving for later closes the dialog and hands the products to CartMoves, while the
 * other button depends on the kind of merchant. For a chain it moves currentStep on to the choice
 * of a location; otherwise it takes the products out through CartManager and sets areRemoved.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, ElementRef, effect, inject, signal, viewChild } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { CartManager } from '../../core/cart/cart-manager';
import { contentLine } from '../../core/cart/contents/cart-lines';
import { CartMoves } from '../../core/cart/contents/cart-moves';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { CartContentProductDisplayLineComponent } from '../store-card/cart-content-product-display-line.component';
import { optionOfItem } from '../store-card/item-at-store';
import { ChangeStoreModalComponent } from './change-store-modal.component';
import type { RefusedCheckout } from './open-storefront-dialog';

/** Tells what the store lacks of an order: it can be saved for later, taken out, or bought at another store. */
@Component({
  selector: 'qz-storefront-dialog-wrapper',
  imports: [CartContentProductDisplayLineComponent, ChangeStoreModalComponent, IconComponent],
  templateUrl: './storefront-dialog-wrapper.component.html',
  styleUrl: './store-dialog.css',
  styles: `
    qz-change-store-modal {
      padding: 0;
    }
    p {
      margin: 0;
    }
    ul {
      margin: 0 0 var(--qz-space-4);
      padding: 0;
      list-style: none;
    }
    li {
      padding: var(--qz-space-3) 0;
      border-bottom: 1px solid var(--qz-line-color);
    }
    .qz-buttons {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-3);
      justify-content: flex-end;
    }
    .qz-buttons > * {
      margin: 0;
    }
    p[role] {
      margin-bottom: var(--qz-space-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StorefrontDialogWrapperComponent {
  protected readonly checkout = inject<{ readonly checkoutData: RefusedCheckout }>(DIALOG_DATA).checkoutData;
  private readonly dialog = inject(DialogRef);
  private readonly config = inject(ConfigManagerService);
  private readonly cartManager = inject(CartManager);
  private readonly moves = inject(CartMoves);

  protected readonly closeIcon = faXmark;
  protected readonly optionOf = optionOfItem;
  protected readonly currentStep = signal<'dialog' | 'location-selector'>('dialog');
  protected readonly areRemoved = signal(false);

  // The dialog tells of one refusal: the cart may change below it.
  protected readonly missingProducts = this.checkout.items
    .filter(({ option, quantity }) => (option?.quantity ?? Infinity) < (quantity ?? 0))
    .map((product) => ({
      product,
      option_id: product.currentOptionId,
      price: product.option?.price,
      quantity: product.quantity,
    }));
  /**
   * Holds the whole order, the products in stock included, unlike missingProducts.
   */
  protected readonly cartContent = this.checkout.items.map((product) => contentLine(product.toJSON()));
  protected readonly otherMerchantIds = this.config.merchantIds;

  /**
   * False as well when the configuration knows no current merchant; the button then removes items.
   */
  private readonly isChain = Boolean(this.config.currentMerchant?.chain);
  /**
   * An empty name counts as none, since || passes over it, so the sentence in the dialog is never
   * left without a subject.
   */
  protected readonly locationName =
    this.checkout.merchant.name || this.config.currentMerchant?.name || (this.isChain ? 'this location' : 'this store');
  /**
   * Field initialisers run from top to bottom, so isChain and missingProducts have to stay above
   * this one. Two missing products give "Remove Items", one gives "Remove Item".
   */
  protected readonly customFunctionButtonText = this.isChain
    ? 'Change Location'
    : `Remove Item${this.missingProducts.length > 1 ? 's' : ''}`;

  private readonly onward = viewChild<ElementRef<HTMLElement>>('onward');

  constructor() {
    // The query is a signal, so this runs again when the marked element appears or is replaced,
    // and the focus follows it there. While there is no such element, nothing happens.
    effect(() => this.onward()?.nativeElement.focus());
  }

  protected close(): void {
    this.dialog.close();
  }

  protected onClickCustomFunction(): void {
    if (this.isChain) {
      this.currentStep.set('location-selector');
      return;
    }
    // Quantity 0 takes the product out altogether, even where the store has some of it: with 2 in
    // stock and 3 ordered, all 3 go.
    for (const { product } of this.missingProducts) this.cartManager.addOrRemove({ product, quantity: 0 });
    this.areRemoved.set(true);
  }

  /** What can't be saved stays in the cart, and the customer is told. */
  protected saveOosProductsForLater(): void {
    // Closing comes first, so the shopper does not wait for the saving. The calls below go on
    // without the dialog, and none waits for the one before it.
    this.close();
    for (const { product } of this.missingProducts) void this.moves.saveForLater(product);
  }
}
