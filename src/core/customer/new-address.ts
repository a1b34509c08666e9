/*
 * Sends a new address through LostAnswers and, when the answer is lost, recognises the address in
 * freshly loaded customer details. The list and the wanted fields together name the change, so the
 * same address sent again counts as the same try.
 */
import { Injectable, inject } from '@angular/core';
import { jsonText } from '../../shared/plain-data';
import type { AddressRecord } from '../models/address';
import { CustomerModel, alike } from '../models/customer';
import type { AddressBook } from '../rest/answers/account-answers';
import { CustomerDetails } from './customer-details';
import { CustomerSession } from './customer-session';
import { LostAnswers } from './lost-answers';

const FIELDS = ['street_address', 'apt', 'city', 'zipcode', 'title', 'recipient_name'] as const;

/** Adds to the customer's lists of addresses, once. */
@Injectable({ providedIn: 'root' })
export class NewAddress {
  private readonly session = inject(CustomerSession);
  private readonly details = inject(CustomerDetails);
  private readonly answers = inject(LostAnswers);

  add(
    list: 'addresses' | 'billingAddresses',
    wanted: AddressRecord,
    request: () => PromiseLike<AddressBook>,
  ): Promise<AddressBook> {
    // Taken before sending: an older address with equal fields must not pass for the new one.
    const known = this.session.getCustomer()[list];
    return this.answers.sendOrFind(`${list} ${jsonText(wanted)}`, request, async () => {
      const addresses = new CustomerModel(await this.details.userDetails())[list];
      const new_address = addresses.find(
        (address) =>
          !known.some(({ id }) => alike(id, address.id)) &&
          FIELDS.every((field) => alike(address[field], wanted[field])),
      );
      // No match gives undefined, which LostAnswers reads as not done; a match is shaped like the
      // server's own answer.
      return new_address && { addresses, new_address };
    });
  }
}
