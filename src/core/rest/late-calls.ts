import { Observable, lastValueFrom } from 'rxjs';
import type { laterCalls } from './calls/later-calls';
import { outcomeOf } from './request-outcome';
import type { RequestRoad } from './request-road';

export type LaterCalls = ReturnType<typeof laterCalls>;

type AnyCall = (...parameters: never[]) => unknown;

/** What a call gives: a stream or a promise. Callers take it before the call's own code is there. */
const STREAM = 0;
const PROMISE = 1;

/** Every call by its name, groups of calls within. The compiler tells when one is missing. */
type Outline<C> = {
  readonly [K in keyof C]: C[K] extends (...parameters: never[]) => infer R
    ? R extends Promise<unknown>
      ? typeof PROMISE
      : typeof STREAM
    : Outline<C[K]>;
};

const OUTLINE: Outline<LaterCalls> = {
  CustomerUser: {
    facebookSignIn: STREAM,
    googleSignIn: STREAM,
    appleSignIn: STREAM,
    googleNonJwtSignIn: STREAM,
    signIn: STREAM,
    signOut: STREAM,
    resetPassword: STREAM,
    newPassword: STREAM,
    signUpAvailability: STREAM,
    signUp: STREAM,
    tokenSignUp: STREAM,
    requestToken: STREAM,
    tokenLogIn: STREAM,
    oneTimePasswordInitiate: STREAM,
    oneTimePasswordVerify: STREAM,
    updateDetails: STREAM,
    getNotificationPreferences: STREAM,
    updateNotificationPreferences: STREAM,
    unifiedSignup: STREAM,
    deleteAccount: STREAM,
  },
  MerchantUser: {
    signIn: STREAM,
    signOut: STREAM,
    resetPassword: STREAM,
    sendConfirmation: STREAM,
    getCurrentUser: STREAM,
    switchToEntity: STREAM,
    getAssociatedMerchants: STREAM,
    signUp: STREAM,
    wholesaleVerification: STREAM,
    newPassword: STREAM,
    getMerchantMetadata: STREAM,
    updateMerchantMetadata: STREAM,
    signUpAvailability: STREAM,
    updateDetails: STREAM,
    updateSingleUserDetails: STREAM,
    takeOwnershipOverMerchant: STREAM,
    deleteSingleUser: STREAM,
    updateSingleUserRole: STREAM,
  },
  DistributorUser: {
    signIn: STREAM,
    signOut: STREAM,
    resetPassword: STREAM,
    getCurrentUser: STREAM,
    getAssociatedMerchants: STREAM,
    switchToEntity: STREAM,
    getMerchantMetadata: STREAM,
    signUpAvailability: STREAM,
    newPassword: STREAM,
    updateSingleUserDetails: STREAM,
    updateDetails: STREAM,
  },
  Addresses: { add: STREAM, update: STREAM, delete: STREAM, setDefault: STREAM, setDefaultBilling: STREAM },
  getEntityInfo: STREAM,
  getEntityUsers: STREAM,
  getEntityUser: STREAM,
  getMyWholesaleUser: STREAM,
  getMyWholesaleUsers: STREAM,
  getRoles: STREAM,
  addUser: STREAM,
  updateUserMetadata: STREAM,
  appData: { getIdentityBarcode: STREAM },
  searchByBarcode: STREAM,
  searchByProductID: STREAM,
  getPriceEstimation: STREAM,
  getLastOrderDetails: STREAM,
  getProductPriceRules: STREAM,
  customerReviews: STREAM,
  customerReview: STREAM,
  externalReviews: STREAM,
  submitGeneralReview: STREAM,
  deleteProductList: STREAM,
  getTermsOfServicePage: STREAM,
  getPrivacyPolicyPage: STREAM,
  getReturnAndRefundPolicyPage: STREAM,
  terms: { termsAndConditions: STREAM, privacyPolicy: STREAM, returnAndRefund: STREAM },
  getPageOrBlogPostBySlug: STREAM,
  getPageOrBlogPost: STREAM,
  getMobileActiveHomePage: STREAM,
  getProductGroupCategory: STREAM,
  renderContainer: STREAM,
  getProductGroupContainerFeed: STREAM,
  getPopups: STREAM,
  getCustomerDeals: STREAM,
  getEvents: STREAM,
  getEvent: STREAM,
  attendToEvent: PROMISE,
  cancelEventRsvp: STREAM,
  forms: { getForm: STREAM, submitForm: STREAM },
  getOffers: STREAM,
  getMerchantOffers: STREAM,
  getAllOffers: STREAM,
  preferredMerchants: STREAM,
  getConnectedStores: STREAM,
  getLocationData: STREAM,
  loyaltyProgramDetails: STREAM,
  postProspectiveCustomer: STREAM,
  createAvailabilityNotification: STREAM,
  getUpsellSuggestions: STREAM,
  getProductOrderTotal: STREAM,
  placeProductOrder: STREAM,
  getProductOrderOptions: STREAM,
  getProductOrderDeliveryTimes: STREAM,
  getProductOrderPickupDays: STREAM,
  getCheckoutConfig: STREAM,
  transactions: {
    getTotal: STREAM,
    placeOrder: STREAM,
    getOrderOptions: STREAM,
    getDeliveryTimes: STREAM,
    getPickupDays: STREAM,
    getCheckoutConfig: STREAM,
  },
  getGuestCustomerSession: PROMISE,
  getCheckoutOptions: STREAM,
  getSentOrders: PROMISE,
  payments: { previewOrder: STREAM, placeOrder: STREAM, getSentOrders: PROMISE, getSentOrder: PROMISE },
  orderHistory: { fetchOrders: STREAM, fetchOrder: STREAM, itemStatus: STREAM },
  getDelivery: STREAM,
  placeCorporateOrder: STREAM,
  getCurrentCorporateOrder: STREAM,
  getCorporateOrder: STREAM,
  updateCorporateOrderProducts: STREAM,
  deleteCorporateOrderRecipient: STREAM,
  updateCorporateOrderRecipient: STREAM,
  createCorporateOrderRecipient: STREAM,
  uploadCorporateOrderRecipients: STREAM,
  corporateOrders: {
    place: STREAM,
    getCurrent: STREAM,
    get: STREAM,
    updateProducts: STREAM,
    deleteRecipient: STREAM,
    updateRecipient: STREAM,
    createRecipient: STREAM,
    uploadRecipients: STREAM,
  },
  getInvoicesTotal: STREAM,
  invoices: {
    fetchInvoices: STREAM,
    fetchInvoice: STREAM,
    chargeInvoices: STREAM,
    getTotal: STREAM,
    exportSentInvoices: STREAM,
    getInvoicesBalance: STREAM,
    getAutoPaymentSettings: STREAM,
    toggleAutoPaymentSettings: STREAM,
    updateAutoPaymentSettings: STREAM,
  },
  charges: {
    fetchSentCharge: STREAM,
    fetchSentCharges: STREAM,
    cancelCharge: STREAM,
    placeOnAccountPayment: STREAM,
    exportSentCharges: STREAM,
  },
  getAllSubscriptions: STREAM,
  getSubscription: STREAM,
  unsubscribeFromSubscription: STREAM,
  updateSubscription: STREAM,
  getWineClubs: STREAM,
  getWineClub: STREAM,
  getProductPlans: STREAM,
  getWineClubTotal: STREAM,
  subscribeToWineClub: STREAM,
  getGiftCards: STREAM,
  GiftCards: { fetchAll: STREAM, redeem: STREAM },
};

interface Outlined {
  readonly [name: string]: Outlined | number;
}

/** Offers the outlined calls at once, and loads their code with the first call. */
function offer(outline: Outlined, load: () => Promise<unknown>): object {
  const entries = Object.entries(outline).map(([name, kind]) => {
    const member = async () => ((await load()) as Record<string, unknown>)[name];
    if (typeof kind === 'object') return [name, offer(kind, member)];
    const ask = async (parameters: never[]) => {
      const answer = ((await member()) as AnyCall)(...parameters);
      return answer instanceof Observable ? lastValueFrom<unknown>(answer) : answer;
    };
    return [name, (...parameters: never[]) => (kind === PROMISE ? ask(parameters) : outcomeOf(ask(parameters)))];
  });
  return Object.fromEntries(entries) as object;
}

/** The calls that most pages never make, under their names. They go out in the order in which they were made. */
export function offerLaterCalls(road: RequestRoad): LaterCalls {
  let loading: Promise<LaterCalls> | undefined;
  const load = () =>
    (loading ??= import('./calls/later-calls').then(
      ({ laterCalls }) => laterCalls(road),
      (failure: unknown) => {
        loading = undefined;
        throw failure;
      },
    ));
  return offer(OUTLINE as unknown as Outlined, load) as LaterCalls;
}
