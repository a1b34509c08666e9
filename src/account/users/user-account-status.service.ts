/*
 * Judges from the dates of a user how far his account has come, and gives the words, icon and
 * colour for it. The furthest step is checked first: a sign-in, then a confirmed email, then a
 * confirmation that was sent. The first that applies decides, so the order of the checks matters.
 * For each date the one in entity_metadata goes before the user's own.
 */
import { Injectable } from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { faEnvelopeCircleCheck } from '@fortawesome/free-solid-svg-icons/faEnvelopeCircleCheck';
import { faPaperPlane } from '@fortawesome/free-solid-svg-icons/faPaperPlane';
import { faUserClock } from '@fortawesome/free-solid-svg-icons/faUserClock';
import type { ListedUser } from '../../core/rest/answers';

export interface UserAccountStatus {
  /**
   * There are only two values for four cases; the tooltip and the icon tell apart the two kinds of
   * each.
   */
  readonly status: 'Active' | 'Pending';
  readonly tooltip: string;
  readonly icon: IconDefinition;
  readonly color: string;
}

/**
 * The language is fixed, but no time zone is given, so dates appear in that of the browser.
 */
const DAY = new Intl.DateTimeFormat('en-US', { weekday: 'long', month: 'short', day: 'numeric', year: 'numeric' });
const TIME = new Intl.DateTimeFormat('en-US', { hour: 'numeric', minute: '2-digit' });

/** How far a user has come with his account: invited, confirmed, signed in. */
@Injectable({ providedIn: 'root' })
export class UserAccountStatusService {
  getStatus(user: ListedUser): UserAccountStatus | undefined {
    const here = user.entity_metadata;
    const sentAt = here?.user_confirmation_sent_at || user.confirmation_sent_at;
    const lastSignIn = here?.user_last_sign_in_at || user.last_sign_in_at;
    if (lastSignIn) {
      // A sign-in date alone does not prove a visit here. With such a date, a count of 0 and no
      // signed_in_to_target, the user is active but gets the clock.
      const isHere = (here?.user_sign_in_count ?? 0) > 0 || user.signed_in_to_target;
      return isHere
        ? {
            status: 'Active',
            tooltip: `Active | Last Logged In: ${this.formatDate(lastSignIn)}`,
            icon: faCircleCheck,
            color: '#00BC98',
          }
        : {
            status: 'Active',
            tooltip: 'Active | User is active but never logged in to your website',
            icon: faUserClock,
            color: '#FBB03B',
          };
    }
    // Only users without any sign-in date get this far.
    if (here?.user_confirmed_at || user.confirmed_at) {
      return {
        status: 'Pending',
        tooltip: "Pending: User has signed up and confirmed their email, but hasn't logged in yet",
        icon: faEnvelopeCircleCheck,
        color: '#FBB03B',
      };
    }
    // With none of the dates there is nothing to say, and callers have to cope with undefined.
    if (!sentAt) return undefined;
    return {
      status: 'Pending',
      tooltip: `Pending: Confirmation email sent at: ${this.formatDate(sentAt)}`,
      icon: faPaperPlane,
      color: '#444444',
    };
  }

  /** "Friday, Jan 5, 2024 3:07 PM" */
  formatDate(date: string | null | undefined): string | undefined {
    // Without the fallback null would count as the start of 1970 and be shown as a real date. A
    // date that cannot be read ends as undefined.
    const moment = new Date(date ?? '');
    return isNaN(moment.getTime()) ? undefined : `${DAY.format(moment)} ${TIME.format(moment)}`;
  }
}
