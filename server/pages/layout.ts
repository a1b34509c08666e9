/*
 * Builds the whole document around a page's main content: head, header, footer and the inline
 * scripts that prepare the browser for the client. Everything is derived afresh from the visit,
 * meaning its site, chosen store, session and address. The header is made first, because its
 * markup is needed both in the body and for finding out which element files to fetch early. In the
 * head, the scripts that set globals and listeners stand before the client's own, which relies on
 * them when it starts. Server values enter those scripts through scriptValue, and markup through
 * the escaping html tag.
 */
import { wordsOn } from '../../src/shared/legible';
import { colorsOf, isTrade, webConfiguration, type Site } from '../sites/configuration';
import { findStore } from '../stores/stores';
import { businessUserOf, consumerOf } from '../accounts/who';
import { clientFiles } from './client-files';
import { liveElement } from './elements';
import { html, phoneLink, rawHtml, scriptValue, type Html } from './html';
import { mendLostFiles } from './lost-files';
import type { Page, Visit } from './page';

/**
 * The queries are written as they stand in an address, since isCurrent compares them with the
 * request's undecoded text. Writing "Beer & Cider" unencoded here would keep that link from being
 * marked as current.
 */
const NAVIGATION = [
  ['/shop', 'All'],
  ['/shop?category=wine', 'Wine'],
  ['/shop?category=spirits', 'Spirits'],
  ['/shop?basic-category=Beer%20%26%20Cider', 'Beer & Cider'],
] as const;

/** What businesses have no use for. */
const FOR_SHOPPERS = [
  ['/shop?category=gifts', 'Gifts'],
  ['/deals', 'Deals'],
  ['/events', 'Tastings'],
  ['/wine-clubs', 'Clubs'],
] as const;

/**
 * Draws in the text color of whatever surrounds it. It is hidden from screen readers, so the link
 * or button around it needs an aria-label.
 */
const icon = (path: string): Html => html`
  <svg
    viewBox="0 0 24 24"
    width="24"
    height="24"
    aria-hidden="true"
    fill="none"
    stroke="currentColor"
    stroke-width="1.8"
    stroke-linecap="round"
    stroke-linejoin="round"
  >
    <path d="${path}" />
  </svg>
`;

/**
 * Outlines for icon, drawn on its grid of 24 by 24. They are stroked and not filled, so an open
 * path stays a line.
 */
const CART = 'M2 4h3l3 11h10l2-8H6M9 20h.01M17 20h.01';
const PERSON = 'M12 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8Zm-7 8c.6-3.6 3.4-5.5 7-5.5s6.400 1.900 7 5.500';
const LENS = 'M11 18a7 7 0 1 0 0-14 7 7 0 0 0 0 14Zm5-2 4 4';

/** Kind of a signed-in business user, in the word by which the client remembers it. */
const userTypeOf = ({ session }: Visit): string | undefined =>
  session.signedIn.storeUser ? 'merchant_app_user' : session.signedIn.distributorUser && 'distributor_user';

/** Members that the client reads when it starts, and the store that another page of this site has chosen. */
const windowMembers = (visit: Visit): Html => {
  const { site } = visit.session;
  // The platform may change the configuration before it is written out, so the client can see
  // other values than webConfiguration gave.
  const configuration = visit.platform.retouch(webConfiguration(site), 'configuration');
  // The server rendered the page for storeId, but the browser may remember another store. Say the
  // page is for store A and localStorage holds B, which this site also has: chosen becomes B, a
  // cookie is set and the page reloads, sending B along. The reload happens only if the cookie was
  // really kept; otherwise a browser without cookies would reload forever. A store key in the
  // address, or a remembered store of another site, makes A the choice instead, so nothing
  // reloads. If localStorage throws at once, chosen stays undefined and the page remains as it is.
  return html`<script>
    (() => {
      const storeId = ${scriptValue(visit.storeId)};
      const storeIds = ${scriptValue(site.storeIds)};
      let chosen;
      try {
        chosen = localStorage.getItem('qz_currentMerchantId');
        const userType = ${scriptValue(userTypeOf(visit))};
        if (userType) localStorage.setItem('qz_currentEntityUserType', userType);
        const address = new URL(location.href);
        if (address.searchParams.has('store') || !storeIds.includes(chosen)) {
          localStorage.setItem('qz_currentMerchantId', (chosen = storeId));
          localStorage.setItem('qz_currentMerchantName', ${scriptValue(findStore(visit.storeId)?.name)});
        }
        if (address.searchParams.has('store')) {
          // Left there, it would win over every later choice.
          address.searchParams.delete('store');
          history.replaceState(history.state, '', address);
        }
      } catch {}
      if (chosen && chosen !== storeId) {
        document.cookie = 'qz_currentMerchantId=' + chosen + '; path=/; SameSite=Lax';
        if (document.cookie.includes('qz_currentMerchantId=' + chosen)) location.reload();
      }
      window.ostrelRunningWithoutInfra = true;
      window.ostrelWebsiteName = ${scriptValue(site.name)};
      window.ostrelWidgetLoaderConfig = {
        UseStandaloneRequests: true,
        apiHost: location.origin,
        apiKey: 'sample-store',
        clientOrigin: location.hostname,
        currentMerchantId: storeId,
        webIdsForGuestCheckout: [${scriptValue(site.webId)}],
      };
      window.QZ_CLOURFLARE_TURNSTILE_CLIENT_KEY = 'sample-captcha';
      window.ostrelWidgetReady = () => ostrelWidget.utils.color_scheme.updateFromConfig(${scriptValue(colorsOf(site))});
      window.qzRawGlobalConfig = ${scriptValue(configuration)};
    })();
  </script>`;
};

/** Safari brings this along. */
const APPLE_PAY = html`<script src="/outside/apple-pay.js"></script>`;

/** What a link in one of the store's messages asks for. Anybody can write such a link, so it may only open our pages. */
const requestedAction = html`<script>
  {
    const address = new URL(location.href);
    const request = address.searchParams.get('performAction');
    if (request) {
      address.searchParams.delete('performAction');
      history.replaceState(history.state, '', address);
      addEventListener(
        'QZ_ostrelWidgetReady',
        () => {
          try {
            const { action, params } = JSON.parse(request);
            const opens = ['openProduct', 'openProducts', 'openProductsQuery', 'openCategory', 'openEvent'];
            const isOwnPage = action === 'openURL' && new URL(params.url, location.href).origin === location.origin;
            if (opens.includes(action) || isOwnPage) ostrelElements.triggerStandaloneAction({ action, params });
          } catch {}
        },
        { once: true },
      );
    }
  }
</script>`;

const storeColors = (site: Site): Html => {
  // These colors go into the style element unescaped, through rawHtml, so they must come from the
  // site's own configuration and never from a request.
  const { alt_color: accent, alt_back_color: deep, background_color: tint } = colorsOf(site);
  // Custom properties on the root reach every stylesheet of the page. The colors for words are
  // computed from the accent by wordsOn, so a site that changes its accent needs no second setting
  // for them.
  return rawHtml(
    `<style>:root{--qz-main-alt:${accent};--qz-on-main-alt:${wordsOn(accent)};--qz-alt-on-white:${wordsOn('#ffffff', accent)};--qz-alt-main:${accent};--store-accent-deep:${deep};--store-tint:${tint};--qz-site_header_color:#1d1d24;--qz-site_header_background_color:#ffffff;--qz-site_content_color:#1d1d24}</style>`,
  );
};

/**
 * Tells whether a navigation link points to the page being shown, for aria-current.
 */
const isCurrent = (visit: Visit, address: string): boolean => {
  const [path, query] = address.split('?');
  // Taken from originalUrl because the comparison needs the query as it was sent, with its
  // encoding and order. Without a query this is an empty text.
  const here = visit.request.originalUrl.split('?')[1] ?? '';
  // A link with a query needs that query at the start of the address: /shop?category=wine&page=2
  // marks Wine. A link without one is current only while no category is chosen, so the same
  // address doesn't mark All, but /shop?qz-query=gin does. The (^|&) makes the key match as a
  // whole, so a key that merely ends in category doesn't count.
  return visit.request.path === path && (query ? here.startsWith(query) : !/(^|&)(basic-)?category=/.test(here));
};

/**
 * Stands inside the customer-login-status element until the client replaces it. As on the account
 * pages, a shopper's account comes before a business user's.
 */
const signInStatus = ({ session }: Visit): Html => {
  const account = consumerOf(session) ?? businessUserOf({ session, data: {} });
  return account
    ? html`<a href="/profile" class="store-tool-text">Hi, ${account.first_name}</a>`
    : html`<a href="/login" class="store-tool-text">Login/Sign Up</a>`;
};

const header = (visit: Visit): Html => {
  // The store may not be found. The optional chaining then gives undefined, which the html tag
  // prints as nothing, so the header still renders.
  const store = findStore(visit.storeId);
  // An ordinary GET form, so searching works before the search-box element has loaded. The box
  // shows the current search again; without one, query.get gives null, which prints as an empty
  // value.
  const searchForm = html`<form class="store-search-form" action="/shop" role="search" aria-label="Products">
    <input
      type="search"
      name="qz-query"
      placeholder="Search..."
      aria-label="Search for anything"
      value="${visit.query.get('qz-query')}"
    />
    <button aria-label="Search">${icon(LENS)}</button>
  </form>`;
  // Prices and stock are those of one store.
  const hasOthers = visit.session.site.storeIds.length > 1;
  // Each live element here carries a plain link or form as its fallback, except the location
  // picker, which appears on marketplaces only and is empty until its code arrives. Trade sites
  // get the navigation without FOR_SHOPPERS.
  return html`<header class="store-header">
    <div class="store-choice">
      <a href="/store-info">Shopping at <b>${store?.nickname}</b></a>
      ${hasOthers ? html`<a class="store-change" href="/stores">Change<span class="store-hidden"> store</span></a>` : ''}
    </div>
    <div class="store-header-row">
      <a class="store-name" href="/">${visit.session.site.name}</a>
      <div class="store-search">
        ${liveElement('search-box', { merchantId: visit.storeId, shopPage: '/shop' }, searchForm)}
      </div>
      <div class="store-tools">
        ${liveElement('customer-login-status', {}, signInStatus(visit))}
        ${visit.session.site.isMarketplace ? liveElement('global-location-picker') : ''}
        ${liveElement('profile-icon', {}, html`<a class="store-tool" href="/profile" aria-label="Your account">${icon(PERSON)}</a>`)}
        ${liveElement('cart-icon', {}, html`<a class="store-tool" href="/cart" aria-label="Your cart">${icon(CART)}</a>`)}
      </div>
    </div>
    <nav class="store-navigation" aria-label="Shop">
      <ul>
        ${[...NAVIGATION, ...(isTrade(visit.session.site) ? [] : FOR_SHOPPERS)].map(
          ([address, name]) =>
            html`<li>
              <a href="${address}" ${isCurrent(visit, address) ? rawHtml(' aria-current="page"') : ''}>${name}</a>
            </li>`,
        )}
      </ul>
    </nav>
  </header>`;
};

const footer = (visit: Visit): Html => {
  const store = findStore(visit.storeId);
  // Without a store, the site's name heads the first column. Without a phone number, the && passes
  // on an empty or undefined value, and the html tag prints nothing in place of the paragraph.
  // Links to gifts, invitations and the newsletter are left out for trade sites, like FOR_SHOPPERS
  // above.
  return html`<footer class="store-footer">
    <div class="store-footer-columns">
      <div>
        <h2>${store?.nickname ?? visit.session.site.name}</h2>
        <p>
          ${store?.address.street_address}<br />${store?.address.city}, ${store?.address.state}
          ${store?.address.zipcode}
        </p>
        ${store?.phone_number && html`<p>${phoneLink(store.phone_number)}</p>`}
      </div>
      <nav aria-label="Help">
        <h2>Help</h2>
        <ul>
          <li><a href="/assistant">Find me a bottle</a></li>
          <li><a href="/fulfillment-policy">Delivery and pick-up</a></li>
          <li><a href="/profile?section=order_history">Your orders</a></li>
          <li><a href="/notifications">Messages for you</a></li>
          <li><a href="/stores">Our stores</a></li>
          ${
            isTrade(visit.session.site)
              ? ''
              : html`<li><a href="/gift-cards">Gift cards</a></li>
                  <li><a href="/corporate-gifts">Gifts for many people</a></li>`
          }
        </ul>
      </nav>
      <nav aria-label="About this shop">
        <h2>Good to know</h2>
        <ul>
          ${
            isTrade(visit.session.site)
              ? ''
              : html`<li><a href="/pages/about-us">About us</a></li>
                  <li><a href="/blog/how-cold-is-cold">How cold is cold?</a></li>
                  <li><a href="/invite-friends">Invite friends</a></li>
                  <li><a href="/#newsletter">Newsletter</a></li>`
          }
          <li><a href="/about">Contact and policies</a></li>
          <li><a href="/terms">Terms</a></li>
          <li><a href="/privacy">Privacy</a></li>
          <li><a href="/sites">Other sample sites</a></li>
        </ul>
      </nav>
    </div>
    <p class="store-small-print">
      Please enjoy responsibly. You must be 21 or older to buy alcohol. This is a sample store: nothing is sold here.
    </p>
  </footer>`;
};

/**
 * Looks for the opening text that liveElement writes, so a page needn't declare that it holds live
 * elements, however deep they are nested. A wide page with one gets "store-main store-main-wide
 * store-main-live"; conditions that don't hold leave false in the list, which the filter removes.
 * Changing the prefix in liveElement means changing it here too.
 */
const mainClasses = ({ width, main }: Page): string =>
  ['store-main', width === 'wide' && 'store-main-wide', main.text.includes('<qz-elements.') && 'store-main-live']
    .filter(Boolean)
    .join(' ');

/** A whole document of the hosted storefront: header, navigation, one main element, footer. */
export const layout = (visit: Visit, page: Page): Html => {
  // Made once and used twice: it is shown in the body, and it is joined to the main content for
  // clientFiles, which searches the markup for element names. Leaving it out there would stop the
  // early fetching of files for header elements such as cart-icon.
  const top = header(visit);
  // The order in the head matters. windowMembers must run before the client reads its globals, and
  // requestedAction must be listening before the client announces that it is ready. Both are
  // inline scripts, which run at once, while the client's module scripts wait until the document
  // is parsed. The title gets the site's name added, as in "Your cart · " and the name, unless the
  // page's title already is that name.
  return html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>
          ${page.title === visit.session.site.name ? page.title : `${page.title} · ${visit.session.site.name}`}
        </title>
        <meta
          name="description"
          content="${page.description ?? 'Wine, spirits and beer from your neighbors in Ellery Harbor.'}"
        />
        <link rel="icon" href="/pictures/brands/mark.svg" type="image/svg+xml" />
        ${storeColors(visit.session.site)} ${mendLostFiles}
        <link rel="stylesheet" href="/storefront.css" />
        ${visit.session.site.behavior.allow_apple_pay ? APPLE_PAY : ''} ${windowMembers(visit)}
        ${visit.query.has('performAction') ? requestedAction : ''} ${clientFiles(visit, html`${page.main}${top}`)}
      </head>
      <body>
        <a class="store-skip" href="#content">Skip to the content</a>
        ${top}
        <main id="content" class="${mainClasses(page)}" tabindex="-1">${page.main}</main>
        ${footer(visit)} ${liveElement('popup-manager', { popups: page.popups })}
      </body>
    </html>`;
};
