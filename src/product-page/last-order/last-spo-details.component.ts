/*
 * Fetches the last order of one option in one store and words it as a date, an amount and a price
 * per unit. The store, option and customer ids drive an effect, which clears the shared load and
 * asks again when all three are known. The order that the template reads is derived from that
 * load, and is undefined until an answer is ready, which leaves the element empty and hidden.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { ProductOptionRecord } from '../../core/models/product';
import type { LastOrder } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { formatMoney } from '../../kit/display/money.pipe';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { latestLoad } from '../../kit/state/latest-load';

const day = new Intl.DateTimeFormat('en-US', { year: 'numeric', month: '2-digit', day: '2-digit' });

/** When the customer bought this option last, how much of it, and at what price. */
@Component({
  selector: 'qz-last-spo-details',
  template: `@if (order(); as last) {
    <b>Last purchased</b>&ngsp;<span>{{ last.date }}</span
    >&ngsp;<span>{{ last.quantity }}</span
    >&ngsp;<span>{{ last.price }}</span>
  }`,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--qz-space-3);
      color: var(--qz-ink-soft);
      font-family: var(--qz-font);
      font-size: var(--qz-text-1);
    }
    :host:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LastSpoDetailsComponent {
  readonly option = input<ProductOptionRecord | null>();

  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly turns = inject(CustomerTurns);
  private readonly load = latestLoad<LastOrder>();

  /** The store, option and customer of the order. An option may be a new record and still be the same. */
  private readonly storeId = computed(() => this.option()?.merchant_id);
  /**
   * A computed value tells its readers only when it differs from the one before, so a new record
   * with the same id sends no second request.
   */
  private readonly optionId = computed(() => this.option()?.option_id);
  private readonly customerId = computed(() => this.customers.getCustomer().id);

  protected readonly order = computed(() => {
    const order = this.load.state() === 'ready' ? this.load.value()?.single_product_order : undefined;
    if (!order) return undefined;
    const { created_at, quantity = 0, price, stock_unit: unit } = order;
    const name = unit?.unit_name ?? 'Item';
    // Base units become selling units: 36 with 12 to a case is 3. The || also turns 0 into 1, so
    // nothing is divided by zero.
    const count = quantity / (unit?.num_of_base_units || 1);
    // A missing or unreadable time gives an invalid date, and format would throw on it. That is
    // why the date is checked below and left blank.
    const date = new Date(created_at ?? '');
    return {
      date: Number.isNaN(date.getTime()) ? '' : day.format(date),
      quantity: `${count} ${name}${count > 1 ? 's' : ''}`,
      price: `${formatMoney(price)}/${name}`,
    };
  });

  constructor() {
    effect(() => {
      const [storeId, optionId, customerId] = [this.storeId(), this.optionId(), this.customerId()];
      // It is called outside untracked and its result is dropped: the call is here so that the
      // effect runs again when the turn changes but the ids do not.
      this.turns.count();
      untracked(() => {
        // The order of another option, customer or business must not stand here, whatever becomes of the answer.
        this.load.clear();
        if (storeId == null || optionId == null || customerId == null) return;
        // The customer's id is not sent along; it decides whether and when to ask. The async
        // wrapper turns an error thrown at once into a rejected promise.
        void this.load.run(async () => this.vornNet.getLastOrderDetails(storeId, optionId));
      });
    });
  }
}
