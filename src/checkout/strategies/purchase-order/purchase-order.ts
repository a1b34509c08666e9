import { Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import type { SupplyLinkMetadata } from '../../../core/configuration/global-config';
import { Address, type AddressRecord } from '../../../core/models/address';
import { quarterHour } from '../../../kit/state/quarter-hour';
import type { CheckoutData, CheckoutStatus, TipLevel } from '../../../kit/steps/checkout-status';
import { EntityMetadataService } from '../../../kit/supply-link/entity-metadata.service';
import { jsonText } from '../../../shared/plain-data';
import { CheckoutChoices } from '../../framework/checkout-choices';
import { CheckoutTotal } from '../../framework/checkout-total';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { StepsConfig } from '../../framework/steps-config';
import { offeredPayments, paymentInForce } from '../../steps/payment-method/offered-payments';
import { tipLevels } from '../../steps/tip/tip-levels';
import { CartToBuy } from '../cart/cart-to-buy';
import { orderLines } from '../cart/order-lines';
import { paymentData } from '../cart/payment-data';
import { DeliveryDateInfo, deliveryWindow } from './delivery-date-info';

/** What the buyer has decided. Whatever he has not is a default, worked out each time. */
interface PurchaseOrderChoices {
  /** A stored means of payment, by what identifies it. */
  readonly payment: string;
  readonly tip: TipLevel;
  readonly order_note: string;
  readonly po_number: string;
  readonly phone_number: string;
  readonly put_in_storage: boolean;
  /** Only where the distributor knows none. */
  readonly address: AddressRecord;
}

interface PurchaseOrderData extends CheckoutData {
  /** A day as YYYY-MM-DD. */
  readonly delivery_date?: string;
  readonly po_number?: string;
  readonly put_in_storage: boolean;
}

/** A business's order as it stands, as it is shown and as it is sent. */
@Injectable()
export class PurchaseOrder {
  private readonly visit = inject(CheckoutVisit);
  private readonly config = inject(SellerConfig);
  private readonly link = inject(EntityMetadataService);
  private readonly choicesKept = inject(CheckoutChoices);
  private readonly steps = inject(StepsConfig);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly total = inject(CheckoutTotal);

  /** On what terms the supplier sells, as he said with the latest total. */
  readonly latestTerms = signal<SupplyLinkMetadata | undefined>(undefined);
  private readonly terms = computed(() => this.latestTerms() ?? this.link.linkMetaData);

  /** The store that the goods are for. */
  readonly buyer = computed(() => {
    const { merchant } = this.visit.customer();
    return merchant?.id == null ? undefined : merchant;
  });

  readonly isAddressKnown = computed(() =>
    Boolean((this.buyer()?.address as AddressRecord | null | undefined)?.full_address),
  );

  private readonly products = this.cartToBuy.products;
  readonly isReleaseFromStorage = computed(() => Boolean(this.products()[0]?.fromStorage));
  readonly isAllFromStorage = computed(() => this.products().every(({ fromStorage }) => fromStorage));
  readonly isSendToStorage = computed(() => Boolean(this.products()[0]?.toStorage || this.data().put_in_storage));
  /** Goods from storage were bought long ago: they can't be ordered together with others. */
  readonly isMixed = computed(
    () => this.link.anyBillAndStore && !this.cartToBuy.cart()?.noStoredAndNotStoredItemsInCart(),
  );

  /** Whether the goods may stay with the supplier once they are paid. */
  readonly canBeStored = computed(
    () =>
      (this.config.allowStoredItems || Boolean(this.terms().allow_bill_and_store_store)) &&
      !this.products().some((line) => line.fromStorage || line.toStorage || line.isBottle),
  );

  private readonly choices = computed(() => this.choicesKept.of<PurchaseOrderChoices>(this.visit.purchase()));
  private readonly payment = computed(() =>
    paymentInForce(offeredPayments(this.visit.customer(), this.config, false), this.choices().payment),
  );
  private readonly tip = computed(() => {
    const { tip } = this.choices();
    const levels = tipLevels(this.cartToBuy.merchant(), this.cartToBuy.subtotal(), tip?.amount);
    return this.steps.isEnabled('tip') ? levels.find(({ key }) => key === tip?.key) : undefined;
  });

  readonly paymentTerms = computed(() => this.terms().payment_terms ?? undefined);

  /** The supplier's last hour for a van passes while the page is open. */
  private readonly lookedAt = signal(Date.now());
  private readonly day = computed(() => {
    quarterHour();
    this.lookedAt();
    return DeliveryDateInfo.fromEntityMetadata(this.terms(), this.config.merchantTimezone).getNextDeliveryDate();
  });
  /** The day that stood beside the latest total, and the one that the buyer had read before. */
  private readonly days = linkedSignal<string | undefined, { readonly read?: string; readonly missed?: string }>({
    source: () => (this.total.isSettled() ? this.day() : undefined),
    computation: (day, before) => {
      const { value = {} } = before ?? {};
      return !day || day === value.read ? value : { read: day, missed: value.read };
    },
  });
  readonly missedDay = computed(() => this.days().missed);

  readonly data = computed<PurchaseOrderData>(() => {
    const choices = this.choices();
    return {
      offer_type: 'purchase_order',
      address: this.isAddressKnown() || !choices.address ? undefined : new Address(choices.address),
      delivery_date: this.day(),
      credit_card: this.payment(),
      tip: this.tip(),
      order_note: choices.order_note,
      po_number: choices.po_number,
      phone_number: choices.phone_number ?? this.visit.customer().phone_number,
      put_in_storage: this.canBeStored() && Boolean(choices.put_in_storage),
    };
  });

  readonly status = computed<CheckoutStatus>(() => ({
    order: this.products(),
    customer: this.visit.customer(),
    merchant: this.cartToBuy.merchant(),
    checkoutData: this.data(),
  }));

  /** What the buyer and the cart decide, and the day of the van, whose prices count. */
  readonly priceQuestion = computed(() => {
    const { tip, put_in_storage, credit_card, delivery_date } = this.data();
    const lines = this.lines();
    if (!lines.length || !this.buyer()) return undefined;
    return jsonText([
      lines,
      this.buyer()!.id,
      tip,
      put_in_storage,
      paymentData(credit_card),
      this.cartToBuy.subtotal(),
      delivery_date,
    ]);
  });

  /** Looks at the clock once more: whoever orders now may have come too late for the van that he has read of. */
  lookAtClock(): void {
    this.lookedAt.set(Date.now());
  }

  choose(patch: Partial<PurchaseOrderChoices>): void {
    this.choicesKept.change<PurchaseOrderChoices>(this.visit.purchase(), patch);
  }

  formatOrder() {
    const { offer_type, tip, order_note, po_number, delivery_date } = this.data();
    const { id, type } = this.cartToBuy.merchant().inventory_owner ?? {};
    return {
      offer_type,
      tip: tip?.amount ?? 0,
      coupon: '',
      order_note,
      po_number,
      add_delivery_fee: true,
      delivery_window: delivery_date && deliveryWindow(delivery_date, this.config.merchantTimezone),
      is_a_gift: false,
      payment_receiver: id == null ? undefined : `${id}_${type}`,
      products: this.lines(),
    };
  }

  /** A business that has no means of payment here, or chooses none, gets a bill. */
  formatCustomer() {
    const { credit_card, phone_number, address } = this.data();
    const id = this.buyer()?.id;
    const billed = { payment_method_token: `out_of_band_${id}`, payment_gateway: 'out_of_band' };
    return { id, phone_number, payment_method: credit_card ? paymentData(credit_card) : billed, address };
  }

  private lines() {
    return orderLines(this.cartToBuy.productsInStock(), this.data().put_in_storage);
  }
}
