import type { AddressRequest, CustomerCalls, Listeners } from '../../shared/frame-calls';
import { PaymentMethod } from '../../shared/payment-method';
import { BaseWidget } from '../base/base-widget';
import { constructorFunction } from '../base/constructor-function';
import { ADDRESS_CALLS } from '../cart/cart-widget';
import { type WidgetArguments, addElement, fillInline } from '../inline/inline-widget';
import { elementsThere } from '../page/elements';
import { customerManager, knownCustomer } from '../providers/page-customer';
import { type SideWidget, onItsOwn } from './side-widget';

type Changes = Readonly<Record<string, unknown>>;

/** What the account tells the page, or asks of it. */
export interface ProfileCalls {
  customerChanged(customer: object): unknown;
  customerLoggedIn(customer: object): unknown;
  customerLoggedOut(customer: object): unknown;
  /** Somebody has to sign in, so the panel has to be seen. */
  initiateLogin(): unknown;
  openUs(): unknown;
  closeUs(): unknown;
  goBack(): unknown;
}

/** The customer's account on the page, also for those parts of the page that do not know it themselves. */
export interface CustomerProfileWidget extends SideWidget, CustomerCalls, Listeners<ProfileCalls> {
  /** Ends the wait of whoever asked for a sign-in, and says whether somebody is signed in. */
  endSignIn?: (isSignedIn: boolean) => void;

  /** Shows a section of the account, by the address that it has on the store's site. */
  showSection(address: URL): void;
  /** These the account knows by itself. */
  setMerchant(id: unknown): void;
  setSignupMessage(text: unknown): void;
  loadFromCookie(merchantId: unknown): void;
  getCustomer(): Promise<object>;
  /** Asks for a sign-in. False: the customer closed the panel, or another request has come. */
  initiateLogin(reason?: string): Promise<boolean>;
  logout(stayOpen?: boolean): Promise<boolean>;
  phoneChange(change: { readonly number: string }): Promise<boolean>;
}

const customerService = async () => (await elementsThere()).customerService;

/** An edited address becomes the default only when that was chosen. */
const changesIn = ({ address, params, isDefault }: AddressRequest): Changes | undefined =>
  isDefault === undefined
    ? (params as Changes)
    : { ...address, ...(typeof isDefault === 'object' ? isDefault : { default: isDefault }) };

type AddressCall = (typeof ADDRESS_CALLS)[number];
type Done<Asked> = Asked extends `edit${infer Rest}` ? `change${Rest}` : Asked;

/** What frames ask for is done on the page, which says "change" where they say "edit". */
const addressCalls = Object.fromEntries(
  ADDRESS_CALLS.map((asked) => [
    asked,
    async (request: AddressRequest) => {
      const change = (await customerService())[asked.replace('edit', 'change') as Done<AddressCall>];
      return change(undefined, request.address, changesIn(request)!);
    },
  ]),
) as Record<AddressCall, (request: AddressRequest) => Promise<boolean>>;

type Customers = Awaited<ReturnType<typeof customerManager>>;

/** The server answers with all cards that are left, and the page goes on with those. */
async function changeCards(change: (customers: Customers) => Promise<PaymentMethod[]>): Promise<PaymentMethod[]> {
  const customers = await customerManager();
  return (customers.getCustomer().creditCards = await change(customers));
}

async function followCustomer(widget: CustomerProfileWidget): Promise<void> {
  const customers = await customerManager();
  let wasLoggedIn = customers.getCustomer().isLoggedIn;
  customers.onChange(
    (customer) => {
      const { isLoggedIn } = customer;
      if (isLoggedIn) widget.endSignIn?.(true);
      widget.customerChangedCallback?.(customer);
      if (isLoggedIn !== wasLoggedIn) widget[`customerLogged${isLoggedIn ? 'In' : 'Out'}Callback`]?.(customer);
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
      Object.assign(this.customElement!, { address });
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
      this.initiateLoginCallback?.();
      return new Promise((resolve) => {
        this.endSignIn = (isSignedIn) => {
          this.endSignIn = undefined;
          resolve(isSignedIn);
        };
      });
    },

    async logout(stayOpen) {
      const isDone = await (await customerManager()).signOut();
      if (isDone && !stayOpen) this.closeUsCallback?.();
      return isDone;
    },

    async phoneChange({ number }) {
      return (await customerService()).changePhoneNumber(undefined, number);
    },

    setDefaultCreditCard: ({ card }) =>
      changeCards((customers) => customers.setDefaultPaymentMethod(new PaymentMethod(card))),

    addCreditCard: ({ braintreeData }) =>
      changeCards((customers) => customers.addPaymentMethod({ paymentMethodNonce: braintreeData?.nonce })),

    removeCreditCard: ({ card }) => changeCards((customers) => customers.deletePaymentMethod(new PaymentMethod(card))),
  },
  BaseWidget,
);
