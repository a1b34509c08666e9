/*
 * Fetches store records and wraps each in a Merchant, sharing one Outcome between all who ask for
 * the same store. Full and slim records are kept apart, so a store held slim is still requested in
 * full when someone needs that. A failed load is forgotten, and the next call sends a new request.
 */
import { Injectable, inject } from '@angular/core';
import type { MerchantRecord } from '../../core/configuration/global-config';
import type { Identifier } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { Outcome } from '../../core/state/outcome';
import { Merchant } from './merchant';

const SLIM_FIELDS =
  'id name address phone_number email display_email social_links website accept_orders pickup delivery shipping inventory_owner allow_delivery_tip tip_config allow_pickup_tip allow_custom_tip allow_cash_tip tip_levels default_tip default_delivery_tip default_pickup_tip app_message referral_program wine_club app_notification minimum_store_credit_amount maximum_store_credit_amount user_defined_store_credit allow_store_credit_use allow_store_credit_use_with_discount store_credit_points_mode allow_manual_address nickname display_name aggregation_type chain current_payment_gateway_name require_billing_address'.split(
    ' ',
  );

type Answer = Promise<{ readonly merchant?: MerchantRecord }>;
type Loads = Map<string, Outcome<Merchant>>;

/** Loads stores, each once for the life of the page. */
@Injectable({ providedIn: 'root' })
export class MerchantLoaderService {
  private readonly vornNet = inject(VornNetService);
  private readonly full: Loads = new Map();
  private readonly slim: Loads = new Map();

  getMerchant(id: Identifier): Outcome<Merchant> {
    return this.load(this.full, id, () => this.vornNet.merchants.getMerchant(id));
  }

  /** The same with only what a checkout needs. */
  getSlimMerchant(id: Identifier): Outcome<Merchant> {
    return this.load(this.slim, id, () => this.vornNet.merchants.getSlimMerchant(id, SLIM_FIELDS));
  }

  private load(loads: Loads, id: Identifier, request: () => Answer): Outcome<Merchant> {
    // The ids 5 and '5' name the same store, but a Map would keep them as two keys.
    const key = String(id);
    const known = loads.get(key);
    if (known) return known;
    const merchant = new Outcome(request().then((answer) => new Merchant(answer?.merchant)));
    // Kept while the answer is still under way, so that callers in the meantime join this request
    // and send none of their own.
    loads.set(key, merchant);
    // A store that a bad line kept from loading may be asked for again.
    merchant.catch(() => loads.delete(key));
    return merchant;
  }
}
