/*
 * Shows one order of an invoice as a link to its details above a static list of its products.
 * Everything derives from the order input: its id feeds the visible number and the navigation
 * parameters, and its product rows are turned into products for the list. A new order object
 * therefore updates link and list together.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { faArrowUpRightFromSquare } from '@fortawesome/free-solid-svg-icons/faArrowUpRightFromSquare';
import { IconComponent } from '../../core/display/icon.component';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import type { Invoice } from '../../lines';
import { OrderProductItemsComponent } from './order-product-items.component';
import { orderedProduct } from './ordered-product';

/** An order that an invoice bills, with those of its products that stand on the invoice. */
@Component({
  selector: 'qz-invoice-item-order',
  imports: [IconComponent, NamedByDirective, OrderProductItemsComponent, PageNavigationDirective],
  template: `
    <a
      aria-label="Go to order screen"
      qzPageNavigation="ORDER_DETAILS"
      [qzNamedBy]="words"
      [qzPageNavigationParams]="link()"
      ><span #words>Order #{{ order().id }}</span> <qz-icon [icon]="icon"
    /></a>
    <qz-order-product-items isStatic [products]="products()" />
  `,
  styles: `
    :host {
      display: block;
    }
    a {
      display: inline-block;
      padding: var(--qz-space-2) 0;
      color: inherit;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceItemOrderComponent {
  readonly order = input.required<Invoice['orders'][number]>();

  protected readonly icon = faArrowUpRightFromSquare;
  protected readonly link = computed(() => ({ orderId: this.order().id }));
  /**
   * The rows must be there, as nothing stands in for a missing list; an empty one gives an empty
   * list of products. Note that map also passes the index, so a second parameter added to
   * orderedProduct would receive it.
   */
  protected readonly products = computed(() => this.order().single_product_orders.map(orderedProduct));
}
