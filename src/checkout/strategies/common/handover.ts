import { type Signal, computed, inject } from '@angular/core';
import { GuestCheckoutService } from '../../../core/cart/order/guest-checkout.service';
import { Address, type AddressRecord } from '../../../core/models/address';
import type { Merchant } from '../../../kit/merchant/merchant';
import type { CheckoutOfferType } from '../../../kit/steps/checkout-status';
import { AddressReach, type Way } from '../../../locations';
import { localStore } from '../../../shared/storage';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { LAST_OFFER_TYPE } from '../../steps/offer-type/last-offer-type';

export interface HandoverChoices {
  /** The address decides whether goods are delivered or shipped. */
  readonly offer_type: 'pick_up' | 'delivery';
  readonly address: AddressRecord;
}

interface HandoverTerms {
  readonly choices: Signal<Partial<HandoverChoices>>;
  /** The store that hands the goods over. */
  readonly merchant: Signal<Merchant>;
  readonly canBePickedUp: () => boolean | undefined;
  /** The ways to an address that are open to these goods, if the store goes there. */
  readonly ways: () => readonly Way[];
  /** Whether another store than this one may hand them over. */
  readonly fromAnyStore?: boolean;
}

export type Handover = ReturnType<typeof handover>;

/** How the buyer gets his goods: what he chose, what follows from it, and the defaults for the rest. */
export function handover({ choices, merchant, canBePickedUp, ways, fromAnyStore }: HandoverTerms) {
  const visit = inject(CheckoutVisit);
  const reach = inject(AddressReach);
  /** Whoever orders here as a guest need not type it again. It may be somebody else's: only a choice lasts longer. */
  const lastGuestAddress = inject(GuestCheckoutService).getLatestAddressDetails();

  const availableOfferTypes = computed(() => [
    ...(canBePickedUp() ? ['pick_up' as const] : []),
    ...(ways().length ? ['delivery' as const] : []),
  ]);
  /** What was chosen now or the last time, or the only way that is open. */
  const offerChoice = computed(() => {
    const open = availableOfferTypes();
    const wanted = [choices().offer_type, localStore.get(LAST_OFFER_TYPE)];
    const isGuest = visit.customer().isGuestCustomerCheckout;
    return (
      wanted.flatMap((type) => open.find((one) => one === type) ?? [])[0] ??
      (open.length === 1 || (isGuest && open[0] === 'pick_up') ? open[0] : undefined)
    );
  });

  const wantedAddress = computed(() => {
    const { addresses, default_address, isGuestCustomerCheckout } = visit.customer();
    const { address: chosen } = choices();
    // It may have been edited since.
    const saved = addresses.find(({ id }) => chosen?.id != null && String(id) === String(chosen.id));
    const address = saved ?? chosen ?? (isGuestCustomerCheckout ? lastGuestAddress : default_address);
    return address && new Address(address);
  });
  /** Nothing while it is unknown whether there is one. */
  const wayTo = (address: Address | undefined): Way | 'none' | undefined => {
    const found = reach.of(merchant(), address);
    return found && (found.find((way) => ways().includes(way)) ?? 'none');
  };
  const way = computed(() => wayTo(wantedAddress()));
  /** An address that the store does not serve is no address for this order. */
  const address = computed(() => (way() === 'none' ? undefined : wantedAddress()));

  return {
    availableOfferTypes,
    offerChoice,
    address,
    offerType: computed<CheckoutOfferType | undefined>(() =>
      offerChoice() === 'delivery' && way() === 'shipping' ? 'shipping' : offerChoice(),
    ),
    undeliverableAddresses: computed<ReadonlySet<unknown>>(() => {
      const { addresses } = visit.customer();
      return new Set(addresses.filter((saved) => wayTo(saved) === 'none').map(({ id }) => id));
    }),
    /** False while it is open whether goods would be delivered or shipped. */
    isKnown: computed(() => offerChoice() === 'pick_up' || (offerChoice() === 'delivery' && address() !== undefined)),
    /** Finds out whether the store goes where the goods are to go. */
    async checkAddress(): Promise<void> {
      const wanted = offerChoice() === 'delivery' ? address() : undefined;
      if (wanted) await reach.find(merchant(), wanted, visit.customer(), fromAnyStore);
    },
    /** For an order that the store has refused to deliver. Says whether it goes on as a parcel. */
    giveUpDelivery: (): boolean => reach.giveUpDelivery(merchant(), address()),
  };
}
