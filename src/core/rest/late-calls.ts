import { Outcome } from '../state/outcome';
import type { laterCalls } from './calls/later-calls';
import type { RequestRoad } from './request-road';

/**
 * Taken from an import type, which vanishes when compiled. An ordinary import of laterCalls would
 * pull the code into the first bundle and undo the late loading.
 */
export type LaterCalls = ReturnType<typeof laterCalls>;

/**
 * With never[] as parameters, functions of any signature match, which a list of unknown would not
 * allow.
 */
type AnyCall = (...parameters: never[]) => Promise<unknown>;

/**
 * Any value that is not an object would do, since offer tells a call from a group by typeof alone.
 */
const CALL = 1;

/** Every call by its name, groups of calls within. The compiler tells when one is missing. */
type Outline<C> = { readonly [K in keyof C]: C[K] extends AnyCall ? typeof CALL : Outline<C[K]> };

/**
 * These keys are looked up in the loaded object at run time, so they must equal the real names.
 * The type demands every name, and a name too many is an error as well, as this is an object
 * literal. A call added to laterCalls must be added here too.
 */
const OUTLINE: Outline<LaterCalls> = {
  CustomerUser: {
    facebookSignIn: CALL,
    googleSignIn: CALL,
    appleSignIn: CALL,
    googleNonJwtSignIn: CALL,
    signIn: CALL,
    signOut: CALL,
    resetPassword: CALL,
    newPassword: CALL,
    signUpAvailability: CALL,
    signUp: CALL,
    tokenSignUp: CALL,
    requestToken: CALL,
    tokenLogIn: CALL,
    oneTimePasswordInitiate: CALL,
    oneTimePasswordVerify: CALL,
    updateDetails: CALL,
    getNotificationPreferences: CALL,
    updateNotificationPreferences: CALL,
    unifiedSignup: CALL,
    deleteAccount: CALL,
  },
  MerchantUser: {
    signIn: CALL,
    signOut: CALL,
    resetPassword: CALL,
    sendConfirmation: CALL,
    getCurrentUser: CALL,
    switchToEntity: CALL,
    getAssociatedMerchants: CALL,
    signUp: CALL,
    wholesaleVerification: CALL,
    newPassword: CALL,
    getMerchantMetadata: CALL,
    updateMerchantMetadata: CALL,
    signUpAvailability: CALL,
    updateDetails: CALL,
    updateSingleUserDetails: CALL,
    takeOwnershipOverMerchant: CALL,
    deleteSingleUser: CALL,
    updateSingleUserRole: CALL,
  },
  DistributorUser: {
    signIn: CALL,
    signOut: CALL,
    resetPassword: CALL,
    getCurrentUser: CALL,
    getAssociatedMerchants: CALL,
    switchToEntity: CALL,
    getMerchantMetadata: CALL,
    signUpAvailability: CALL,
    newPassword: CALL,
    updateSingleUserDetails: CALL,
    updateDetails: CALL,
  },
  Addresses: { add: CALL, update: CALL, delete: CALL, setDefault: CALL, setDefaultBilling: CALL },
  getEntityInfo: CALL,
  getEntityUsers: CALL,
  getEntityUser: CALL,
  getMyWholesaleUser: CALL,
  getMyWholesaleUsers: CALL,
  getRoles: CALL,
  addUser: CALL,
  updateUserMetadata: CALL,
  appData: { getIdentityBarcode: CALL },
  searchByBarcode: CALL,
  searchByProductID: CALL,
  getPriceEstimation: CALL,
  getLastOrderDetails: CALL,
  getProductPriceRules: CALL,
  customerReviews: CALL,
  customerReview: CALL,
  externalReviews: CALL,
  submitGeneralReview: CALL,
  deleteProductList: CALL,
  getTermsOfServicePage: CALL,
  getPrivacyPolicyPage: CALL,
  getReturnAndRefundPolicyPage: CALL,
  terms: { termsAndConditions: CALL, privacyPolicy: CALL, returnAndRefund: CALL },
  getPageOrBlogPostBySlug: CALL,
  getPageOrBlogPost: CALL,
  getMobileActiveHomePage: CALL,
  getProductGroupCategory: CALL,
  renderContainer: CALL,
  getProductGroupContainerFeed: CALL,
  getPopups: CALL,
  getCustomerDeals: CALL,
  getEvents: CALL,
  getEvent: CALL,
  attendToEvent: CALL,
  cancelEventRsvp: CALL,
  forms: { getForm: CALL, submitForm: CALL },
  getOffers: CALL,
  getMerchantOffers: CALL,
  getAllOffers: CALL,
  preferredMerchants: CALL,
  getConnectedStores: CALL,
  getLocationData: CALL,
  loyaltyProgramDetails: CALL,
  postProspectiveCustomer: CALL,
  createAvailabilityNotification: CALL,
  getUpsellSuggestions: CALL,
  getProductOrderTotal: CALL,
  placeProductOrder: CALL,
  getProductOrderOptions: CALL,
  getProductOrderDeliveryTimes: CALL,
  getProductOrderPickupDays: CALL,
  getCheckoutConfig: CALL,
  transactions: {
    getTotal: CALL,
    placeOrder: CALL,
    getOrderOptions: CALL,
    getDeliveryTimes: CALL,
    getPickupDays: CALL,
    getCheckoutConfig: CALL,
  },
  getGuestCustomerSession: CALL,
  getCheckoutOptions: CALL,
  getSentOrders: CALL,
  payments: { previewOrder: CALL, placeOrder: CALL, getSentOrders: CALL, getSentOrder: CALL },
  orderHistory: { fetchOrders: CALL, fetchOrder: CALL, itemStatus: CALL },
  getDelivery: CALL,
  placeCorporateOrder: CALL,
  getCurrentCorporateOrder: CALL,
  getCorporateOrder: CALL,
  updateCorporateOrderProducts: CALL,
  deleteCorporateOrderRecipient: CALL,
  updateCorporateOrderRecipient: CALL,
  createCorporateOrderRecipient: CALL,
  uploadCorporateOrderRecipients: CALL,
  corporateOrders: {
    place: CALL,
    getCurrent: CALL,
    get: CALL,
    updateProducts: CALL,
    deleteRecipient: CALL,
    updateRecipient: CALL,
    createRecipient: CALL,
    uploadRecipients: CALL,
  },
  getInvoicesTotal: CALL,
  invoices: {
    fetchInvoices: CALL,
    fetchInvoice: CALL,
    chargeInvoices: CALL,
    getTotal: CALL,
    exportSentInvoices: CALL,
    getInvoicesBalance: CALL,
    getAutoPaymentSettings: CALL,
    toggleAutoPaymentSettings: CALL,
    updateAutoPaymentSettings: CALL,
  },
  charges: {
    fetchSentCharge: CALL,
    fetchSentCharges: CALL,
    cancelCharge: CALL,
    placeOnAccountPayment: CALL,
    exportSentCharges: CALL,
  },
  getAllSubscriptions: CALL,
  getSubscription: CALL,
  unsubscribeFromSubscription: CALL,
  updateSubscription: CALL,
  getWineClubs: CALL,
  getWineClub: CALL,
  getProductPlans: CALL,
  getWineClubTotal: CALL,
  subscribeToWineClub: CALL,
  getGiftCards: CALL,
  GiftCards: { fetchAll: CALL, redeem: CALL },
};

/**
 * The looser shape that the recursion walks: a number marks a call, an object a group.
 */
interface Outlined {
  readonly [name: string]: Outlined | number;
}

/** Offers the outlined calls at once, and loads their code with the first call. */
function offer(outline: Outlined, load: () => Promise<unknown>): object {
  // For a group, member takes the place of load one level down. Thus CustomerUser.signIn(x) loads
  // the code, picks CustomerUser from it, picks signIn from that and calls it with x.
  const entries = Object.entries(outline).map(([name, inner]) => {
    // A function and not a promise, so building the object loads nothing. For a name missing from
    // the loaded object it gives undefined, and the call then rejects with a TypeError.
    const member = async () => ((await load()) as Record<string, unknown>)[name];
    // The function is called apart from its object, so the loaded calls cannot rely on this. Being
    // async, it also turns an error thrown at once by a call into a rejection, which Outcome
    // receives like any other.
    const ask = async (parameters: never[]) => ((await member()) as AnyCall)(...parameters);
    return [
      name,
      typeof inner === 'object' ? offer(inner, member) : (...parameters: never[]) => new Outcome(ask(parameters)),
    ];
  });
  return Object.fromEntries(entries) as object;
}

/** The calls that most pages never make, under their names. They go out in the order in which they were made. */
export function offerLaterCalls(road: RequestRoad): LaterCalls {
  // Belongs to one run of offerLaterCalls, so two roads never share the calls built for one of
  // them.
  let loading: Promise<LaterCalls> | undefined;
  // The assignment happens before anything is awaited, so calls made while the code is on its way
  // join the same import. Calls of equal depth pass through the same number of awaits on this
  // promise, which keeps them in turn.
  const load = () =>
    (loading ??= import('./calls/later-calls').then(
      ({ laterCalls }) => laterCalls(road),
      (failure: unknown) => {
        // Without the reset the rejected promise would stay, and every later call would fail even
        // after the connection is back. Now the next call tries the import again.
        loading = undefined;
        // Callers that are already waiting must still fail; without the throw they would go on
        // with undefined.
        throw failure;
      },
    ));
  // The casts drop the types for the walk and restore them after it. That is sound only because
  // OUTLINE was checked against LaterCalls name by name.
  return offer(OUTLINE as unknown as Outlined, load) as LaterCalls;
}
