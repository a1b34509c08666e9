/*
 * Loses the answer to a first attempt at storing a card, then tries once more and checks which
 * cards come back and how many requests were sent. What decides is whether both attempts carry the
 * same typed object.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CustomerManager } from '../core/customer/customer-manager';
import { CustomerModel } from '../core/models/customer';
import { openPage, recordRequests, success } from '../core/testing';
import { StoredMethodsService } from './stored-methods.service';

/**
 * Compared by identity: the second row passes another empty object, equal in content, and must
 * count as a different card.
 */
const TYPED = {};
const card = (payment_method_token: string) => ({ payment_method_token, payment_gateway: 'braintree', info: {} });

it.each([
  ['of the same card finds what the first one has saved', TYPED, ['elsewhere'], 1],
  ['of another card is sent, although a card was added elsewhere meanwhile', {}, ['elsewhere', 'new'], 2],
])('after a lost answer, a try %s', async (_, typedThen, tokens, timesSent) => {
  openPage();
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 9, creditCards: [] }));
  const stored: object[] = [];
  let hasLine = false;
  const requests = recordRequests(({ method }) => {
    if (!hasLine) throw new TypeError('The line broke');
    if (method !== 'GET') stored.push(card('new'));
    return success(stored);
  });
  const service = TestBed.inject(StoredMethodsService);
  await expect(service.add({}, TYPED)).rejects.toBeDefined();

  hasLine = true;
  // The customer's record still holds an empty list, so this card counts as gained and the first
  // row sends nothing more.
  stored.push(card('elsewhere'));
  const methods = await service.add({}, typedThen);
  expect(methods.map(({ token }) => token)).toEqual(tokens);
  expect(requests.filter(({ method }) => method !== 'GET')).toHaveLength(timesSent);
});
