import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { writeCookie } from '../../shared/cookies';
import { IconComponent } from '../../core/display/icon.component';
import { ElementStorageService } from '../../kit/storage/element-storage.service';
import { reloadPage } from '../../shared/leave-page';
import { CartOption } from './cart-option';
import { CheckoutOptionsComponent } from './checkout-options.component';

const CURRENT_STORE = 'qz_currentMerchantId';

export interface ChangeStoreData {
  readonly cartContent?: unknown;
  readonly currentMerchantId?: string | number;
  readonly otherMerchantIds?: readonly (string | number)[];
  readonly offerType?: string;
  readonly addressObject?: { readonly full_address?: string } | null;
  readonly closeCallback?: () => void;
  readonly selectCallback?: (option: CartOption) => void;
}

/** Moves the cart to another store of the chain, or hands the chosen store to whoever asked. */
@Component({
  selector: 'qz-change-store-modal',
  imports: [CheckoutOptionsComponent, IconComponent],
  template: `
    <header>
      <h2 id="qz-change-store-title">Select Store</h2>
      <button type="button" aria-label="Location selector modal close button" (click)="onCloseModal()">
        <qz-icon [icon]="closeIcon" />
      </button>
    </header>
    <qz-checkout-options
      [cartContent]="data.cartContent"
      [currentMerchantId]="data.currentMerchantId ?? ''"
      [otherMerchantIds]="data.otherMerchantIds"
      [offerType]="data.offerType"
      [addressObject]="data.addressObject"
      (selectBranch)="onSelectCart($event)"
    />
  `,
  styles: `
    :host {
      display: block;
      max-width: 960px;
      margin: 0 auto;
      padding: var(--qz-space-5) var(--qz-space-4);
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      margin-bottom: var(--qz-space-4);
    }
    h2 {
      margin: 0;
      font-size: var(--qz-text-5);
    }
    header button {
      width: var(--qz-target);
      height: var(--qz-target);
      border: 0;
      border-radius: 50%;
      background: none;
      font-size: var(--qz-text-4);
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeStoreModalComponent {
  protected readonly data = inject<ChangeStoreData>(DIALOG_DATA);
  protected readonly closeIcon = faXmark;
  private readonly dialog = inject(DialogRef);
  private readonly storage = inject(ElementStorageService);

  protected onSelectCart(option: CartOption): void {
    if (this.data.selectCallback) {
      this.data.selectCallback(option);
      this.dialog.close();
      return;
    }
    this.storage.store(CURRENT_STORE, option.merchant.id);
    writeCookie(CURRENT_STORE, option.merchant.id);
    reloadPage();
  }

  protected onCloseModal(): void {
    this.data.closeCallback?.();
    this.dialog.close();
  }
}
