import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';

/** For which business somebody buys or pays, where no heading says who is signed in. Shoppers buy for themselves. */
@Component({
  selector: 'qz-buyer',
  template: `@if (business(); as name) {
    For <b>{{ name }}</b>
  }`,
  styles: `
    :host {
      display: block;
      margin-bottom: var(--qz-space-3);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line) var(--qz-font);
      overflow-wrap: anywhere;
    }

    :host:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BuyerComponent {
  private readonly customers = inject(CustomerManager);
  protected readonly business = computed(() => this.customers.getCustomer().merchant?.name);
}
