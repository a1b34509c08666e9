/*
 * Plays scripted answers, lost lines and refusals through sendOrFind, and checks both what the
 * caller gets and how often the change was sent or looked for. The later tests cover a change of
 * customer and changes that can't be looked for.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { Refusal } from '../rest/request-outcome';
import { openPage } from '../testing';
import { CustomerModel } from '../models/customer';
import { CustomerManager } from './customer-manager';
import { LostAnswers } from './lost-answers';

const LOST = new TypeError('The line broke');
const REFUSED = new Refusal('There is one already');

/** What comes of it, in turn: a failure is thrown. */
const inTurn = (...outcomes: readonly unknown[]) => {
  const left = [...outcomes];
  const ask = async () => {
    ask.times++;
    // An exhausted list gives undefined, which a search reads as not found; the counts at the end
    // reveal such extra calls.
    const outcome = left.shift();
    if (outcome instanceof Error) throw outcome;
    return outcome;
  };
  ask.times = 0;
  return ask;
};

// Columns are the answers to sending, the answers to searching, and what each call of sendOrFind
// gives. With [LOST], [LOST, LOST, 'found'], the first call sends and searches in vain, the second
// fails at its search without sending, and the third finds it: one send, three searches.
it.each([
  ['is not looked for when the answer comes', ['sent'], [], ['sent']],
  ['is not looked for when it is refused', [REFUSED], [], [REFUSED]],
  ['is found when the answer gets lost', [LOST], ['found'], ['found']],
  ['is sent again when it has never arrived', [LOST, 'sent'], [undefined, undefined], [LOST, 'sent']],
  ['is not sent again while nobody can tell', [LOST], [LOST, LOST, 'found'], [LOST, LOST, 'found']],
  ['is found when the second try is refused for the first', [LOST, REFUSED], [LOST, false, 'found'], [LOST, 'found']],
  ['is not there when nobody may look for it', [LOST, 'sent'], [REFUSED, REFUSED], [LOST, 'sent']],
])('a change %s', async (_, answers, searches, outcomes) => {
  openPage();
  const [send, search] = [inTurn(...answers), inTurn(...searches)];
  const lost = TestBed.inject(LostAnswers);
  for (const outcome of outcomes) {
    const answer = await lost.sendOrFind('it', send, search).catch((failure: unknown) => failure);
    expect(answer).toBe(outcome);
  }
  expect([send.times, search.times]).toEqual([answers.length, searches.length]);
});

it('what one customer has sent is not taken for the next one’s', async () => {
  openPage();
  const lost = TestBed.inject(LostAnswers);
  await expect(lost.sendOrFind('it', inTurn(LOST), inTurn(LOST, 'his'))).rejects.toBe(LOST);
  // The customer's key changes from "," to "9,", which empties the open changes. Otherwise the
  // first search would be asked again and give 'his'.
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 9 }));
  expect(await lost.sendOrFind('it', inTurn('hers'), inTurn())).toBe('hers');
});

it('what nobody can look for is sent again under the same name, by which the server knows it, until it has its answer', async () => {
  openPage();
  const lost = TestBed.inject(LostAnswers);
  const names: unknown[] = [];
  const send = async (name: object) => {
    // push returns the new length, so only the first call loses its answer.
    if (names.push(name) === 1) throw LOST;
    return 'sent';
  };
  await expect(lost.sendOrFind('it', send)).rejects.toBe(LOST);
  // The first repeat reuses the open change's name and closes it by succeeding; the second
  // therefore gets a fresh one.
  for (let again = 0; again < 2; again++) expect(await lost.sendOrFind('it', send)).toBe('sent');
  const [first, second, third] = names;
  expect(second).toEqual(first);
  expect(third).not.toEqual(first);
});
