import { Injectable } from '@angular/core';
import { reloadPage } from '../../../shared/leave-page';
import { localStore, sessionStore } from '../../../shared/storage';
import type { AddressRecord } from '../../models/address';
import type { GuestSession } from '../../rest/answers/checkout-answers';
import { GUEST_CONTACT, GUEST_TOKEN, guestMode } from './guest-mode';

export interface GuestContactDetails {
  readonly emailAddress?: string;
  readonly phoneNumber?: string;
}

export interface GuestTokenDetails extends GuestContactDetails {
  readonly guestCustomerToken?: string;
}

const ADDRESS = 'QZ_GuestCheckoutAddressDetails';

/**
 * Checkout without an account. It is switched on and off by a reload of the page, so that no element has to react.
 *
 * What the guest typed outlives the browser's window. The token does not: it opens the guest's session.
 */
@Injectable({ providedIn: 'root' })
export class GuestCheckoutService {
  static get PendingReload(): typeof guestMode.pendingReload {
    return guestMode.pendingReload;
  }
  static set PendingReload(pending: typeof guestMode.pendingReload) {
    guestMode.pendingReload = pending;
  }
  /** Whom the page has already asked to sign in by a code. */
  static readonly PhoneNumberPopups = new Set<string>();
  static readonly EmailPopups = new Set<string>();

  readonly canUseGuestCheckout = guestMode.canUseGuestCheckout;
  readonly isGuestCheckoutEnabled = guestMode.isGuestCheckoutEnabled;
  readonly removeGuestCheckoutData = guestMode.removeGuestCheckoutData;

  enableGuestCheckout(): void {
    GuestCheckoutService.PendingReload = 'enable';
    guestMode.storeOn();
    reloadPage();
  }

  disableGuestCheckout(): void {
    GuestCheckoutService.PendingReload = 'disable';
    this.removeGuestCheckoutData();
    reloadPage();
  }

  getLatestGuestToken(): GuestTokenDetails | undefined {
    return sessionStore.getJson(GUEST_TOKEN);
  }

  storeLatestGuestToken(token: GuestTokenDetails): void {
    sessionStore.setJson(GUEST_TOKEN, token);
  }

  deleteLatestGuestToken(): void {
    sessionStore.remove(GUEST_TOKEN);
  }

  getLatestGuestDetails(): GuestContactDetails | undefined {
    return localStore.getJson(GUEST_CONTACT);
  }

  storeLatestGuestDetails(details: GuestContactDetails): void {
    localStore.setJson(GUEST_CONTACT, details);
  }

  getLatestAddressDetails(): AddressRecord | undefined {
    return localStore.getJson(ADDRESS);
  }

  storeLatestAddressDetails(address: AddressRecord): void {
    localStore.setJson(ADDRESS, address);
  }

  /** The phone number that the guest should confirm to sign in; each is given once, so that nobody is asked twice. */
  getPhoneNumberForLoginIfRelevant(answer: GuestSession): string | undefined {
    const asks = answer.next_action === 'mobile_2fa';
    return this.firstTime(GuestCheckoutService.PhoneNumberPopups, asks && answer.next_action_details?.phone_number);
  }

  getEmailForLoginIfRelevant(answer: GuestSession): string | undefined {
    const asks = answer.next_action === 'email_2fa';
    return this.firstTime(GuestCheckoutService.EmailPopups, asks && answer.next_action_details?.email_address);
  }

  private firstTime(offered: Set<string>, identifier: string | false | undefined): string | undefined {
    if (!identifier || offered.has(identifier)) return undefined;
    offered.add(identifier);
    return identifier;
  }
}
