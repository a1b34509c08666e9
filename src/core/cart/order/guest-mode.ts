import { historyEntry } from '../../../shared/history-entry';
import { localStore, sessionStore } from '../../../shared/storage';
import { isUnderTestRunner } from '../../../shared/test-runner';
import { configReader } from '../../configuration/config-reader';

export const GUEST_ENABLED = 'QZ_isGuestCustomerCheckout';
export const GUEST_TOKEN = 'QZ_GuestCheckoutTokenDetails';
export const GUEST_CONTACT = 'QZ_GuestCheckoutContactDetails';

/** For browsers that keep nothing else for the shop. */
const entry = {
  get isGuest(): boolean {
    return Boolean(historyEntry.get(GUEST_ENABLED));
  },
  set isGuest(isGuest: boolean) {
    if (isGuest !== entry.isGuest) historyEntry.set(GUEST_ENABLED, isGuest);
  },
};

/** Whether the page checks out without an account. All else about guests is in `GuestCheckoutService`, for a checkout. */
export const guestMode = {
  /** The switch whose reload is still to come; until then everyone sees the state that the page was loaded with. */
  pendingReload: undefined as 'enable' | 'disable' | undefined,

  canUseGuestCheckout(): boolean {
    const { allowGooglePay, allowApplePay } = configReader.externalPayments;
    const webIds = window.ostrelWidgetLoaderConfig?.webIdsForGuestCheckout ?? [];
    const isListed = webIds.some((webId) => String(webId) === String(configReader.webId));
    return isListed && (allowGooglePay || allowApplePay || isUnderTestRunner());
  },

  isGuestCheckoutEnabled(): boolean {
    const isStoredOn = guestMode.canUseGuestCheckout() && (localStore.get(GUEST_ENABLED) === 'true' || entry.isGuest);
    return isStoredOn ? guestMode.pendingReload !== 'enable' : guestMode.pendingReload === 'disable';
  },

  storeOn(): void {
    entry.isGuest = !localStore.set(GUEST_ENABLED, 'true');
  },

  /** Forgets the guest, except for the address: it is offered again the next time. */
  removeGuestCheckoutData(): void {
    sessionStore.remove(GUEST_TOKEN);
    localStore.remove(GUEST_CONTACT);
    localStore.remove(GUEST_ENABLED);
    entry.isGuest = false;
  },
};
