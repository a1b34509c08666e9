/*
 * Sums up a store in a short or a full form. The merchant feeds one StoreHours, from which the
 * template takes whether it is open and when it opens next. Found items show in either form and
 * even without hours, whereas the offers need both the full form and known hours.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { StoreHours } from '../hours/store-hours';
import type { ListedStore } from '../store/listed-store';
import type { StoreRecord } from '../store/store-record';
import { MerchantHoursPreviewComponent } from './merchant-hours-preview.component';

/** "2 items": how many of the searched products a store has. */
export const availableProducts = (store?: Pick<ListedStore, 'available_products'>): string => {
  // A missing list counts like an empty one and gives no text. One product gives "1 item", two
  // give "2 items".
  const count = store?.available_products?.length ?? 0;
  return count ? `${count} item${count > 1 ? 's' : ''}` : '';
};

/** What a store has of the searched products, whether it is open, and how it hands goods over. */
@Component({
  selector: 'qz-merchant-status',
  imports: [MerchantHoursPreviewComponent],
  template: `
    @let store = merchant();
    @let isOpen = hours().isOpenNow();
    @if (items(); as items) {
      <span class="qz-items">{{ items }}</span>
    }
    @if (hours().hasStoreHours()) {
      <span class="qz-hours" [class.store-open]="isOpen">
        @if (!fullStatus()) {
          {{ isOpen ? 'Open' : 'Opens at ' + next() }}
        } @else if (isOpen) {
          <qz-merchant-hours-preview [merchant]="store" />
        } @else {
          Opens at: {{ next() }}
        }
      </span>
      @if (fullStatus() && offers().length) {
        <span class="qz-offers" role="group" aria-label="Available offer types">
          @for (offer of offers(); track offer) {
            <span>{{ offer }}</span>
          }
        </span>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--qz-space-3);
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
    .qz-items,
    .store-open {
      color: var(--qz-ink);
      font-weight: var(--qz-weight-strong);
    }
    .qz-offers {
      display: inline-flex;
      gap: var(--qz-space-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantStatusComponent {
  readonly merchant = input<StoreRecord>();
  /** Today's hours and the offers, too, for which a row of a list has no room. */
  readonly fullStatus = input(false);

  protected readonly hours = computed(() => new StoreHours(this.merchant() ?? {}));
  /**
   * Falls back to an empty text, as the template appends it to "Opens at" and would otherwise
   * print "undefined" or "null".
   */
  protected readonly next = computed(() => this.hours().getNextOpenTimeString() ?? '');
  /**
   * Only listed stores carry products. A plain record passes through the cast as well, and simply
   * has no items.
   */
  protected readonly items = computed(() => availableProducts(this.merchant() as ListedStore | undefined));
  protected readonly offers = computed(() => {
    const { pickup, delivery, shipping } = this.merchant() ?? { id: '' };
    // Keeps a fixed order and drops what is not offered: pickup and shipping give "Pickup",
    // "Shipping". The labels differ from each other, so the template can track them by their text.
    return [pickup && 'Pickup', delivery && 'Delivery', shipping && 'Shipping'].filter(Boolean);
  });
}
