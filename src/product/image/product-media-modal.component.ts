import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject, signal } from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import type { Product } from '../../core/models/product';
import { mediaAddresses } from './open-product-media';

/**
 * All pictures of a product, one of them large. It is opened by `openProductMedia`.
 *
 * Its style reaches the dialog around it, which it fills.
 */
@Component({
  selector: 'qz-product-media-modal',
  imports: [IconComponent],
  templateUrl: './product-media-modal.component.html',
  styleUrl: './product-media-modal.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductMediaModalComponent {
  protected readonly cross = faXmark;
  protected readonly images = mediaAddresses(inject<{ product: Product }>(DIALOG_DATA).product);
  readonly selectedIndex = signal(0);

  private readonly dialog = inject<DialogRef<void>>(DialogRef);

  selectImage(index: number): void {
    this.selectedIndex.set(index);
  }

  closeModal(): void {
    this.dialog.close();
  }
}
