/*
 * Checks whose choices `CheckoutChoices` still gives out after shoppers have followed one another
 * on a page. Each case plays its list in order: the first person makes the choices, and what the
 * last one finds is compared.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { openPage } from '../../core/testing';
import { Merchant } from '../../kit/merchant/merchant';
import { CheckoutChoices } from './checkout-choices';
import { CheckoutVisit } from './checkout-visit';
import { SentOrder } from './sent-order';

const [nora, sam] = [{ id: 1 }, { id: 2 }];
const GUEST = {
  order_note: 'For May',
  address: { id: 'a', apt: '4' },
  guestCustomerDetails: { guestCustomerToken: 'g' },
};

// In the first case the guest's purchase equals Nora's `purchaseBeforeSignIn`, so `begin` hands
// his choices on, but without the guest token and the address id.
it.each([
  ['his who signs in there', [undefined, nora], { order_note: 'For May', address: { apt: '4' } }],
  ['nobody’s who signs in after him', [nora, undefined, sam], {}],
  ['not the next customer’s', [nora, sam], {}],
  ['not his any more once he has ordered in another tab', [nora, 'ordered', nora], {}],
  ['not the next visitor’s, though he had signed in elsewhere', [undefined, 'elsewhere', undefined], {}],
] as const)('what was chosen is %s', (_case, people, left) => {
  openPage();
  TestBed.configureTestingModule({ providers: [CheckoutVisit, SentOrder] });
  const customers = TestBed.inject(CustomerManager);
  const visit = TestBed.inject(CheckoutVisit);
  const merchant = signal(new Merchant({ id: 412 }));
  const none = signal(undefined);
  visit.request = { merchant, context: none, contextId: none, cartId: none, selectedGiftCardPriceValue: none };
  const choices = TestBed.inject(CheckoutChoices);
  people.forEach((person, place) => {
    // The purchase text stays Nora's, so only the order remembered with her choices can tell that
    // they are spent.
    if (person === 'ordered') return TestBed.inject(SentOrder).settle(31);
    // No `begin` here: the choices still lie under the guest's purchase when the sign-out follows.
    if (person === 'elsewhere') return customers.updateCustomer(new CustomerModel(nora));
    // `undefined` in first place is a guest from the start; later it is a sign-out.
    if (!person && place) customers.afterCustomerSignOut();
    else customers.updateCustomer(new CustomerModel(person));
    choices.begin(visit);
    if (!place) choices.change(visit.purchase(), GUEST);
  });
  // The round trip drops the address id that was set to `undefined`.
  expect(JSON.parse(JSON.stringify(choices.of(visit.purchase())))).toEqual(left);
});
