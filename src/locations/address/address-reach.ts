import { Injectable, inject, signal } from '@angular/core';
import type { Address } from '../../core/models/address';
import type { CustomerModel } from '../../core/models/customer';
import { sameId } from '../../core/models/same-id';
import { VornNetService } from '../../core/rest/vorn-net.service';
import type { Merchant } from '../../kit/merchant/merchant';

/** How a store's goods get to an address: by its own drivers, or by a carrier. */
export type Way = 'delivery' | 'shipping';

/** A way that it does not have is false. */
type Store = Pick<Merchant, 'id'> & Partial<Pick<Merchant, Way>>;

const keyOf = ({ id, full_address }: Address): string => String(id ?? full_address);

/** Which addresses the store serves. Each answer belongs to the address that was asked for, whatever is chosen by then. */
@Injectable()
export class AddressReach {
  private readonly vornNet = inject(VornNetService);
  private readonly known = signal<ReadonlyMap<string, readonly Way[]>>(new Map());

  /** The ways that lead there, the best first: none for an address that the store does not serve. */
  of(merchant: Store, address: Address | undefined): readonly Way[] | undefined {
    return address && this.known().get(`${merchant.id} ${keyOf(address)}`);
  }

  /**
   * The platform may name another store, which brings the goods in place of this one, but only in a way that this one has.
   *
   * @param fromAnyStore whether that does not matter
   */
  async find(merchant: Store, address: Address, customer: CustomerModel, fromAnyStore = false): Promise<void> {
    if (this.of(merchant, address)) return;
    const { merchants } = await this.vornNet.preferredMerchants({
      entityId: customer.id,
      address,
      currentMerchantId: merchant.id,
    });
    const stores = merchants ?? [];
    const own = stores.find((store) => sameId(store.merchant?.id, merchant.id));
    const { offer_types: offers } = own ?? stores[0] ?? {};
    const isOpen = (way: Way) => offers?.[way] && (own || fromAnyStore || merchant[way] !== false);
    const found = (['delivery', 'shipping'] as const).filter(isOpen);
    // A guest's address may be new to the maps: the store decides when it gets the order.
    const ways = !found.length && customer.isGuestCustomerCheckout ? (['delivery'] as const) : found;
    this.note(merchant, address, ways);
  }

  /** The store's drivers don't go there after all. Says whether a parcel does. */
  giveUpDelivery(merchant: Store, address: Address | undefined): boolean {
    const ways = this.of(merchant, address);
    if (!ways?.includes('delivery') || !ways.includes('shipping')) return false;
    this.note(merchant, address!, ['shipping']);
    return true;
  }

  private note(merchant: Store, address: Address, ways: readonly Way[]): void {
    this.known.update((all) => new Map(all).set(`${merchant.id} ${keyOf(address)}`, ways));
  }
}
