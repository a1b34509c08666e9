/*
 * Checks what the platform is told about the app and its customer. Both tests swap the global
 * `VornNet` for a fake with just the reporting function they need, and the original is put back
 * after each test. The first calls the ping service directly, the second goes through the customer
 * manager and the app service.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { recordRequests } from '../../core/testing';
import { MobileAppService } from './mobile-app.service';
import { SendPingService } from './send-ping.service';

const { VornNet } = window;
afterEach(() => void (window.VornNet = VornNet));

it('sends an event with what is known of the app and its customer', () => {
  const event = vi.fn();
  window.VornNet = { widgetStat: { event } } as never;
  const pings = TestBed.inject(SendPingService);
  const own = { app_id: 'mine', seen: 3 };
  // The app's own value wins over the event's: `app_id` 'mine' goes out as 'app-1', while `seen`
  // passes through.
  pings.init('MobileApp', { app_id: 'app-1' });
  pings.sendEventPing('opened', own);
  pings.addCustomerData({ id: 42 });
  pings.init('MobileAppWeb', { app_id: 'app-2' });
  pings.sendEventPing('opened', own);
  expect(event.mock.calls).toEqual([
    ['MobileApp', 'opened', { app_id: 'app-1', seen: 3, customer_id: undefined }],
    ['MobileAppWeb', 'opened', { app_id: 'app-2', seen: 3, customer_id: 42 }],
  ]);
  expect(own).toEqual({ app_id: 'mine', seen: 3 });
});

it('tells the platform whose phone it is as soon as somebody signs in', async () => {
  recordRequests();
  const appPing = vi.fn();
  window.VornNet = { widgetStat: { appPing } } as never;
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer(new CustomerModel());
  void TestBed.inject(MobileAppService).appIsReady();
  await vi.waitFor(() => expect(appPing).toHaveBeenCalled());
  // Pings sent before the sign-in are counted apart; the repeated update with id 5 must add none.
  const before = appPing.mock.calls.length;
  customers.updateCustomer(new CustomerModel({ id: 5 }));
  customers.updateCustomer(new CustomerModel({ id: 5 }));
  // One under each of the phone's two names.
  expect(appPing).toHaveBeenCalledTimes(before + 2);
});
