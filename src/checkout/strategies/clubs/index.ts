/*
 * Bundles the club strategy with the providers it is built from. The club classes name no scope of
 * their own, so a new one must be added here.
 */
import type { StrategyModule } from '../../framework/checkout-strategy';
import { AddressReach } from '../../../locations';
import { StoredPayment } from '../items/stored-payment';
import { ClubCheckout } from './club-checkout';
import { ClubOrder } from './club-order';
import { ClubSteps } from './club-steps';
import { ClubToJoin } from './club-to-join';
import { JoinedClub } from './joined-club';

export const clubs: StrategyModule = {
  strategy: ClubCheckout,
  providers: [AddressReach, ClubCheckout, ClubOrder, ClubSteps, ClubToJoin, JoinedClub, StoredPayment],
};
