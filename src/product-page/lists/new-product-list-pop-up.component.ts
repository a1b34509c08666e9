import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import type { Product } from '../../core/models/product';
import { ProductListsService } from '../../kit/lists/product-lists.service';
import { Logger } from '../../shared/logger';

/** Without accents and the like, which the server's keys don't have. */
const plain = (name: string): string => name.normalize('NFD').replace(/\p{M}/gu, '').replaceAll('ß', 'ss');

/** A list's key on the server. */
const keyOf = (name: string): string =>
  plain(name)
    .replace(/[^a-z0-9]/gi, '_')
    .toLowerCase();

/** Asks for the name of a new list, which begins with the product. */
@Component({
  selector: 'qz-new-product-list-pop-up',
  template: `<form (submit)="createList($event)">
    <h2>Create a new list</h2>
    <input
      #field
      type="text"
      aria-label="Name of the list"
      placeholder='e.g. "My Products"'
      (input)="name.set(field.value)"
    />
    <div class="qz-actions">
      <button type="button" class="qz-button-outline" (click)="dialog.close()">Cancel</button>
      <button type="submit" class="qz-button-solid" [attr.aria-disabled]="!isNamed()">Create List</button>
    </div>
  </form>`,
  styleUrls: ['../../kit/forms/text-field.css', './new-product-list-pop-up.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewProductListPopUpComponent {
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  private readonly product = inject<{ readonly product: Product }>(DIALOG_DATA).product;
  private readonly lists = inject(ProductListsService);

  protected readonly name = signal('');
  /** Of other letters nothing is left in the key, and all such lists would be one. */
  protected readonly isNamed = computed(() => /[a-z0-9]/i.test(plain(this.name())));

  protected createList(event: Event): void {
    event.preventDefault();
    if (!this.isNamed()) return;
    this.dialog.close(true);
    // The service tells the customer when it fails.
    this.lists
      .updateProductListItem(this.product, true, keyOf(this.name()))
      .catch((failure: unknown) => Logger.error('The list could not be created', failure));
  }
}
