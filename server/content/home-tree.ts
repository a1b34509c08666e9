/*
 * Builds a store's first page as a tree of containers: a vertical list whose one node is the
 * opening section, followed by child containers in page order. For each visit homeTree searches
 * the store's products once and draws the window, the opening's bottles, the reduced products and
 * the makers from that one list. Shelf signs, banners and deals don't depend on the visit and are
 * built when the module loads. The tastings are up to four events that have an image and start
 * later than now; one whose start time can't be parsed drops out.
 */
import type * as Answers from '../../src/core/rest/answers';
import { ASSETS } from '../assets';
import { eventsFor } from '../events/events';
import { html } from '../pages/html';
import type { Visit } from '../pages/page';
import { cardTexts } from '../products/card-texts';
import { findBrand } from '../products/groups-and-brands';
import type { ProductRecord } from '../products/shelf';
import { forVisitor, listReader } from '../products/visitor-products';
import { searchProducts } from '../search/product-search';
import { promoBanners } from '../search/promo-banners';
import { findStore, type StoreRecord } from '../stores/stores';
import { container, linkTo } from './container';
import { PROMOTIONS } from './promotions';
import { shelfSigns } from './shelves';

/** Bottles that this week's window shows. */
const IN_THE_WINDOW = ['6102', '6211', '6131', '6202', '6304', '6111'];
/**
 * Compared with === to the brand that cardTexts gives, so the spelling must match exactly. The
 * order here is the order of the cards.
 */
const MAKERS = ['Orrowby Estate', 'Casa Velluro', 'Fenwhistle Brewing', 'Sablewick Distillery'];

const text = (markup: { readonly text: string }, params: Answers.NodeParams = {}): Answers.NodeRecord => ({
  type: 'text',
  params: { text: markup.text, ...params },
});

/**
 * Shows three bottles at most; with fewer products slice simply returns what there is. The
 * pictures are decoration, hence the empty alt and the hidden box around them.
 */
const opening = ({ session }: Visit, products: readonly ProductRecord[]) => {
  const [headline, words] = session.site.welcome;
  return text(
    html`<section class="home-opening">
      <div class="home-opening-text">
        <h1>${headline}</h1>
        <p>${words}</p>
        <p class="home-actions">
          <a class="store-button store-button-light" href="/shop">See what’s on the shelf</a>
          <a class="store-quiet-link" href="/stores">Hours and directions</a>
        </p>
      </div>
      <div class="home-bottles" aria-hidden="true">
        ${products.slice(0, 3).map((product) => html`<img src="${ASSETS}/pictures/large/${product.id}.svg" alt="" width="240" height="320" />`)}
      </div>
    </section>`,
  );
};

/** Beer has no view of its own on the web. */
const shelves = shelfSigns((_title, view) =>
  linkTo(view === 'beer' ? '/shop?basic-category=Beer%20%26%20Cider' : `/shop?category=${view}`),
);

/**
 * Whatever is left of a banner is spread last, so a field of its own called width or track_views
 * would win over the ones set here. The description becomes the title, which the plain tree uses
 * as the picture's alt text.
 */
const banners = promoBanners.map(({ id, description, actions, ...pictures }): Answers.NodeRecord => ({
  type: 'image',
  params: { id, title: description, width: 100, track_views: true, ...pictures },
  actions,
}));

/**
 * The size goes last so that a caller can add widths, as the row of reduced bottles does with 62%
 * and calc(33.3% - 10px). The window passes none, and its nodes carry no width at all.
 */
const productNode = (type: 'product' | 'deal_product', product: ProductRecord, size = {}): Answers.NodeRecord => ({
  type,
  params: { product, right_space: 16, track_views: true, ...size },
});

const deals = PROMOTIONS.map((promotion): Answers.NodeRecord => ({
  type: 'deal',
  params: { promotion, width: '82%', desktop_width: 'calc(50% - 8px)', right_space: 16 },
}));

/**
 * An empty array makes a maker vanish and an array of one adds its card, so counts of 3, 0, 1 and
 * 2 give three cards, still in the order of MAKERS.
 */
const makers = (products: readonly ProductRecord[]) =>
  MAKERS.flatMap((name): Answers.NodeRecord[] => {
    const count = products.filter((product) => cardTexts(product).brand === name).length;
    // Stays undefined when the brand isn't known or has no logo; the plain tree then prints the
    // name instead.
    const logo_url = findBrand(name)?.logo_image_url;
    if (!count) return [];
    const params = {
      id: name,
      title: name,
      logo_url,
      product_count: count,
      width: 'calc(50% - 8px)',
      desktop_width: 'calc(25% - 8px)',
    };
    // URLSearchParams does the escaping: Orrowby Estate leads to /shop?qz-query=Orrowby+Estate.
    return [{ type: 'brand_card', params, actions: [linkTo(`/shop?${new URLSearchParams({ 'qz-query': name })}`)] }];
  });

/** The next events, each a tile that leads to its page. */
export const tastings = ({ session, storeId }: Pick<Visit, 'session' | 'storeId'>) =>
  eventsFor(session, storeId)
    .filter(({ image, start_time }) => image && Date.parse(start_time) > Date.now())
    .slice(0, 4)
    .map(({ title, image, slug, start_time, end_time }): Answers.NodeRecord => ({
      type: 'event',
      params: {
        title,
        show_title: true,
        image_url: image,
        start_time,
        end_time,
        height: '210px',
        width: '86%',
        desktop_width: 'calc(50% - 8px)',
        right_space: 16,
        border_radius: '14px',
      },
      actions: [{ type: 'openEvent', params: { event_slug: slug } }],
    }));

/**
 * A store with a phone number ends the first promise with "call:" and that number, one without
 * ends it with "ask". A desktop_width of 33.3 gives each of the three a third of the line.
 */
const promises = ({ phone_number: phone, delivery_radius: miles }: StoreRecord) =>
  [
    ['Ask us anything', `Every bottle here was tasted by someone you can ${phone ? `call: ${phone}` : 'ask'}.`],
    ['Home in an hour', `We deliver within ${miles} miles of the store.`],
    ['Don’t like it?', 'Bring the bottle back, even open. We’ll find you another one.'],
  ].map(([title, words]) =>
    text(
      html`<div class="home-promise">
        <h2>${title}</h2>
        <p>${words}</p>
      </div>`,
      { width: 100, desktop_width: 33.3 },
    ),
  );

/** What a store's people have put on its first page. */
export const homeTree = (visit: Visit): Answers.ContainerRecord => {
  // The product helpers take something shaped like a call, so the session is paired with empty
  // data.
  const visitor = { session: visit.session, data: {} };
  const products = searchProducts({ merchant_id: visit.storeId }, listReader(visitor)).map((product) =>
    forVisitor(visitor, product),
  );
  // The filter walks the search result, so the bottles keep the order of the search and not that
  // of IN_THE_WINDOW.
  const chosen = products.filter((product) => IN_THE_WINDOW.includes(product.id));
  // A single match is enough to keep the choice. Only a store that has none of these bottles falls
  // back to its first six products.
  const inTheWindow = chosen.length > 0 ? chosen : products.slice(0, 6);
  // An originalPrice in the card texts marks a product as reduced; the first three in search order
  // are taken.
  const cheaper = products.filter((product) => cardTexts(product).originalPrice).slice(0, 3);
  const brands = makers(products);
  // Either nodes or child containers will do. It is applied to the rows inside offers and
  // neighbors, so a store without coming events gets no "Come and taste" heading over an empty
  // row.
  const hasContents = ({ nodes, containers }: Answers.ContainerRecord) => nodes?.length || containers?.length;
  // Parts with an empty title show no heading, since container() derives show_container_title from
  // it. The visit must name a known store, because the promises at the end read the record from
  // findStore without a check.
  return container(
    'home',
    'vertical_list',
    '',
    [opening(visit, inTheWindow)],
    [
      container('shelves', 'tiles', '', shelves),
      container(
        'window',
        'horizontal_list',
        'In the window this week',
        inTheWindow.map((product) => productNode('product', product)),
        [],
        { actions: [linkTo('/shop')] },
      ),
      container('banners', 'slider', 'Our selections', banners, [], { actions: [linkTo('/selections')] }),
      container(
        'offers',
        'vertical_list',
        '',
        [],
        [
          container('deals', 'horizontal_list', 'A little less this week', deals, [], { actions: [linkTo('/deals')] }),
          container(
            'cheaper',
            'horizontal_list',
            '',
            cheaper.map((product) =>
              productNode('deal_product', product, { width: '62%', desktop_width: 'calc(33.3% - 10px)' }),
            ),
          ),
        ].filter(hasContents),
      ),
      container(
        'neighbors',
        'vertical_list',
        '',
        [],
        [
          container('makers', 'tiles', 'People we buy from', brands),
          container('tastings', 'horizontal_list', 'Come and taste', tastings(visit), [], {
            actions: [linkTo('/events')],
          }),
        ].filter(hasContents),
      ),
      container('promises', 'tiles', '', promises(findStore(visit.storeId)!)),
    ],
  );
};
