import type { Page } from 'playwright/test';
import type { Platform } from '../server/app';
import { signIn } from './shopper';
import { errorsOf, expect, test } from './store';

/**
 * Which fields a platform leaves out is its own affair. These make a record what it is, down to the picture that the phone
 * app brings along.
 */
const KEPT =
  /^(id|\w+_id|type|key|name|product|product_options|merchants?|pickup|items|customer_(user|info)|merchant_app_user|merchant_logo)$/;

type Names = (name: string) => boolean;

/** Other seeds try other fields. */
const SEED = process.env['MISSING_SEED'] ?? '1';

/** A number that belongs to a field's name alone, so that the order of the answers makes no difference. */
const numberOf = (name: string): number => {
  let hash = 2166136261;
  for (const letter of SEED + name) hash = Math.imul(hash ^ letter.charCodeAt(0), 16777619) >>> 0;
  return ((hash ^ (hash >>> 15)) >>> 0) % 1000;
};

/** Without these, pages have broken before. */
const BROKE_ONCE = [
  'events.participating_merchants',
  'gift_cards.price',
  'prices.app_actions',
  'stock_unit.plural_unit_name',
  'stock_unit.unit_name',
  'units_of_measure.plural_unit_name',
  'units_of_measure.unit_name',
  'wine_clubs.cycle_friendly_name',
  'wine_clubs.fulfillers',
];

const oneInTen: Names = (name) => numberOf(name) < 100 || BROKE_ONCE.includes(name);

/** Some are null, and as many are left out altogether. */
const blankFor = (name: string) => (numberOf(name) % 2 ? null : undefined);

/** The last word of a call's path: `merchants` for `merchants/4101`. */
const callIn = (path: string): string => path.split('/').findLast((word) => /^[a-z_]+$/.test(word)) ?? '';

/**
 * A copy without the chosen fields. A field's name begins with that of its record: `address.city`. A list that is the
 * answer itself stays.
 */
const without = (value: unknown, record: string, isMissing: Names, isAnswer = false): unknown => {
  if (Array.isArray(value)) return value.map((entry) => without(entry, record, isMissing));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, field]) => {
      const name = `${record}.${key}`;
      const isFixed = field === null || KEPT.test(key) || (isAnswer && Array.isArray(field));
      const isGone = !isFixed && isMissing(name);
      return [key, isGone ? blankFor(name) : without(field, key, isMissing)];
    }),
  );
};

/** Words that no shopper should read. */
const BROKEN = /.{0,40}(\b(null|undefined|NaN)\b|\[object).{0,20}/;

/** Waits until the page has nothing left to load or to work out. Browsers may forget about idle moments of a quiet page. */
async function settle(page: Page, isLoading: () => boolean): Promise<void> {
  for (let quiet = 0; quiet < 3; quiet = isLoading() ? 0 : quiet + 1) {
    await page.evaluate(() => new Promise((done) => requestIdleCallback(done, { timeout: 1000 })));
  }
}

/** As a tapped message of the shop does. */
const openScreen = (state: string): void => {
  const { push } = window as unknown as { readonly push: { goToState(message: object): void } };
  push.goToState({ actions: [{ callback: 'push.goToState', params: { state } }] });
};

/** What is wrong with a page while some fields are missing, and which of those it was to get. */
async function look(page: Page, platform: Platform, way: string, isMissing: Names) {
  const [address = '', button] = way.split(' > ');
  const [path = '', screen] = address.split('#');
  const missing = new Set<string>();
  const loading = new Set<unknown>();
  platform.retouch = (data, path) =>
    without(data, callIn(path), (name) => isMissing(name) && Boolean(missing.add(name)), true);
  const tab = await page.context().newPage();
  const problems = errorsOf(tab);
  tab.on('request', (request) => loading.add(request));
  tab.on('requestfinished', (request) => loading.delete(request));
  tab.on('requestfailed', (request) => loading.delete(request));
  await tab.goto(path);
  await settle(tab, () => loading.size > 0);
  if (screen) await tab.evaluate(openScreen, screen);
  if (button) {
    const next = tab.getByRole('button', { name: button }).first();
    await next.click().catch(() => problems.push(`no “${button}”`));
  }
  if (screen || button) await settle(tab, () => loading.size > 0);
  let words = '';
  const readWords = async () => {
    words = (await tab.locator('main, .qz-screen:visible').allInnerTexts()).at(-1) ?? '';
    return words.trim().length;
  };
  await expect
    .poll(readWords)
    .toBeGreaterThan(20)
    .catch(() => problems.push('nothing but an empty page'));
  if (BROKEN.test(words)) problems.push(`“${BROKEN.exec(words)![0]}”`);
  if (await tab.locator('qz-load-failure:visible').count()) problems.push('something could not be loaded');
  await tab.close();
  return { problem: problems[0], missing: [...missing] };
}

/** The one field without which a page breaks, or the few that it takes together. */
async function culprits(
  names: readonly string[],
  isBroken: (missing: readonly string[]) => Promise<boolean>,
): Promise<readonly string[]> {
  if (names.length < 2) return names;
  const half = Math.ceil(names.length / 2);
  const parts = [names.slice(0, half), names.slice(half)] as const;
  for (const part of parts) if (await isBroken(part)) return culprits(part, isBroken);
  const first = await culprits(parts[0], (some) => isBroken([...some, ...parts[1]]));
  return [...first, ...(await culprits(parts[1], (some) => isBroken([...first, ...some])))];
}

/** Pages and screens of the phone app, some with a button that one presses there. */
const WAYS = [
  {
    who: 'a shopper',
    email: 'nora@pellworth.example',
    ways: [
      '/',
      '/shop',
      '/product/orrowby-estate-pinot-noir/6101',
      '/cart',
      "/checkout > I'll pick it up",
      '/events',
      '/wine-clubs',
      '/gift-cards',
      '/stores',
      '/profile',
      '/profile?section=order_history',
    ],
  },
  {
    who: 'a bar',
    email: 'theo@lanternroom.example',
    site: 'trade',
    ways: ['/', '/shop', '/product/x/6602', '/cart', '/checkout', '/invoices', '/profile?section=order_history'],
  },
  {
    who: 'somebody with the phone app',
    email: 'nora@pellworth.example',
    ways: [
      '',
      ...[
        'checkout',
        'orderHistory',
        'addressForm',
        'events',
        'wineClub',
        'giftCard',
        'recipes',
        'messages',
        'store',
      ].map((screen) => `#${screen}`),
    ].map((screen) => `/store_mobile.html${screen}`),
  },
];

for (const { who, email, site = 'store', ways } of WAYS) {
  test(`${who} finds nothing broken while one field in ten is missing`, async ({ page, platform: { platform } }) => {
    await signIn(page, email);
    await page.goto(`/about?site=${site}`);
    if (site === 'store') await page.request.post('/cart', { form: { product_id: '6101', option_id: '610111' } });
    const broken: string[] = [];
    // What has been found once is there in all that follows, which may be broken in another way.
    const found: string[] = [];
    for (const way of ways) {
      const tryAll = () => look(page, platform, way, (name) => oneInTen(name) && !found.includes(name));
      const isBroken = async (names: readonly string[]) =>
        Boolean((await look(page, platform, way, (name) => names.includes(name))).problem);
      for (let seen = await tryAll(); seen.problem; seen = await tryAll()) {
        const lacks = (await isBroken([])) ? [] : await culprits(seen.missing, isBroken);
        broken.push(`${way}: ${seen.problem}, without ${lacks.join(' and ') || 'anything missing'}`);
        if (!lacks.length) break;
        found.push(...lacks);
      }
    }
    platform.retouch = (data) => data;
    expect(broken).toEqual([]);
  });
}
