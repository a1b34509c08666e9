/*
 * Keeps code of a purchase from reading the configuration of the page's store, which may not be
 * the one that sells. For each file the rule first decides by its path under `src` whether it
 * applies, then reports imports of the configuration modules and reads of certain members.
 */
import { join, relative, sep } from 'node:path';

const SOURCES = join(import.meta.dirname, '../src');
const ROOMS = ['checkout', 'payments', 'lines'];

/** Who means the store of the page there, and why. */
const MEAN_THE_PAGE = {
  'checkout/cart/cart-checkout.ts': 'of all carts as one, that of the store where one shops is bought',
  'checkout/cart/cart-store-switcher.ts': 'a cart may move to the store where one shops',
  'checkout/cart/cart.component.ts': 'the heading tells other carts from that of the store where one shops',
  'checkout/cart/open-carts.ts': 'the cart of the store where one shops comes first',
  'checkout/steps/contact-details/guest-2fa-login.component.ts': 'people sign in where they shop',
  'checkout/strategies/cart/cart-to-buy.ts': 'an address that names no cart means that of the store where one shops',
  'checkout/strategies/strategy-table.ts': 'a distributor’s site sells to businesses only, whichever store hands over',
  'lines/billing/billing-dates.ts': 'bills come from distributors, who are the only seller of their sites',
};

/**
 * Matches the end of the import path as written, without a file extension.
 */
const CONFIGURATION = /\/core\/configuration\/(config-manager\.service|config-reader)$/;
/**
 * Matched by name alone, on whatever object they are read.
 */
const MEMBERS = ['defaultCart', 'qzGlobalConfig'];
const MESSAGE = 'The page may show another store than the one that sells: ask `SellerConfig`.';

/** Lint rule: within a purchase nobody asks the store of the page. */
export const sellersStore = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const place = relative(SOURCES, context.filename).split(sep);
    // The keys of the table use slashes, so the path is joined with them on every system.
    const isFree = /\.spec\.ts$/.test(context.filename) || Object.hasOwn(MEAN_THE_PAGE, place.join('/'));
    // Without visitors ESLint has nothing to call for this file.
    if (!ROOMS.includes(place[0]) || isFree) return {};
    const report = (node) => context.report({ node, message: MESSAGE });
    return {
      ImportDeclaration(node) {
        // `import type` leaves nothing at run time and so can't ask the store anything.
        if (node.importKind !== 'type' && CONFIGURATION.test(node.source.value)) report(node);
      },
      MemberExpression(node) {
        if (MEMBERS.includes(node.property.name)) report(node);
      },
    };
  },
};
