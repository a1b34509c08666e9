/*
 * Builds the steps for way, address, phone number and gift, which a purchase then arranges in its
 * own sections. Each is a computed signal, so it follows the handover and the customer. A pick
 * first goes to the purchase through choose(), and only then may the page move on to the next
 * step. The function uses inject(), so it has to be called where injection is possible, such as a
 * field initializer.
 */
import { type Signal, computed, inject } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import type { AddressRecord } from '../../../core/models/address';
import { checkoutStep } from '../../../kit/steps/checkout-step';
import type { GiftData } from '../../../kit/steps/checkout-status';
import { AddressSelectorComponent, InlineAddressFormComponent, wholeAddress } from '../../../locations';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { StepPosition } from '../../framework/step-position';
import { GiftSelectionComponent } from '../../steps/gift/gift-selection.component';
import { OfferTypeSelectorComponent } from '../../steps/offer-type/offer-type-selector.component';
import { EditPhoneNumberComponent } from '../../steps/phone-number/edit-phone-number.component';
import { formerDefaultAddress } from './former-default-address';
import type { Handover, HandoverChoices } from './handover';

export interface CommonChoices extends HandoverChoices {
  readonly phone_number: string;
  readonly gift_data: GiftData;
}

/**
 * choose() has to write to the very choices that the handover reads. Otherwise a pick would not
 * show in the steps built from it.
 */
interface Purchase {
  readonly handover: Handover;
  readonly choose: (patch: Partial<CommonChoices>) => void;
  /** Whether several stores could hand the goods over. */
  readonly hasManyFulfillers?: Signal<boolean>;
}

/** The steps of every purchase that the buyer gets at a store or at his door. */
export function commonSteps({ handover, choose, hasManyFulfillers }: Purchase) {
  const visit = inject(CheckoutVisit);
  const position = inject(StepPosition);
  const analytics = inject(AnalyticsManager);
  // Shared by two steps: the address step tells it of new addresses, and the gift step asks it to
  // restore. With an instance each, the second would know nothing of the first.
  const ownAddress = formerDefaultAddress();
  const changeAddress = () => position.open('address');

  return {
    offerType: computed(() =>
      checkoutStep({
        value: 'offerType',
        component: OfferTypeSelectorComponent,
        params: {
          availableOfferTypes: handover.availableOfferTypes(),
          hasManyFulfillers: hasManyFulfillers?.(),
          // Delivery with a known address moves on from the address step and so skips it. Pickup,
          // or delivery without an address, moves on from this step.
          offerTypeSelected: (offer_type) => {
            choose({ offer_type });
            // An address that is known needs no step of its own.
            position.moveOn(offer_type === 'delivery' && handover.address() ? 'address' : 'offerType');
            analytics.trackEvent({ category: 'Checkout', action: 'OfferTypeChanged', label: offer_type });
          },
        },
      }),
    ),

    address: computed(() => {
      const addressSelected = (address: AddressRecord, isNew = false) => {
        choose({ address });
        // Picking an address that exists already only keeps the choice, and the page stays where
        // it is.
        if (!isNew) return;
        ownAddress.noteAdded(address);
        position.moveOn('address');
      };
      // A guest gets a form to fill in. Other customers choose from their addresses, and the step
      // is told which of them cannot be delivered to.
      return visit.customer().isGuestCustomerCheckout
        ? checkoutStep({ value: 'address', component: InlineAddressFormComponent, params: { addressSelected } })
        : checkoutStep({
            value: 'address',
            component: AddressSelectorComponent,
            params: { undeliverableAddresses: handover.undeliverableAddresses(), addressSelected },
          });
    }),

    phoneNumber: computed(() =>
      checkoutStep({
        value: 'phone_number',
        component: EditPhoneNumberComponent,
        params: {
          phoneNumberAdded: (phone_number, advance) => {
            choose({ phone_number });
            // The number is kept on each call, but the page moves on only when the step asks for
            // it.
            if (advance) position.moveOn('phone_number');
          },
        },
      }),
    ),

    gift: computed(() =>
      checkoutStep({
        value: 'gift_data',
        component: GiftSelectionComponent,
        params: {
          deliveredTo: handover.offerChoice() === 'delivery' ? wholeAddress(handover.address()) : undefined,
          changeAddress,
          giftDataAdded: (gift_data) => {
            choose({ gift_data });
            // Runs only once the purchase is marked as a gift; other changes to the gift data
            // leave the addresses alone.
            if (gift_data.is_a_gift) ownAddress.restore();
          },
        },
      }),
    ),
  };
}
