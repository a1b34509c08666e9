import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject } from '@angular/core';
import { SearchBoxInputComponent } from '../search-box/search-box-input.component';
import { SearchBoxResultsComponent } from '../search-box/search-box-results.component';
import { SearchFrame, shopPageOf, textOf } from '../search-box/search-frame';
import type { SearchDialogRequest } from '../../core/start/modal-initiator.service';
import { SHOP_PAGE, onStoreSite } from '../../shared/store-pages';

/**
 * The search as a dialog that fills the window.
 *
 * Its style reaches the dialog around it, which is smaller by default.
 */
@Component({
  // Pages style it under this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'app-simple-modal',
  imports: [SearchBoxInputComponent, SearchBoxResultsComponent],
  templateUrl: './simple-modal.component.html',
  styleUrl: './simple-modal.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SimpleModalComponent extends SearchFrame {
  private readonly dialog = inject<DialogRef<void>>(DialogRef);
  protected readonly data = inject<SearchDialogRequest | null>(DIALOG_DATA);

  readonly merchantId = () => textOf(this.data?.merchantId);
  readonly shopPage = () => shopPageOf(this.data?.shopPage) || onStoreSite(SHOP_PAGE);

  protected onNewInput(text: string): void {
    this.searchInput.set(text);
  }

  protected closeModal(): void {
    this.dialog.close();
  }
}
