import { Injectable, inject } from '@angular/core';
import { reloadPage } from '../../shared/leave-page';
import { localStore, sessionStore } from '../../shared/storage';
import { isUnderTestRunner } from '../../shared/test-runner';
import { ConfigManagerService } from '../configuration/config-manager.service';
import type { AddressRecord } from '../models/address';
import type { GuestSession } from '../rest/answers/checkout-answers';

export interface GuestContactDetails {
  readonly emailAddress?: string;
  readonly phoneNumber?: string;
}

export interface GuestTokenDetails extends GuestContactDetails {
  readonly guestCustomerToken?: string;
}

const ENABLED = 'QZ_isGuestCustomerCheckout';
const TOKEN = 'QZ_GuestCheckoutTokenDetails';
const CONTACT = 'QZ_GuestCheckoutContactDetails';
const ADDRESS = 'QZ_GuestCheckoutAddressDetails';

/**
 * Checkout without an account. It is switched on and off by a reload of the page, so that no element has to react.
 *
 * What the guest typed outlives the browser's window. The token does not: it opens the guest's session.
 */
@Injectable({ providedIn: 'root' })
export class GuestCheckoutService {
  /** The switch whose reload is still to come; until then everyone sees the state that the page was loaded with. */
  static PendingReload: 'enable' | 'disable' | undefined;
  /** Whom the page has already asked to sign in by a code. */
  static readonly PhoneNumberPopups = new Set<string>();
  static readonly EmailPopups = new Set<string>();

  private readonly config = inject(ConfigManagerService);

  enableGuestCheckout(): void {
    GuestCheckoutService.PendingReload = 'enable';
    localStore.set(ENABLED, 'true');
    reloadPage();
  }

  disableGuestCheckout(): void {
    GuestCheckoutService.PendingReload = 'disable';
    this.removeGuestCheckoutData();
    reloadPage();
  }

  /** Forgets the guest, except for the address: it is offered again the next time. */
  removeGuestCheckoutData(): void {
    this.deleteLatestGuestToken();
    localStore.remove(CONTACT);
    localStore.remove(ENABLED);
  }

  canUseGuestCheckout(): boolean {
    const { allowGooglePay, allowApplePay } = this.config.externalPayments;
    const webIds = window.ostrelWidgetLoaderConfig?.webIdsForGuestCheckout ?? [];
    const isListed = webIds.some((webId) => String(webId) === String(this.config.webId));
    return isListed && (allowGooglePay || allowApplePay || isUnderTestRunner());
  }

  isGuestCheckoutEnabled(): boolean {
    const pending = GuestCheckoutService.PendingReload;
    const isStoredOn = this.canUseGuestCheckout() && localStore.get(ENABLED) === 'true';
    return isStoredOn ? pending !== 'enable' : pending === 'disable';
  }

  getLatestGuestToken(): GuestTokenDetails | undefined {
    return sessionStore.getJson(TOKEN);
  }

  storeLatestGuestToken(token: GuestTokenDetails): void {
    sessionStore.setJson(TOKEN, token);
  }

  deleteLatestGuestToken(): void {
    sessionStore.remove(TOKEN);
  }

  getLatestGuestDetails(): GuestContactDetails | undefined {
    return localStore.getJson(CONTACT);
  }

  storeLatestGuestDetails(details: GuestContactDetails): void {
    localStore.setJson(CONTACT, details);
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
