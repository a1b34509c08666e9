import type { Club } from '../../../kit/sold/club';
import { leavePage } from '../../../shared/leave-page';
import { offerCheckoutPage } from '../../../shared/store-pages';

/** Leads to the checkout of the club, unless the page takes over. */
export function joinClub(club: Club, takeOver?: (club: ReturnType<Club['getCheckoutObject']>) => void): void {
  if (takeOver) takeOver(club.getCheckoutObject());
  else leavePage(offerCheckoutPage({ 'wine-club-id': club.id }));
}
