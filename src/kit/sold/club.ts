import type { ClubAddon, ClubRecord } from '../../core/rest/answers';
import { formatMoney } from '../display/money.pipe';
import { recordModel } from '../../shared/record-model';

type Lists = Pick<ClubRecord, 'addons' | 'fulfillers' | 'limited_cycle_options'>;
type WithLists = { readonly [Name in keyof Lists]-?: NonNullable<Lists[Name]> };

/** A club that customers join: a delivery in each cycle. Where a store has nothing to choose from, the server says null. */
export class Club extends recordModel<Omit<ClubRecord, keyof Lists> & WithLists>() {
  constructor(record?: Partial<ClubRecord> | null) {
    const { addons, fulfillers, limited_cycle_options } = record ?? {};
    super({
      ...record,
      addons: addons ?? [],
      fulfillers: fulfillers ?? [],
      limited_cycle_options: limited_cycle_options ?? [],
    });
  }

  /** What pages hand on when somebody wants to join. */
  getCheckoutObject() {
    const { id, name, description, total_amount, amount, display_amount, delivery_fee, tax_amount } = this;
    const { subscribed, image, cycle, limited_cycle_options, limited_cycle_enabled, addons } = this;
    return {
      ...{ id, name, description, total_amount, amount, display_amount, delivery_fee, tax_amount },
      ...{ subscribed, image, cycle, limited_cycle_options, limited_cycle_enabled, addons },
    };
  }

  /** Of one delivery. Not every store writes it for people, and a club for one product costs what that does. */
  get shownPrice(): string | undefined {
    const price = this.display_amount ?? (Number(this.amount) ? this.amount : undefined);
    return price == null ? undefined : typeof price === 'number' ? price.toFixed(2) : price;
  }

  /** With how often it is paid: "$48.00 /Monthly". Some stores write their prices in words. */
  get priceText(): string {
    const price = this.shownPrice ?? '';
    const text = price && !Number.isNaN(Number(price)) ? `$${price}` : price;
    return [text, this.cycle_friendly_name].filter(Boolean).join(' /');
  }

  /** What a cycle costs with its tax, and with the plan that is chosen. Nothing where that is unknown. */
  getPriceCycle(plan?: ClubAddon): string {
    if (this.total_amount == null) return '';
    const extra = Number(plan?.subtotal_amount ?? 0);
    const taxRate = (Number(this.tax_amount) || 0) / (Number(this.amount) || Infinity);
    const price = formatMoney(Number(this.total_amount) + extra * (1 + taxRate));
    return [price, this.cycle].filter(Boolean).join(' / ');
  }

  hasPickup(): boolean {
    return Boolean(this.allow_pickup);
  }

  hasDelivery(): boolean {
    return Boolean(this.addons.some(({ is_delivery_fee }) => is_delivery_fee));
  }

  hasShipping(): boolean {
    return Boolean(this.addons.some(({ description }) => description === 'Shipping Fee'));
  }

  get isSubscribed(): boolean {
    return Boolean(this.subscribed);
  }

  get hasFulfiller(): boolean {
    return this.fulfillers.length > 0;
  }

  get hasManyFulfillers(): boolean {
    return this.fulfillers.length > 1;
  }

  /** The plans that one can choose from. A store keeps those that it has given up, for whoever is still on them. */
  get selectableAddons(): readonly ClubAddon[] {
    return this.addons.filter(({ is_selectable, active }) => is_selectable && active !== false);
  }

  get hasSelectableAddons(): boolean {
    return this.selectableAddons.length > 0;
  }
}
