/*
 * Answers the older client's small requests: a store's home content, the barcode of an account,
 * what is known about a web page, and a few plain checks. The calls under merchants go through
 * storeIdOf first, so an unknown store is refused before anything else happens. Home content is
 * put together anew for each request from SHELVES and the product search, and container_id picks
 * the whole tree or one part of it. Both widget_input calls read the same fixed table.
 */
import type * as Answers from '../../src/core/rest/answers';
import { cellarContent } from '../content/cellar-content';
import { tastings } from '../content/home-tree';
import { container } from '../content/container';
import { SHELVES, shelfSigns } from '../content/shelves';
import { refuse, ResultCode } from '../rest/envelope';
import { ASSETS } from '../assets';
import { markMessageSeen } from '../phone/sample-apps';
import { searchProducts } from '../search/product-search';
import { findStore } from '../stores/stores';
import { recordOf, textOf } from '../rest/request-data';
import { cookieValue } from '../sessions';
import { consumerOf } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { forVisitor, listReader } from '../products/visitor-products';

/** Two bars for each digit: enough to look like the real thing. */
const barcodePicture = (code: string): string => {
  // A digit has ten units of width: its first bar stands fixed, its second moves right by half the
  // digit. A 6 in second place gives bars at 11 and 17, and even a 9 stays clear of the next
  // digit.
  const bars = [...code].map((digit, place) => `M${place * 10 + 1} 0v40M${place * 10 + 4 + Number(digit) / 2} 0v40`);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${code.length * 10} 40" stroke="#000" stroke-width="2"><path d="${bars.join('')}"/></svg>`;
  // The colour's # would start a fragment in a data URI and cut the picture off, hence the
  // encoding.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
};

const storeIdOf = (call: ApiCall): string => {
  const id = call.params['merchantId'] ?? '';
  return findStore(id) ? id : refuse('We don’t know this store.', ResultCode.notFound);
};

/**
 * Built once at load and shared by the answers for all stores, so nothing that depends on a store
 * or a visitor may go in here.
 */
const shelves = shelfSigns((title, view) => ({
  type: 'openProducts',
  params: { title, query_params: { views: [view] } },
}));

/** Home content of a store: its shelves, and a row of products of each. */
const storeContainer = (call: ApiCall) => {
  const storeId = storeIdOf(call);
  const wanted = textOf(call.data['container_id']);
  const rows = SHELVES.map(([title, view]) => {
    // The store and the shelf come after the caller's search_params, so these can narrow a row but
    // not move it to another store or shelf.
    const criteria = { ...recordOf(call.data['search_params']), merchant_id: storeId, views: [view] };
    const products = searchProducts(criteria, listReader(call)).slice(0, 10);
    const nodes = products.map((product) => ({
      type: 'product',
      params: { product: forVisitor(call, product), right_space: 12 },
      actions: [],
    }));
    return container(`row-${view}`, 'horizontal_list', title, nodes);
  });
  const parts = [container('shelves', 'tiles', '', shelves), ...rows];
  // The cellar needs the first shelf's products, so SHELVES must not be empty.
  if (wanted === 'cellar') return cellarContent(rows[0]!.nodes!, tastings({ session: call.session, storeId }));
  // No container_id means the root, which carries the shelves and the rows as its children.
  if (!wanted) return container('root', 'vertical_list', '', [], parts);
  if (wanted === 'corporate-gifts') {
    // Gifts are searched afresh over two views, without the caller's search_params that the rows
    // take in.
    const gifts = searchProducts({ merchant_id: storeId, views: ['wine', 'spirits'] }, listReader(call)).slice(0, 12);
    const params = { width: 50, desktop_width: 25 };
    const nodes = gifts.map((gift) => ({ type: 'product', params: { ...params, product: forVisitor(call, gift) } }));
    return container(wanted, 'tiles', '', nodes);
  }
  // What is left are the parts of the root, asked for one at a time by their own id: "shelves", or
  // "row-" and the view.
  return parts.find(({ params }) => params?.id === wanted) ?? refuse('This content is gone.', ResultCode.notFound);
};

/** Pages of merchants' sites for which the platform keeps a product. */
const KNOWN_PAGES: Readonly<Record<string, Readonly<Record<string, unknown>>>> = {
  '/blog/low-tide-gin-and-tonic': { product_id: '6211', title: 'Low Tide Gin & Tonic' },
};

const pageData = (call: ApiCall) => {
  const address = textOf(call.data['url']);
  // Of a full URL only the path counts, so host and query make no difference; text that is no URL
  // is taken for the path itself.
  const path = URL.canParse(address) ? new URL(address).pathname : address;
  // A plain lookup would also find what each object inherits: the text "constructor" would pass
  // for a known page.
  return Object.hasOwn(KNOWN_PAGES, path) ? KNOWN_PAGES[path] : undefined;
};

/** Small calls about sites, apps and stores that only the older client makes. */
export const olderSiteCalls = (api: ApiRoutes): void => {
  api.get<unknown>('check', () => ({}));
  api.get<unknown>('widget_manifest', () => ({ entry_point: `${ASSETS}/ostrel-widget.js` }));

  // Only a second request can show that the browser kept the cookie of the first one.
  api.get<unknown>('cookie_status/check', (call) => ({
    has_cookies: cookieValue(call.request) !== undefined,
  }));

  api.get<Answers.IdentityBarcode>('app_data/:bundleId/customer_identity_barcode', (call) => {
    const account = consumerOf(call.session) ?? refuse('Please sign in first.', ResultCode.authenticationError);
    // Account 42 gives 200000000042, twelve characters; an id longer than eight is not cut and
    // makes the code longer.
    const code = `2000${account.id.padStart(8, '0')}`;
    return {
      enabled: true,
      app_barcode: { [call.params['bundleId'] ?? '']: { image: barcodePicture(code), raw: { data: code } } },
    };
  });

  for (const kind of ['web', 'app'] as const) {
    api.get<unknown>(`merchants/:merchantId/${kind}_categories`, storeContainer);
  }
  api.get<readonly Answers.HeaderCategory[]>('merchants/:merchantId/web_header_categories', (call) => {
    // Called only for its refusal of an unknown store; the answer is the same for each known one.
    storeIdOf(call);
    const basic: Readonly<Record<string, readonly string[]>> = { wine: ['red', 'white', 'sparkling'] };
    return [
      { title: 'explore' },
      ...SHELVES.map(([title, view]) => ({ title, views: [view], basic_categories: basic[view] ?? [] })),
    ];
  });
  api.delete<unknown>('merchants/:merchantId/app_notification', (call) => {
    storeIdOf(call);
    // What has been seen belongs to the session, not to the store in the path, which only has to
    // exist.
    markMessageSeen(call.session);
    return '';
  });

  api.get<unknown>('widget_input', (call) => {
    const data = pageData(call) ?? refuse('We know nothing about this page.', ResultCode.notFound);
    return {
      widget_input: {
        url: textOf(call.data['url']),
        hits: 12,
        created_at: '2026-02-01T00:00:00Z',
        last_update: '2026-11-01T00:00:00Z',
        data,
      },
    };
  });
  // Unlike the get call, this one refuses nothing: it says true or false, so a client can ask
  // first whether a page is known.
  api.post<unknown>('widget_input', (call) => pageData(call) !== undefined);
};
