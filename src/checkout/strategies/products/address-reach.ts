import { Injectable, inject, signal } from '@angular/core';
import type { Address } from '../../../core/models/address';
import type { CustomerModel } from '../../../core/models/customer';
import { sameId } from '../../../core/models/same-id';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import type { Merchant } from '../../../kit/merchant/merchant';

/** How a store's goods get to an address: by its own drivers, by a carrier, or not at all. */
export type Reach = 'delivery' | 'shipping' | 'none';

const keyOf = ({ id, full_address }: Address): string => String(id ?? full_address);

/** Which addresses the store serves. Each answer belongs to the address that was asked for, whatever is chosen by then. */
@Injectable()
export class AddressReach {
  private readonly vornNet = inject(VornNetService);
  private readonly known = signal<ReadonlyMap<string, Reach>>(new Map());

  of(merchant: Merchant, address: Address | undefined): Reach | undefined {
    return address && this.known().get(`${merchant.id} ${keyOf(address)}`);
  }

  async find(merchant: Merchant, address: Address, customer: CustomerModel): Promise<Reach> {
    const known = this.of(merchant, address);
    if (known) return known;
    const { merchants } = await this.vornNet.preferredMerchants({
      entityId: customer.id,
      address,
      currentMerchantId: merchant.id,
    });
    const stores = merchants ?? [];
    const { offer_types: offers } = stores.find((store) => sameId(store.merchant?.id, merchant.id)) ?? stores[0] ?? {};
    const reach = offers?.delivery ? 'delivery' : offers?.shipping ? 'shipping' : this.last(customer);
    this.known.update((all) => new Map(all).set(`${merchant.id} ${keyOf(address)}`, reach));
    return reach;
  }

  /** A guest's address may be new to the maps: the store decides when it gets the order. */
  private last(customer: CustomerModel): Reach {
    return customer.isGuestCustomerCheckout ? 'delivery' : 'none';
  }
}
