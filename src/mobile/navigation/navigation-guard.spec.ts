/*
 * Checks the guard against the app's real table of screens. Each test begins on the confirmation
 * of an order with the guard already at work, then goes somewhere or taps a message and looks at
 * which screen is shown in the end.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { openPage, recordRequests, success } from '../../core/testing';
import { ToastService } from '../../core/toasts/toast.service';
import { States } from '../../screens';
import { OutsideActions } from '../native/outside-actions';
import { AppConfigService } from '../shell/app-config.service';
import { MultiStoreAppService } from '../shell/multi-store-app.service';
import { openTable } from '../testing/app-table';
import { NavigationGuard } from './navigation-guard';

const shown = () => TestBed.inject(States).current().name;

beforeEach(() => {
  openPage({ isMobileApp: true }, '#/confirmation');
  recordRequests();
  // The table has to be open before the guard follows it, and the guard has to follow before the
  // confirmation is entered, so that this change of screen passes through it too.
  const states = openTable();
  TestBed.inject(NavigationGuard).follow();
  states.go('confirmation');
});

// The guard lets an outage pass before it asks where somebody comes from; that order is what the
// second half relies on.
it('leads home from a placed order, and still says that the phone is offline', () => {
  TestBed.inject(States).go('orderHistory');
  expect(shown()).toBe('core.views');
  TestBed.inject(States).go('confirmation');
  TestBed.inject(States).go('offline');
  expect(shown()).toBe('offline');
});

function tap(action: string, params: object): void {
  const outside = TestBed.inject(OutsideActions);
  outside.release();
  outside.openFromOutside({ action, params });
}

it('shows what a tapped message names, though an order was just placed', () => {
  tap('openEvent', { event_slug: 'tasting-7' });
  expect(shown()).toBe('singleEvent');
});

// The action brings no merchantId, and the guard turns such a payment into the cart's screen.
it('opens the cart for a message that leads to the payment of nothing', () => {
  tap('goToState', { state: 'paymentForm' });
  expect(shown()).toBe('checkout');
});

it('pays the seller of a cart through his own processor, and then again the store that the app shows', async () => {
  const store = (id: number, current_payment_gateway_name: string) => ({
    merchant: { id, current_payment_gateway_name },
    app_id: `app-${id}`,
  });
  recordRequests(() => success({ app_configs: [store(1, 'braintree'), store(2, 'adyen')] }));
  await TestBed.inject(AppConfigService).initConfig();
  const stores = TestBed.inject(MultiStoreAppService);
  vi.spyOn(stores, 'isMultiStoreApp').mockReturnValue(true);
  stores.changeStoreId(1);
  // Reads the gateway straight after the change of screen, so the switch has to happen during the
  // transition and not some time later.
  const gatewayAt = (name: string, merchantId?: number) => {
    TestBed.inject(States).go(name, { merchantId });
    return window.qzGlobalConfig!.paymentsConfig!.paymentGateway;
  };
  // Home shows store 1 with braintree. Paying seller 2 brings adyen. Leaving the payment without a
  // merchantId brings store 1 and braintree back.
  const gateways = [gatewayAt('core.views'), gatewayAt('paymentForm', 2), gatewayAt('checkout')];
  expect(gateways).toEqual(['braintree', 'adyen', 'braintree']);
});

it('opens no other product for a message that names none', async () => {
  const requests = recordRequests();
  const say = vi.spyOn(TestBed.inject(ToastService), 'error');
  tap('openProduct', { id: '' });
  // The search is asynchronous, so the message is waited for. Comparing the whole list of calls
  // also proves that it is said just once.
  await expect.poll(() => say.mock.calls).toEqual([[expect.stringContaining('find the product')]]);
  expect(requests).toEqual([]);
});
