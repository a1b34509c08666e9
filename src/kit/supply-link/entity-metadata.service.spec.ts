/*
 * Tests how the supply link of a store is fetched, cached and replaced, with recorded requests in
 * place of a server. A test sets `answer`, calls `actFor` as a change of customer would, and polls
 * until the answer has arrived. Stored copies are applied and another business's terms dropped
 * within the call itself, so an expectation right after `actFor` sees the state before the answer.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import type { SupplyLinkData } from '../../core/configuration/global-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { openPage, recordRequests, refusal, type SentRequest, success } from '../../core/testing';
import { B2bPaymentSettingsService } from './b2b-payment-settings.service';
import { EntityMetadataService } from './entity-metadata.service';

/**
 * Must match the prefix the service builds, or planted copies would not be found.
 */
const PREFIX = 'qz_supply_link_metadata_';

let links: EntityMetadataService;
let requests: SentRequest[];
/**
 * Read anew at each request, so a test may replace it between two calls; a rejection reaches the
 * service as a refusal with that reason.
 */
let answer: (storeId: string) => Promise<SupplyLinkData>;

const actFor = (id?: number) => links.customerChanged({ merchant: id === undefined ? undefined : { id } });
const cachedKeys = () => Object.keys(sessionStorage).filter((key) => key.startsWith(PREFIX));
const allowing = (flag: string): SupplyLinkData => ({ entity_metadata: { [flag]: true } });

beforeEach(() => {
  localStorage.setItem('qz_currentEntityUserType', 'merchant_app_user');
  openPage({ portfolioMode: true, actualEntity: { id: 30, type: 'distributor' } });
  answer = () => Promise.resolve(allowing('can_pay_invoices'));
  // The store's id is the second part of the path: "merchants/12/entities/..." gives "12".
  requests = recordRequests(({ path }) =>
    answer(path.split('/')[1]!).then(success, (reason: string) => refusal(reason)),
  );
  // `follow` never calls back, so creating the service sends no request. `getCustomer` is what
  // `retry` uses, which therefore asks for store 12.
  TestBed.configureTestingModule({
    providers: [
      {
        provide: CustomerManager,
        useValue: { follow: () => undefined, getCustomer: () => ({ merchant: { id: 12 } }) },
      },
    ],
  });
  links = TestBed.inject(EntityMetadataService);
});

it('shows the copy of an earlier page until the answer comes, each store its own', async () => {
  // The id 123 begins with 12: only the underscore that ends the prefix keeps store 12 from using
  // or deleting this copy.
  sessionStorage.setItem(`${PREFIX}123_2026-12-31 10:00`, JSON.stringify(allowing('other')));
  sessionStorage.setItem(`${PREFIX}12_2026-12-31 10:00`, JSON.stringify(allowing('allow_bill_and_store_store')));
  const updates: SupplyLinkData[] = [];
  links.metadataUpdated.subscribe((link) => updates.push(link));

  actFor(12);
  expect([links.allowPutInStorage, links.canPayInvoices]).toEqual([true, false]);
  await expect.poll(() => links.canPayInvoices).toBe(true);

  expect(requests[0]).toMatchObject({ method: 'GET', path: 'merchants/12/entities/distributors/30.json' });
  expect(requests[0]!.query).toContainEqual(['to_family_links', 'true']);
  expect(updates).toEqual([allowing('can_pay_invoices')]);
  // One is the untouched copy of 123, the other the fresh one of 12, whose older copy was removed
  // when the answer came.
  expect(cachedKeys()).toHaveLength(2);
  expect(cachedKeys()).toContain(`${PREFIX}123_2026-12-31 10:00`);
  expect(cachedKeys().find((key) => key.startsWith(`${PREFIX}12_`))).toMatch(/_20\d\d-\d\d-\d\d \d\d:\d\d$/);
});

it('says whether several carts may be open', async () => {
  answer = () => Promise.resolve(allowing('allow_bill_and_store_release'));
  actFor(12);
  await expect.poll(() => localStorage.getItem('multiple_carts')).toBe('true');
  answer = () => Promise.resolve(allowing('can_pay_invoices'));
  actFor(12);
  await expect.poll(() => localStorage.getItem('multiple_carts')).toBeNull();
});

it('ignores the late answer of the store just left', async () => {
  let answerFirst!: (link: SupplyLinkData) => void;
  // Store 1 stays unanswered until the test calls the resolver kept here, by which time store 2
  // has its terms.
  answer = (storeId) =>
    storeId === '1' ? new Promise((resolve) => (answerFirst = resolve)) : Promise.resolve(allowing('second'));
  actFor(1);
  actFor(2);
  await expect.poll(() => links.linkMetaData).toEqual({ second: true });
  answerFirst(allowing('first'));
  // The late answer should change nothing, so there is no change to poll for; the pause gives it
  // time to do harm.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(links.linkMetaData).toEqual({ second: true });
});

it('never takes the terms of one business for those of the next', async () => {
  actFor(12);
  await expect.poll(() => links.canPayInvoices).toBe(true);
  answer = () => Promise.reject('Not today');
  actFor(13);
  // 13 is not the business of the terms held, so they are dropped before the server has said
  // anything.
  expect(links.canPayInvoices).toBe(false);
  await expect.poll(() => links.isMissing()).toBe(true);
  // The server still refuses, so this yes can only come from the copy that the first answer left
  // in the session.
  actFor(12);
  expect(links.canPayInvoices).toBe(true);
});

it('asks nothing for consumers, and keeps what it knows when the server refuses', async () => {
  actFor();
  expect(requests).toEqual([]);

  // The service has seen no business yet, so it takes these terms for those of its first customer
  // and does not clear them.
  window.qzGlobalConfig!.supplyLinkData = { b2b_payment_settings: { enabled: true }, ...allowing('can_pay_invoices') };
  answer = () => Promise.reject('Not today');
  actFor(12);
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect([links.canPayInvoices, TestBed.inject(B2bPaymentSettingsService).enabled]).toEqual([true, true]);
  expect(cachedKeys()).toEqual([]);
});

it('asks again for whoever tries again, and tells a store that nobody knows from a broken line', async () => {
  let isCut = true;
  recordRequests(() => {
    if (isCut) throw new TypeError('The line broke');
    return refusal('We do not know this store');
  });
  actFor(12);
  // A broken line leaves the terms missing too, but only an answer from the server counts as a
  // refusal.
  await expect.poll(() => links.isMissing()).toBe(true);
  expect(links.isRefused()).toBe(false);
  isCut = false;
  // As the terms are missing, waiting sends a new request, and its refusal ends the wait with the
  // server's own words.
  await expect(links.whenKnown()).rejects.toBe('We do not know this store');
  expect(links.isRefused()).toBe(true);
  recordRequests(() => success(allowing('can_pay_invoices')));
  await links.whenKnown();
  expect([links.isRefused(), links.canPayInvoices]).toEqual([false, true]);
});
