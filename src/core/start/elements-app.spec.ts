/*
 * Starts `ElementsApp` on pages with and without a widget layer and checks the order of events,
 * what is published on the window, and loading by name. The window is reset before each test, and
 * `steps` collects what happens in sequence. `application()` comes after the window is set up,
 * because the app decides on creation whether it runs alone.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { CustomerManager } from '../customer/customer-manager';
import { ElementsApp } from './elements-app';

// With an empty table `start` defines no custom elements.
vi.mock(import('../elements/element-table'), () => ({ ELEMENTS: {} as never }));

const READY = 'QZ_ostrelWidgetReady';
const configuration = { merchant_configs: [{ merchant: { id: 7, name: 'Corner' } }] };

let steps: string[];

/** An application on a page that is set up as the test says. Its steps are written down, its session is not started. */
function application(): ElementsApp {
  vi.spyOn(TestBed.inject(CustomerManager), 'init').mockImplementation(async () => void steps.push('session'));
  return TestBed.inject(ElementsApp);
}

beforeEach(() => {
  steps = [];
  // `publish` fills `ostrelElements` only when it is empty, so one left by an earlier test would
  // be kept.
  Object.assign(window, {
    ostrelElements: undefined,
    ostrelWidget: undefined,
    ostrelWidgetReady: undefined,
    qzRawGlobalConfig: configuration,
  });
  const listener = () => steps.push('ready event');
  window.addEventListener(READY, listener);
  return () => window.removeEventListener(READY, listener);
});

it('does alone what the widget layer would do, and starts one session for each start', async () => {
  window.ostrelWidgetReady = () => steps.push(`page told of store ${TestBed.inject(ConfigManagerService).merchantId}`);
  const app = application();

  app.start();
  // The app hears its own ready event as well but ignores it while announcing; otherwise a second
  // `session` would stand here.
  expect(steps).toEqual(['ready event', 'page told of store 7', 'session']);

  await expect.poll(() => window.VornNetObjects).toHaveProperty('PaymentMethod.createGooglePay');
  const published = window.ostrelElements;
  steps.length = 0;
  // Store 8 in the steps below shows that `restart` reads the configuration again before it tells
  // the page.
  window.qzRawGlobalConfig = { merchant_configs: [{ merchant: { id: 8 } }] };
  app.restart();
  expect(steps).toEqual(['ready event', 'page told of store 8', 'session']);
  expect(window.ostrelElements).toBe(published);
});

it.each([
  { when: 'becomes ready later', isReady: false },
  { when: 'was ready before the elements came', isReady: true },
])('joins a widget layer that $when', async ({ isReady }) => {
  const utils = {};
  window.ostrelWidget = { utils, isReady };
  application().start();
  if (!isReady) {
    // Until the layer reports ready, the app only listens and starts no session.
    expect(steps).toEqual([]);
    window.dispatchEvent(new Event(READY));
  }
  await vi.waitFor(() => expect(steps).toContain('session'));
  expect(window.ostrelWidget.customerManager).toBe(TestBed.inject(CustomerManager));
  // Beside a widget layer the app adds its managers but leaves `utils` as it found it, the same
  // object and still empty.
  expect(window.ostrelWidget.utils).toBe(utils);
  expect(utils).toEqual({});
});

it('gives scripts services and classes by name', async () => {
  application().start();
  const { load } = window.ostrelElements!;
  const addresses = await load('AddressService');
  expect(addresses).toBe(await load('AddressService'));
  expect(addresses.toFullAddress({ street_address: '1 Quay', city: 'Port' })).toBe('1 Quay, Port, , ');
  expect(new (await load('Club'))({ id: 1, fulfillers: [] }).hasFulfiller).toBe(false);
  // Every plain object inherits `toString`, so a bare lookup by name would find something; it has
  // to be refused like an unknown name.
  await expect(load('toString' as never)).rejects.toThrow('There is nothing named toString');
});
