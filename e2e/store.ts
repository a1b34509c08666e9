import { test as base, expect, type Page } from 'playwright/test';
import { startPlatform, type RunningPlatform } from '../server/app';
import { settingsFrom } from '../server/settings';
import { STORES } from '../server/stores/stores';
import type { Trouble, TroubleKind } from '../server/trouble/troubles';
import { watchFocus } from './lost-focus';

interface WorkerFixtures {
  readonly platform: RunningPlatform;
}

interface StoreFixtures {
  /**
   * What happens to the next calls that fit, as on the page /trouble: `trouble('post transactions', 'lost')`. Those of
   * every page and tab of the journey count.
   */
  readonly trouble: (call: string, kind: TroubleKind, more?: Partial<Trouble>) => Promise<void>;
  /** Everything that the page wrote to the console as an error. A journey that expects some empties the list. */
  readonly consoleErrors: string[];
}

/** One sample product has lost its picture, and few have sizes that were gathered beforehand. */
const MISSING_FILES = /\/lost\.svg$|\/connected-product-options\//;

/** A cleaner reads hostile markup where nothing runs; a strict policy reports its handlers all the same. */
const HARMLESS = /^Executing inline event handler violates/;

// Journeys run at any hour, and some follow a driver who leaves at once.
for (const day of STORES.flatMap(({ delivery_hours }) => Object.values(delivery_hours))) {
  Object.assign(day, { opening: '00:00', closing: '23:59' });
}

/** All that the page reports as an error from now on. */
export function errorsOf(page: Page): string[] {
  const errors: string[] = [];
  page.on('console', (message) => {
    const isKnown = MISSING_FILES.test(message.location().url) || HARMLESS.test(message.text());
    if (message.type() === 'error' && !isKnown) errors.push(message.text());
  });
  page.on('pageerror', (error) => errors.push(String(error)));
  return errors;
}

/** A store of its own, for whoever brings a browser along. */
export const storeTest = base.extend<object, WorkerFixtures>({
  platform: [
    // The framework reads the fixtures that one needs from this pattern.

    async ({}, use) => {
      const platform = await startPlatform(settingsFrom({ ...process.env, PORT: '0', MERCHANT_PORT: '0' }));
      await use(platform);
      await platform.close();
    },
    { scope: 'worker' },
  ],
});

/** A journey through it. It fails when the page reported errors, whatever the shopper saw. */
export const test = storeTest.extend<StoreFixtures>({
  baseURL: async ({ platform }, use) => use(platform.address),
  context: async ({ context }, use) => {
    const lostFocus = await watchFocus(context);
    await use(context);
    expect(await lostFocus(), 'controls that went with the focus, which nobody passed on').toEqual([]);
  },
  trouble: async ({ context }, use) =>
    use(async (call, kind, more) => {
      await context.request.post('/trouble', { form: { call, kind, ...more } });
    }),
  consoleErrors: [
    async ({ page }, use) => {
      const errors = errorsOf(page);
      await use(errors);
      expect(errors, 'errors in the console').toEqual([]);
    },
    { auto: true },
  ],
});

export { expect };
