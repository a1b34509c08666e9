/*
 * Joins the frame's address and the widget controller to the store picker. The address says which
 * stores to show and is read once, when the screen is created; the signals of the controller keep
 * the rest up to date. Checkout and product events go straight back to the controller.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { type ListedStore, StorePickerComponent, type SupplyQuery } from '../../locations';
import { OPEN_SCREEN } from '../../screens';
import { StoreLocatorWidgetController } from './store-locator-widget-controller';

/** The stores that the frame's address asks for. */
@Component({
  selector: 'qz-locator-map-screen',
  imports: [StorePickerComponent],
  template: `
    <qz-store-picker
      [hasHeader]="!widget.isInlineMode()"
      [type]="widget.offerType()"
      [queryParams]="queryParams"
      [merchantsIds]="merchantsIds"
      [markers]="widget.markers()"
      [onSelect]="onSelect()"
      [canCheckout]="widget.canCheckout()"
      [storesInCart]="widget.storesInCart()"
      (onGoToCheckout)="widget.goToCheckout($event)"
      (onOpenProduct)="widget.openProduct($event)"
    />
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LocatorMapScreenComponent {
  protected readonly widget = inject(StoreLocatorWidgetController);
  private readonly params = inject(OPEN_SCREEN).params;

  protected readonly queryParams = this.params['query_params'] as SupplyQuery | undefined;
  /**
   * '12,,15' gives ['12', '15'], and an absent parameter gives an empty list.
   */
  protected readonly merchantsIds = String(this.params['merchant_ids'] ?? '')
    .split(',')
    .filter(Boolean);
  /**
   * The picker gets a handler only if the page serves setMerchant; otherwise it gets undefined.
   */
  protected readonly onSelect = computed(() =>
    this.widget.canSetMerchant() ? (store: ListedStore) => this.widget.setMerchant(store) : undefined,
  );
}
