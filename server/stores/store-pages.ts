/*
 * Renders the pages about stores: the list of them, a single one, the outlets of a supplier, and
 * the delivery policy. Each route looks up its store or supplier by an id from the address or the
 * visit, and the two for a single store or supplier answer with a missing page if there is none.
 * Most of the content is handed to liveElement as plain markup along with the element's name and
 * properties. The small functions before the routes make the pieces, and the opening hours are
 * shared by the store cards and the page of one store.
 */
import { findStore, type StoreRecord } from './stores';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import { missingPage, type PageRoute, type Visit } from '../pages/page';
import { findSupplier, SUPPLIERS } from './suppliers';
import { money } from '../checkout/order-total';
import { findProduct, PRODUCTS } from '../products/shelf';

/**
 * Monday first, unlike DAYS in store-record.ts. Days are looked up by key, so the two orders
 * needn't agree.
 */
const DAY_NAMES = [
  ['mon', 'Monday'],
  ['tue', 'Tuesday'],
  ['wed', 'Wednesday'],
  ['thu', 'Thursday'],
  ['fri', 'Friday'],
  ['sat', 'Saturday'],
  ['sun', 'Sunday'],
] as const;

/**
 * Shows the hour alone and drops the minutes. Hour 0 and hour 12 both leave 0 after the division,
 * which becomes 12: '00:00' gives "12 am", '12:00' gives "12 pm", '21:00' gives "9 pm".
 */
const clock = (time: string): string => {
  const hour = Number(time.slice(0, 2));
  return `${hour % 12 || 12} ${hour < 12 ? 'am' : 'pm'}`;
};

/**
 * Equal times mean a closed day, as hoursOf writes it. A day missing from the record gets two
 * empty texts, which are equal too, so a store with no hours at all reads "Closed" all week and
 * clock never sees an empty text.
 */
const hours = (store: StoreRecord): Html =>
  html`<dl class="store-hours">
    ${DAY_NAMES.map(([day, name]) => {
      const { opening = '', closing = '' } = store.business_hours[day] ?? {};
      return html`<div>
        <dt>${name}</dt>
        <dd>${opening === closing ? 'Closed' : `${clock(opening)} to ${clock(closing)}`}</dd>
      </div>`;
    })}
  </dl>`;

/** What one has to go to a certain store for, or have sent from there. */
const onlyInOneStore = ({ session: { site } }: Visit): Html | undefined => {
  // Exactly one seller, and that one a store of this site. Products without any seller fail the
  // first test.
  const products = PRODUCTS.filter(
    ({ merchants: [first, second] }) => first && !second && site.storeIds.includes(first.merchant_id),
  );
  // On a site with a single store the heading would say nothing, so the whole section is left out.
  if (site.storeIds.length < 2 || products.length === 0) return undefined;
  return html`<h2 class="store-heading-small">Only in one of our stores</h2>
    <ul>
      ${products.map(
        ({ name, product_url_path, merchants }) =>
          html`<li><a href="/shop${product_url_path}">${name}</a>, ${merchants[0]?.merchant_name}</li>`,
      )}
    </ul>`;
};

/**
 * The store being shopped at gets a note in place of the button, since there is nothing to switch
 * to. The id on the heading is what aria-labelledby points to, so the two have to change together.
 */
const storeCard = (visit: Visit, store: StoreRecord): Html =>
  html`<section class="store-card" aria-labelledby="store-${store.id}">
    <h2 id="store-${store.id}"><a href="/store-info?merchantId=${store.id}">${store.nickname}</a></h2>
    <p>${store.address.full_address}</p>
    ${hours(store)}
    ${
      store.id === visit.storeId
        ? html`<p class="store-chosen">You are shopping here</p>`
        : html`<a class="store-button" href="/?store=${store.id}">Shop at ${store.nickname}</a>`
    }
  </section>`;

const deliveryTerms = (store: StoreRecord | undefined): Html =>
  html`<div class="store-prose">
    <p>Order by six and collect the same evening. Please bring your identification.</p>
    <p>
      We deliver within ${store?.delivery_radius} miles of the store from ${money(store?.delivery_minimum ?? 0)}, for
      ${money(store?.delivery_fee ?? 0)}. Somebody over 21 has to be at the door.
    </p>
    <p>Don’t like a bottle? Bring it back within thirty days, even open.</p>
  </div>`;

export const storePages: readonly PageRoute[] = [
  {
    // A link can name the store to shop at.
    paths: ['/stores', '/store-locator', '/store-locator/:branch'],
    samples: ['/stores', '/store-locator/pellworth-cellars-mill-park'],
    // Goes by the ids of the site, in their order, and passes over those for which no store is
    // found. The branch in the path isn't read here; which card is marked depends on the visit's
    // storeId.
    page: (visit) => ({
      title: 'Our stores',
      main: html`<h1 class="store-heading">Our stores</h1>
        ${liveElement(
          'chain-store-picker',
          {},
          html`<div class="store-cards">
            ${visit.session.site.storeIds.map((id) => {
              const store = findStore(id);
              return store && storeCard(visit, store);
            })}
          </div>`,
        )}
        ${onlyInOneStore(visit)}
        <h2 class="store-heading-small">Bars and shops near you</h2>
        <ul>
          ${SUPPLIERS.map(
            ({ id, name }) => html`<li><a href="/stores/around/${id}">Who has something from ${name}?</a></li>`,
          )}
        </ul>`,
    }),
  },
  {
    paths: ['/store-info'],
    samples: ['/store-info', '/store-info?merchantId=4214', '/store-info?merchantId=4212'],
    page: (visit) => {
      // A store named in the query goes before the one being shopped at. An empty merchantId still
      // counts as named, so it leads to the missing page and not to the visitor's store.
      const store = findStore(visit.query.get('merchantId') ?? visit.storeId);
      if (!store) return missingPage('We don’t know this store', 'Our stores', '/stores');
      return {
        title: store.nickname,
        main: html`${heading(store.nickname)}
        ${liveElement(
          'info-page',
          { passedMerchantId: store.id },
          html`<p>${store.address.full_address}</p>
            <p>${store.phone_number}</p>
            ${hours(store)}`,
        )}`,
      };
    },
  },
  {
    paths: ['/stores/around/:supplierId'],
    samples: ['/stores/around/7301', '/stores/around/7301?pages', '/stores/around/7302'],
    // The plain list stops at twelve outlets, because a supplier can have more than 500 of them;
    // the element gets only the supplier's id and products.
    page: (visit) => {
      const supplier = findSupplier(visit.params['supplierId'] ?? '');
      if (!supplier) return missingPage('We don’t know this maker', 'Our stores', '/stores');
      const { id, name, productIds, outlets } = supplier;
      // Only the presence of "pages" counts: "?pages" is enough, and a value would be ignored. The
      // property is passed on only when it is true, and the link at the bottom leads to the other
      // mode.
      const isDestinationsMode = visit.query.has('pages');
      return {
        title: `Who has ${name}`,
        main: html`${heading(`Who has something from ${name}?`)}
          <div class="store-map">
            ${liveElement(
              'connected-store-map',
              { entityId: id, productParams: { ids: productIds }, ...(isDestinationsMode && { isDestinationsMode }) },
              html`<ul>
                ${outlets.slice(0, 12).map((outlet) => html`<li>${outlet.name}, ${outlet.address.full_address}</li>`)}
              </ul>`,
            )}
          </div>
          <p>
            <a href="/where-to-buy/${productIds[0]}">Buy ${findProduct(productIds[0] ?? '')?.name} online</a>
          </p>
          <p>
            ${
              isDestinationsMode
                ? html`<a href="/stores/around/${id}">See what each of them has</a>`
                : html`<a href="/stores/around/${id}?pages">Go straight to their pages</a>`
            }
          </p>`,
      };
    },
  },
  {
    paths: ['/fulfillment-policy'],
    // The policy depends on the store being shopped at, whose radius, minimum and fee go into the
    // text.
    page: (visit) => ({
      title: 'Delivery and pick-up',
      // The element brings a heading of its own.
      main: liveElement(
        'fulfillment-policy',
        {},
        html`${heading('Fulfillment Policy')} ${deliveryTerms(findStore(visit.storeId))}`,
      ),
    }),
  },
];
