/*
 * Sends a customer's account requests to the server and brings the session in line with some of
 * the answers. Sign-ins and sign-ups run through `CustomerDetails`, which fetches the record to
 * return. Changes to addresses pass through `changedBook`, which writes the new address book into
 * the session's customer. Payment methods are returned as lists and leave the session untouched
 * here. The entity that is paid comes from `SellerConfig`, so during a checkout it follows the
 * store that sells there.
 */
import { Injectable, inject } from '@angular/core';
import type { PaymentMethod } from '../../shared/payment-method';
import type { EntityReference } from '../../shared/rest-path';
import { SellerConfig } from '../configuration/seller-config';
import type { AddressRecord } from '../models/address';
import { CustomerModel, alike } from '../models/customer';
import type { CustomerSource } from '../models/customer-record';
import { paymentMethodsOf } from '../models/late-payments';
import type { Identifier } from '../models/product-record';
import type { AddressBook } from '../rest/answers/account-answers';
import { VornNetService } from '../rest/vorn-net.service';
import { CustomerDetails } from './customer-details';
import { CustomerSession } from './customer-session';
import { LostAnswers } from './lost-answers';
import { NewAddress } from './new-address';
import { withAddresses } from './with-addresses';

type Fields = Readonly<Record<string, unknown>>;
type StoreId = Identifier | undefined;

/**
 * What a payment form hands over; `addPaymentMethod` translates it into the names the server uses.
 */
export interface NewPaymentMethod {
  readonly paymentGateway?: string;
  readonly paymentMethodNonce?: unknown;
  /** The entity that is paid, written `<id>_<type>`; by default the store of this page. */
  readonly receiver?: string;
  readonly merchant_id?: Identifier;
}

/**
 * What customers do with their account. Most visits sign nobody in and change nothing, so this waits until it is used.
 *
 * Sign-ins and sign-ups leave the current customer as he is and give the new one's record, which the screen that asked
 * hands to `afterCustomerSignIn`.
 */
@Injectable({ providedIn: 'root' })
export class CustomerAccount {
  private readonly vornNet = inject(VornNetService);
  /**
   * The seller's view and not the page's: cards must be stored, deleted and made default for the
   * entity that a checkout pays.
   */
  private readonly config = inject(SellerConfig);
  private readonly session = inject(CustomerSession);
  private readonly details = inject(CustomerDetails);
  private readonly newAddress = inject(NewAddress);
  private readonly answers = inject(LostAnswers);

  /**
   * Bound, so it can be passed around as a bare function. It has to stand after `answers`, because
   * fields are set in the order they are written.
   */
  readonly sendOrFind = this.answers.sendOrFind.bind(this.answers);

  signIn(email: string, password: string, merchantId?: StoreId): Promise<CustomerSource> {
    const { Customer } = this.vornNet;
    // In portfolio mode the store id is left out of the request, even if the caller gave one.
    return this.signedIn(
      this.config.portfolioMode ? Customer.signIn(email, password) : Customer.signIn(email, password, merchantId),
    );
  }

  facebookSignIn(accessToken: string, merchantId: StoreId, bundleId?: string): Promise<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.facebookSignIn(accessToken, merchantId, bundleId));
  }

  googleSignIn(token: string, merchantId: StoreId, bundleId?: string): Promise<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.googleSignIn(token, merchantId, bundleId));
  }

  googleNonJwtSignIn(accessToken: string, merchantId: StoreId, bundleId?: string): Promise<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.googleNonJwtSignIn(accessToken, merchantId, bundleId));
  }

  appleSignIn(answer: Fields, merchantId: StoreId, bundleId?: string): Promise<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.appleSignIn(answer, merchantId, bundleId));
  }

  tokenLogIn(phoneNumber: string, token: string, merchantId: StoreId): Promise<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.tokenLogIn(phoneNumber, token, merchantId));
  }

  /** `identifierType` says whether the identifier is a phone number or an e-mail address. */
  oneTimePasswordVerify(
    identifier: string,
    identifierType: string,
    code: string,
    merchantId: StoreId,
  ): Promise<CustomerSource> {
    return this.signedIn(this.vornNet.Customer.oneTimePasswordVerify(identifier, identifierType, code, merchantId));
  }

  signUp(
    email: string,
    name: string,
    password: string,
    passwordConfirmation: string,
    merchantId: StoreId,
    captchaToken?: string,
  ): Promise<CustomerSource> {
    // Goes to `detailsAfter` directly, without the `true` that `signedIn` adds for sign-ins.
    return this.details.detailsAfter(
      this.vornNet.Customer.signUp(email, name, password, passwordConfirmation, merchantId, captchaToken),
    );
  }

  tokenSignUp(
    email: string,
    name: string,
    phoneNumber: string,
    token: string,
    merchantId: StoreId,
  ): Promise<CustomerSource> {
    return this.details.detailsAfter(this.vornNet.Customer.tokenSignUp(email, name, phoneNumber, token, merchantId));
  }

  /** Saves details of the signed-in user and announces him with them. */
  async updateDetails(details: Fields): Promise<CustomerSource> {
    const answer = await this.vornNet.Customer.updateDetails(details);
    // Read after the answer has come, so a change of customer during the request is taken into
    // account.
    const current = this.session.getCustomer();
    // The answer is wrapped in a model just to get at its id.
    const { id } = new CustomerModel(answer);
    // With customer 5 signed in, an answer for 5 or one without an id adds to the current
    // customer. An answer for 8 replaces him, so details of two people are not mixed.
    this.session.updateCustomer(
      id === undefined || alike(id, current.id) ? current.withDetails(answer) : new CustomerModel(answer),
    );
    return answer;
  }

  /**
   * Hands back the answer without telling the session, unlike `updateDetails`.
   */
  updateSingleUserDetails(entity: EntityReference, userId: Identifier, params: Fields): Promise<CustomerSource> {
    return this.vornNet.Customer.updateSingleUserDetails(entity, userId, params);
  }

  addAddress(address: AddressRecord, isDefault = true): Promise<AddressBook> {
    // Kept as a function, so nothing is sent until `newAddress.add` calls it. An address becomes
    // the default unless the caller says otherwise.
    const request = () => this.vornNet.Addresses.add(address, isDefault);
    return this.changedBook(this.newAddress.add('addresses', address, request));
  }

  updateAddress(address: AddressRecord): Promise<AddressBook> {
    return this.changedBook(this.vornNet.Addresses.update(address));
  }

  setDefaultAddress(address: AddressRecord): Promise<AddressBook> {
    return this.changedBook(this.vornNet.Addresses.setDefault(address));
  }

  setDefaultBillingAddress(address: AddressRecord): Promise<AddressBook> {
    return this.changedBook(this.vornNet.Addresses.setDefaultBilling(address));
  }

  deleteAddress(address: AddressRecord): Promise<AddressBook> {
    return this.changedBook(this.vornNet.Addresses.delete(address));
  }

  async setDefaultPaymentMethod(method: PaymentMethod): Promise<PaymentMethod[]> {
    // The list is asked for after this has succeeded; asked at the same time, it could still show
    // the old default. If this fails, no list is fetched.
    await this.vornNet.PaymentMethods.setDefault(method, this.config.actualEntityStr);
    return this.details.listPaymentMethods();
  }

  deletePaymentMethod(method: PaymentMethod): Promise<PaymentMethod[]> {
    // The list comes out of the answer to the deletion, so no second request is made here.
    return paymentMethodsOf(this.vornNet.PaymentMethods.delete(method, this.config.actualEntityStr));
  }

  addPaymentMethod(method: NewPaymentMethod): Promise<PaymentMethod[]> {
    // A receiver given by the caller, such as '12_merchant', goes before the configured entity. If
    // neither exists, the field is undefined.
    const request = this.vornNet.PaymentMethods.store({
      payment_gateway: method.paymentGateway,
      payment_method_nonce: method.paymentMethodNonce,
      payment_receiver: method.receiver ?? this.config.actualEntityStr,
      merchant_id: method.merchant_id,
    });
    return paymentMethodsOf(request);
  }

  /**
   * The one place where sign-ins by password, provider, token or code pass `true` to
   * `detailsAfter`.
   */
  private signedIn(request: Promise<unknown>): Promise<CustomerSource> {
    return this.details.detailsAfter(request, true);
  }

  private async changedBook(request: Promise<AddressBook>): Promise<AddressBook> {
    // A failed request ends here, and the session's customer keeps his old addresses.
    const book = await request;
    const { addresses } = book;
    // Checkouts ask for these two by name.
    const default_address = addresses.find((address) => address.default);
    // Undefined when no address carries the mark. One address may carry both marks and is then
    // given under both names.
    const billing_address = addresses.find((address) => address.default_billing_address);
    // Fetched after the wait, since a customer read before it could undo changes made in the
    // meantime.
    const customer = this.session.getCustomer();
    this.session.updateCustomer(withAddresses(customer, { addresses, default_address, billing_address }));
    // Callers get the whole book as the server sent it, while the session holds the customer with
    // the new addresses.
    return book;
  }
}
