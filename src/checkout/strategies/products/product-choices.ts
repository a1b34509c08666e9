import type { GuestCustomerDetails, CheckoutOfferType, TipLevel } from '../../../kit/steps/checkout-status';
import type { GiftRecipient } from '../../order-form/pages/gift-details-page.component';
import type { CommonChoices } from '../common/common-steps';
import type { ChosenWindow } from './chosen-window';

/** What the shopper has decided in a checkout of products. Whatever he has not is a default, worked out each time. */
export interface ProductChoices extends CommonChoices {
  /** A stored means of payment, by what identifies it. */
  readonly payment: string;
  readonly store_credit: boolean;
  readonly delivery_times: ChosenWindow;
  readonly pickup_dates: ChosenWindow;
  /** A method, by its code. */
  readonly shipping_option: string;
  /** Extras, by their keys. */
  readonly transaction_options: readonly string[];
  /** False once it was declined. */
  readonly curbside_pickup: boolean;
  readonly tips: Partial<Record<CheckoutOfferType, TipLevel>>;
  readonly order_note: string;
  readonly sms_marketing: boolean;
  readonly date_of_birth: string;
  readonly guestCustomerDetails: GuestCustomerDetails;
  /** In the phone app's older checkout, where the app may begin anew in the middle of a word. */
  readonly typed_gift: GiftRecipient;
}
