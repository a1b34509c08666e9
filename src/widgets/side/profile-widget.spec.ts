import { beforeEach, expect, it, vi } from 'vitest';
import { installPageLayer } from '../../sdk';
import { CustomerProfileWidget } from './profile-widget';

installPageLayer();

type Listener = (customer: { isLoggedIn: boolean }) => void;

let profile: CustomerProfileWidget;
let listeners: Listener[];
const customerService = { changeDeliveryAddress: vi.fn().mockResolvedValue(true) };

const announce = (isLoggedIn: boolean) => listeners.forEach((listener) => listener({ isLoggedIn }));

beforeEach(async () => {
  listeners = [];
  const customerManager = {
    getCustomer: () => ({ isLoggedIn: false }),
    whenKnown: () => Promise.resolve({ isLoggedIn: false }),
    onChange: (listener: Listener) => listeners.push(listener),
  };
  Object.assign(window, { ostrelElements: { customerManager, customerService } });
  Object.assign(window.ostrelWidget!, { configManager: {} });
  profile = new CustomerProfileWidget(document.createElement('section'), {});
  // The widget subscribes only after an awaited step, so a test that announced a customer straight
  // away would reach nobody.
  await vi.waitFor(() => expect(listeners).toHaveLength(1));
});

it('answers who asks for a sign-in, and forgets the request with the panel', async () => {
  const opened = vi.fn();
  profile['initiateLoginCallback'] = opened;
  const first = profile.initiateLogin('cart');
  // The widget first waits to learn who the customer is and sets endSignIn after that. Closing the
  // panel any earlier would leave this request open.
  await vi.waitFor(() => expect(profile.endSignIn).toBeDefined());
  expect(opened).toHaveBeenCalledOnce();
  profile.closed();
  expect(await first).toBe(false);
  const second = profile.initiateLogin('wineClub');
  await vi.waitFor(() => expect(profile.endSignIn).toBeDefined());
  announce(true);
  expect(await second).toBe(true);
});

it.each([
  [{ default: false }, false],
  [false, false],
  [true, true],
  [{ default: true }, true],
])('an address that was edited with %o becomes the default: %s', async (isDefault, expected) => {
  const address = { id: 7, apt: '2' };
  await profile.editDeliveryAddress({ address, isDefault });
  const changes = { ...address, default: expected };
  // The mock is shared by all rows and keeps its earlier calls, so only the last one is compared.
  // For `{ default: true }` the changes are id 7, apt '2' and default true.
  expect(customerService.changeDeliveryAddress).toHaveBeenLastCalledWith(undefined, address, changes);
});
