import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus';
import { GuestCheckoutService } from '../../../core/cart/order/guest-checkout.service';
import { wholeAddress } from '../address-text';
import { IconComponent } from '../../../core/display/icon.component';
import type { AddressRecord } from '../../../core/models/address';
import { sameId } from '../../../core/models/same-id';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import type { CheckoutStepComponent, NextButtonState } from '../../../kit/steps/checkout-step';
import { richText } from '../../../kit/steps/rich-text';
import { AddressFormComponent, type SavedAddresses } from '../form/address-form.component';
import { AddressRowComponent } from '../form/address-row.component';

/** Customers of the older screens have their addresses sorted by what they are for. */
interface AddressLists {
  readonly addresses?: readonly AddressRecord[];
  readonly deliveryAddresses?: readonly AddressRecord[];
  readonly allAddresses?: readonly AddressRecord[];
}

const isSame = (one: AddressRecord, other: AddressRecord): boolean =>
  one.id != null || other.id != null
    ? sameId(one.id, other.id)
    : Boolean(one.full_address) && one.full_address === other.full_address;

/** The checkout step in which a customer chooses one of his addresses, or adds one. */
@Component({
  selector: 'qz-address-selector',
  imports: [AddressFormComponent, AddressRowComponent, IconComponent],
  templateUrl: './address-selector.component.html',
  styleUrl: './address-selector.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddressSelectorComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  readonly addressType = input<'delivery' | 'billing'>('delivery');
  /** Ids of addresses to which no store delivers. */
  readonly undeliverableAddresses = input<ReadonlySet<unknown>>(new Set());

  /** Takes the chosen address, and whether the checkout goes on to the next step. */
  readonly addressSelected = input<(address: AddressRecord, advance?: boolean) => void>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /** Saved here a moment ago: the checkout may still hold the customer as he was. */
  private readonly added = signal<AddressRecord | undefined>(undefined);
  private readonly isFormWanted = signal<boolean | undefined>(undefined);
  /** Something stands in the form that is not saved yet. */
  protected readonly isTyped = signal(false);

  private readonly isDelivery = computed(() => this.addressType() === 'delivery');
  private readonly current = computed((): AddressRecord => {
    const { address, billingAddress } = this.checkoutStatus().checkoutData;
    return (this.isDelivery() ? address : billingAddress) ?? {};
  });
  private readonly customerAddresses = computed(() => {
    const customer: AddressLists = this.checkoutStatus().customer;
    const list = (this.isDelivery() ? customer.deliveryAddresses : customer.allAddresses) ?? customer.addresses ?? [];
    const added = this.added();
    return added && !list.some((address) => isSame(address, added)) ? [...list, added] : list;
  });

  /** The latest comes first. */
  protected readonly customerAddressesList = computed(() =>
    this.customerAddresses()
      .map((address) => ({
        address,
        text: wholeAddress(address),
        row: { ...address, undeliverable: this.isDelivery() && this.isUndeliverable(address) },
        isSelected: isSame(address, this.current()),
      }))
      .reverse(),
  );
  protected readonly shouldShowNewAddress = computed(() => this.isFormWanted() ?? !this.customerAddresses().length);
  protected readonly shouldShowCancelButton = computed(() => this.customerAddresses().length > 0);
  protected readonly isGuest = inject(GuestCheckoutService).isGuestCheckoutEnabled();
  /** Who sends somebody a gift has not moved there. */
  protected readonly becomesDefault = computed(
    () => !this.checkoutStatus().checkoutData.gift_data?.is_a_gift || !this.customerAddresses().length,
  );
  protected readonly plus = faPlus;

  readonly hasValue = computed(() => Boolean(this.checkoutStatus().checkoutData.address));
  /** The order would go to the former address, while the shopper reads the one that he has typed. */
  readonly canCheckout = computed(() => this.hasValue() && !this.isTyped());
  readonly nextButtonState = computed((): NextButtonState => {
    if (this.shouldShowNewAddress()) return 'hidden';
    return this.hasValue() ? 'enabled' : 'disabled';
  });
  readonly title = computed(() => {
    const { title } = this.current();
    if (this.hasValue() && this.isTyped()) return richText`Save your <b>new address</b>`;
    if (!this.hasValue()) return richText`Choose a <b>${this.isDelivery() ? 'Delivery' : 'Billing'}</b> Address`;
    const words = [title, wholeAddress(this.current())].filter(Boolean);
    return this.isDelivery()
      ? richText`To <b>${words.join(' at ')}</b>`
      : richText`Billing address: <b>${words.join(' - ')}</b>`;
  });

  protected toggleNewAddress(): void {
    this.isTyped.set(false);
    this.isFormWanted.set(!this.shouldShowNewAddress());
    // What was clicked is gone, and so is its focus.
    afterNextRender(() => this.host.querySelector<HTMLElement>('input, button')?.focus(), { injector: this.injector });
  }

  protected choose(address: AddressRecord): void {
    this.addressSelected()?.(address);
  }

  protected onComplete(saved: SavedAddresses | void): void {
    if (!saved?.new_address) return this.toggleNewAddress();
    this.isFormWanted.set(undefined);
    this.isTyped.set(false);
    this.added.set(saved.new_address);
    this.addressSelected()?.(saved.new_address, true);
  }

  private isUndeliverable({ id }: AddressRecord): boolean {
    return [...this.undeliverableAddresses()].some((other) => sameId(other as string, id));
  }
}
