import { BaseWidget } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import { type WidgetArguments, addElement, fillInline } from '../inline/inline-widget';
import { elementsThere } from '../page/elements';
import { customerManager, knownCustomer } from '../providers/page-customer';
import { type SideWidget, onItsOwn, passOn } from './side-widget';

type Changes = Readonly<Record<string, unknown>>;

/** An address of the customer, and what is to become of it. */
interface AddressRequest {
  readonly address: { readonly id?: string | number };
  readonly params?: Changes;
  /** Screens that edit an address give all that they have changed. */
  readonly isDefault?: boolean | Changes;
}

interface CardRequest {
  readonly card: never;
}

/** The customer's account on the page, also for those parts of the page that do not know it themselves. */
export interface CustomerProfileWidget extends SideWidget {
  /** Ends the wait of whoever asked for a sign-in, and says whether somebody is signed in. */
  endSignIn?: (isSignedIn: boolean) => void;

  /** Shows a section of the account, by the address that it has on the store's site. */
  showSection(address: string): void;
  /** These the account knows by itself. */
  setMerchant(id: unknown): void;
  setSignupMessage(text: unknown): void;
  loadFromCookie(merchantId: unknown): void;
  getCustomer(): Promise<object>;
  /** Asks for a sign-in. False: the customer closed the panel, or another request has come. */
  initiateLogin(reason?: string): Promise<boolean>;
  logout(stayOpen?: boolean): Promise<boolean>;
  phoneChange(change: { readonly number: string }): Promise<boolean>;
  addDeliveryAddress(request: AddressRequest): Promise<boolean>;
  addBillingAddress(request: AddressRequest): Promise<boolean>;
  editDeliveryAddress(request: AddressRequest): Promise<boolean>;
  editBillingAddress(request: AddressRequest): Promise<boolean>;
  removeDeliveryAddress(request: AddressRequest): Promise<boolean>;
  removeBillingAddress(request: AddressRequest): Promise<boolean>;
  setDefaultCreditCard(request: CardRequest): Promise<unknown>;
  addCreditCard(request: { readonly braintreeData?: { readonly nonce?: unknown } }): Promise<unknown>;
  removeCreditCard(request: CardRequest): Promise<unknown>;
}

const customerService = async () => (await elementsThere()).customerService;

/** An edited address becomes the default only when that was chosen. */
const changesIn = ({ address, params, isDefault }: AddressRequest): Changes | undefined =>
  isDefault === undefined
    ? params
    : { ...address, ...(typeof isDefault === 'object' ? isDefault : { default: isDefault }) };

/** What frames ask for, and who does it on the page. */
const ADDRESS_CALLS = {
  addDeliveryAddress: 'addDeliveryAddress',
  addBillingAddress: 'addBillingAddress',
  editDeliveryAddress: 'changeDeliveryAddress',
  editBillingAddress: 'changeBillingAddress',
  removeDeliveryAddress: 'removeDeliveryAddress',
  removeBillingAddress: 'removeBillingAddress',
} as const;

const addressCalls = Object.fromEntries(
  Object.entries(ADDRESS_CALLS).map(([asked, done]) => [
    asked,
    async (request: AddressRequest) => (await customerService())[done](undefined, request.address, changesIn(request)!),
  ]),
) as Record<keyof typeof ADDRESS_CALLS, (request: AddressRequest) => Promise<boolean>>;

async function followCustomer(widget: CustomerProfileWidget): Promise<void> {
  const customers = await customerManager();
  let wasLoggedIn = customers.getCustomer().isLoggedIn;
  customers.onChange(
    (customer) => {
      const { isLoggedIn } = customer;
      if (isLoggedIn) widget.endSignIn?.(true);
      passOn(widget, 'customerChanged')(customer);
      if (isLoggedIn !== wasLoggedIn) passOn(widget, isLoggedIn ? 'customerLoggedIn' : 'customerLoggedOut')(customer);
      wasLoggedIn = isLoggedIn;
    },
    false,
    true,
  );
}

export const CustomerProfileWidget = constructorFunction<CustomerProfileWidget, WidgetArguments>(
  function (...given) {
    fillInline(this, 'CustomerProfile', given);
    this.registerMessages([
      'customerChanged',
      'customerLoggedIn',
      'customerLoggedOut',
      'openUs',
      'initiateLogin',
      'closeUs',
      'goBack',
    ]);
    void followCustomer(this);
    setTimeout(() => window.dispatchEvent(new CustomEvent('QZ_CustomerProfileReady')));
  },
  {
    ...onItsOwn,
    ...addressCalls,
    setMerchant: () => undefined,
    setSignupMessage: () => undefined,
    loadFromCookie: () => undefined,

    /** Most visitors never look into it. */
    opened() {
      if (!this.customElement) addElement(this, 'profile-page', { isInPanel: true });
    },

    showSection(address) {
      this.opened();
      Object.assign(this.customElement!, { address: new URL(address) });
    },

    closed() {
      this.endSignIn?.(false);
    },

    async getCustomer() {
      return (await customerManager()).getCustomer();
    },

    async initiateLogin() {
      if ((await knownCustomer()).isLoggedIn) return true;
      this.endSignIn?.(false);
      passOn(this, 'initiateLogin')();
      return new Promise((resolve) => {
        this.endSignIn = (isSignedIn) => {
          this.endSignIn = undefined;
          resolve(isSignedIn);
        };
      });
    },

    async logout(stayOpen) {
      const isDone = await (await customerManager()).signOut();
      if (isDone && !stayOpen) passOn(this, 'closeUs')();
      return isDone;
    },

    async phoneChange({ number }) {
      return (await customerService()).changePhoneNumber(undefined, number);
    },

    async setDefaultCreditCard({ card }) {
      return (await customerManager()).setDefaultPaymentMethod(card);
    },

    async addCreditCard({ braintreeData }) {
      return (await customerManager()).addPaymentMethod({ paymentMethodNonce: braintreeData?.nonce });
    },

    async removeCreditCard({ card }) {
      return (await customerManager()).deletePaymentMethod(card);
    },
  },
  BaseWidget,
);
