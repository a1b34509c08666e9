/*
 * Shows a dialog with the stores that could take the cart and acts on the choice. The values come
 * from the dialog's data or from a template and go on to the list of options, which emits the
 * chosen one. Without a callback for the choice, the products are moved first and the store
 * changes afterwards; a refused move leaves the shopper where he was.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { CartManager } from '../../core/cart/cart-manager';
import type { Identifier } from '../../core/models/product-record';
import { cartsOf } from '../../kit/state/carts-of';
import { CartMover } from '../current-store/cart-mover';
import { CurrentStoreService } from '../current-store/current-store.service';
import type { CartAtStore } from './cart-at-store';
import { type CartContentLine, CheckoutOptionsComponent } from './checkout-options.component';

/** What a caller of the dialog gives. */
export interface ChangeStoreData {
  readonly cartContent?: readonly CartContentLine[];
  readonly currentMerchantId?: Identifier;
  readonly otherMerchantIds?: readonly Identifier[];
  readonly offerType?: string;
  readonly addressObject?: { readonly full_address?: string | null } | null;
  readonly closeCallback?: () => void;
  /** Gets the chosen store, in place of shopping there from now on. */
  readonly selectCallback?: (option: CartAtStore) => void;
}

/** Shows what each store of the chain has of the cart, and takes the cart to the one that is chosen. */
@Component({
  selector: 'qz-change-store-modal',
  imports: [CheckoutOptionsComponent, IconComponent],
  template: `
    <header>
      <h2 #title id="qz-change-store-title" tabindex="-1">Select Store</h2>
      <button type="button" aria-label="Location selector modal close button" (click)="onCloseModal()">
        <qz-icon [icon]="closeIcon" />
      </button>
    </header>
    <qz-checkout-options
      [inert]="isMoving()"
      [cartContent]="cartContent()"
      [currentMerchantId]="currentMerchantId()"
      [otherMerchantIds]="otherMerchantIds()"
      [offerType]="offerType()"
      [addressObject]="addressObject()"
      (selectBranch)="onSelectCart($event)"
    />
  `,
  styleUrl: './store-dialog.css',
  styles: `
    :host {
      max-width: 640px;
    }
    [inert] {
      opacity: 0.6;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeStoreModalComponent {
  /** Callers of the dialog give there what a template gives here. */
  private readonly data = inject<ChangeStoreData | null>(DIALOG_DATA, { optional: true }) ?? {};
  /**
   * The dialog's data is just the starting value of these inputs, so a binding in a template takes
   * precedence.
   */
  readonly cartContent = input(this.data.cartContent);
  readonly currentMerchantId = input(this.data.currentMerchantId);
  readonly otherMerchantIds = input(this.data.otherMerchantIds);
  readonly offerType = input(this.data.offerType);
  readonly addressObject = input(this.data.addressObject);
  readonly closeCallback = input(this.data.closeCallback);
  readonly selectCallback = input(this.data.selectCallback);
  /** What closes with it. */
  readonly dialogRef = input(inject(DialogRef));

  private readonly stores = inject(CurrentStoreService);
  private readonly carts = inject(CartManager);
  private readonly mover = inject(CartMover);
  protected readonly closeIcon = faXmark;
  /**
   * While it is true the options are inert, and a second choice is ignored.
   */
  protected readonly isMoving = signal(false);
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');

  constructor() {
    // It may take the place of a question whose buttons are gone.
    afterNextRender(() => this.title().nativeElement.focus());
  }

  protected async onSelectCart(option: CartAtStore): Promise<void> {
    // A second tap can arrive before the page is drawn inert, and would move the cart twice.
    if (this.isMoving()) return;
    const select = this.selectCallback();
    if (select) {
      select(option);
      // The caller takes over here: no products are moved, no store is stored, and `closeCallback`
      // is not run.
      this.dialogRef().close();
      return;
    }
    // Carts are kept by the id of their store. This is the shopper's live cart, not the
    // `cartContent` input, which serves for asking the stores.
    const cart = cartsOf(this.carts.cartContent).getCartFromType(this.currentMerchantId() ?? '');
    this.isMoving.set(true);
    // A missing or empty cart counts as moved, so the store can change without asking the server
    // to move anything.
    const isMoved = !cart?.hasProducts() || (await this.mover.move(cart.products, option.merchant.id));
    // This must wait for the move, or the shopper would land at the new store without his
    // products.
    if (isMoved) await this.stores.shopAt(option.merchant);
    // After a refusal the dialog is still open, and this lets the shopper choose again.
    this.isMoving.set(false);
  }

  protected onCloseModal(): void {
    this.closeCallback()?.();
    this.dialogRef().close();
  }
}
