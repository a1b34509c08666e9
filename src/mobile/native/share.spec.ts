/*
 * Runs ShareService against a recorded store answer and a faked bridge, first without a customer
 * and then with one.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { recordRequests, success } from '../../core/testing';
import { MerchantsService } from '../shell/merchants.service';
import { ShareService } from './share.service';

// The bridge hangs on the window, which outlives a test, so it has to be taken off by hand.
afterEach(() => (window.ostrelNativeBridge = undefined));

it("passes the message on by text message and e-mail, with the store's name and the customer's code", async () => {
  recordRequests(() => success({ merchant: { id: 1, name: 'Harbor', referral_program: { title: 'Good company' } } }));
  await TestBed.inject(MerchantsService).initStoreMerchant(1);
  const [shareBySms, shareByEmail] = [vi.fn(), vi.fn()];
  const sharing = TestBed.inject(ShareService);
  sharing.setCustomerMessage('Come along');
  // There is no bridge yet, so this call must pass without an error. Only the second one reaches
  // shareBySms, which is why exactly one call is expected.
  sharing.sendSms();
  window.ostrelNativeBridge = { shareBySms, shareByEmail };
  sharing.sendSms();
  sharing.email();
  expect(shareBySms).toHaveBeenCalledExactlyOnceWith('Come along', expect.anything(), expect.anything());
  expect(shareByEmail).toHaveBeenCalledExactlyOnceWith('Come along', 'Harbor new mobile app!');

  // The store's answer has a title but no message, and nobody is logged in: hence undefined and
  // '?'.
  expect([sharing.getTitle(), sharing.getMessage(), sharing.getCode()]).toEqual(['Good company', undefined, '?']);
  const customer = new CustomerModel({ id: 5 });
  Object.assign(customer, { referralProgram: { coupon_name: 'NORA-5' } });
  TestBed.inject(CustomerManager).updateCustomer(customer);
  // The same service gives the new code without being set up again, since getCode asks for the
  // customer each time.
  expect(sharing.getCode()).toBe('NORA-5');
});
