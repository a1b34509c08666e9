import type { ClubAddon, ClubFulfiller } from '../../../core/rest/answers';
import type { Club } from '../../../kit/sold/club';
import type { CheckoutData, CheckoutStatus } from '../../../kit/steps/checkout-status';

/** What is chosen in the checkout of a club, beside what every checkout asks for. */
export interface ClubCheckoutData extends CheckoutData {
  /** The chosen plan. */
  readonly addons?: readonly ClubAddon[];
  readonly fulfiller?: ClubFulfiller;
  /** After how many cycles the membership ends; 0 until it is canceled. */
  readonly limited_cycles?: number;
}

export type ClubStatus = CheckoutStatus<Club | undefined, ClubCheckoutData>;
