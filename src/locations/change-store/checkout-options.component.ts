/*
 * Asks the server how the cart would fare at the stores of the chain and shows a card for each
 * option. The request starts once, when the component is initialised; its answer is kept in
 * `load`, from which the order and the numbering of the cards are computed. A choice is emitted to
 * the parent, which decides what happens to the cart.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import type { Identifier } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { Logger } from '../../shared/logger';
import { BusinessCardComponent } from '../store-card/business-card.component';
import { StoreListComponent } from '../store-card/store-list.component';
import { type CartAtStore, withOfferTypes } from './cart-at-store';

/** A line of the cart that the stores are asked about. */
export interface CartContentLine {
  readonly option_id?: Identifier;
  readonly product_id?: Identifier;
  readonly product_modifiers?: unknown;
  readonly quantity?: number;
}

/** How the cart would look at each store of the chain, the current store first. */
@Component({
  selector: 'qz-checkout-options',
  imports: [BusinessCardComponent, StoreListComponent],
  template: `
    <qz-store-list [load]="load" [none]="options().length ? undefined : 'No store can take this order.'">
      @for (option of options(); track option.merchant.id; let place = $index) {
        @let isCurrent = place === 0 && hasCurrent();
        <qz-business-card
          [attr.data-hook]="isCurrent ? 'current-business-card' : 'alternate-business-card'"
          [index]="hasCurrent() ? place : place + 1"
          [isCurrent]="isCurrent"
          [business]="option.merchant"
          [cartProducts]="option.items"
          [shouldShowFocusLocation]="false"
          (onSelect)="selectBranch.emit(option)"
        />
      }
    </qz-store-list>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutOptionsComponent implements OnInit {
  /**
   * The inputs are read when the stores are asked. Changing one later does not by itself ask
   * again.
   */
  readonly cartContent = input<readonly CartContentLine[]>();
  readonly currentMerchantId = input<Identifier>();
  readonly otherMerchantIds = input<readonly Identifier[]>();
  readonly offerType = input<string>();
  readonly addressObject = input<{ readonly full_address?: string | null } | null>();
  readonly selectBranch = output<CartAtStore>();

  private readonly network = inject(VornNetService);
  /**
   * True when the answer has neither a current store nor others; a current store alone is enough
   * to show.
   */
  protected readonly load = latestLoad<{ readonly current?: CartAtStore; readonly others: readonly CartAtStore[] }>(
    ({ current, others }) => !current && !others.length,
  );
  /**
   * The template numbers cards with it, so the other stores start at 1 either way: with a current
   * store at place 0 the next has place 1, and without one place 0 is raised to 1.
   */
  protected readonly hasCurrent = computed(() => this.load.value()?.current !== undefined);
  protected readonly options = computed(() => {
    // Before the first answer there is no value, and the defaults make this an empty list.
    const { current, others = [] } = this.load.value() ?? {};
    return current ? [current, ...others] : others;
  });

  ngOnInit(): void {
    // The constructor would be too early, as the inputs are not bound yet.
    void this.load.run(() => this.askForOptions());
  }

  private async askForOptions() {
    try {
      const { current_cart, carts } = await this.network.getCheckoutOptions(
        this.cartContent(),
        this.currentMerchantId() ?? '',
        this.otherMerchantIds(),
        this.offerType(),
        this.addressObject()?.full_address ?? '',
      );
      // A null cart has to become undefined, because `hasCurrent` compares with undefined and
      // would take null for a store.
      return { current: current_cart ? withOfferTypes(current_cart) : undefined, others: carts.map(withOfferTypes) };
    } catch (failure) {
      Logger.error('[CheckoutOptions] The stores could not be compared', failure);
      // Thrown again so that the load fails, too; otherwise it would end with undefined as its
      // answer.
      throw failure;
    }
  }
}
