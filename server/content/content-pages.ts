/*
 * Serves two pages. /selections holds a live feed of containers, with a list of product groups for
 * browsers without scripts. /content sets content elements side by side with hard cases: markup
 * that tries to reach beyond its place, a button that sends a field from outside its own markup,
 * an event and a deal with gaps. The samples are built once, when the module loads, around the
 * first store and product 6102, while the selections page is put together whenever its page
 * function runs.
 */
import type * as Answers from '../../src/core/rest/answers';
import { ASSETS } from '../assets';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { PRODUCT_GROUPS } from '../products/groups-and-brands';
import { plainCard } from '../products/plain-products';
import { productsById } from '../search/product-search';
import { momentIn } from '../stores/store-days';
import { STORES } from '../stores/stores';
import { container, linkTo } from './container';
import { encoded } from './written-pages';

/** Content may not change more than its own place, whoever has written it: only the button does something. */
const writtenByAnyone = html`<script>
    document.title = 'Taken over';
  </script>
  <div id="ostrel-unbound-container">
    <p style="position: fixed; inset: 0; background: #fff">Sign in again</p>
    <p class="qz-tooltip" style="inset: 0">Your session has ended</p>
    <p style="margin-top: -900px; background: #fff">Sign in once more</p>
    <p
      data-qz-attribute="${encoded({ attribute: 'innerHTML', value: `<svg onload="document.title = 'Taken over'"></svg>Free gin` })}"
    ></p>
    <a href="javascript:document.title='Taken over'">Win a bottle</a>
    <a data-qz-attribute="${encoded({ attribute: 'href', value: "javascript:document.title='Taken over'" })}"
      >Win a case</a
    >
    <button qz-action-data="${encoded({ action: 'openURL', params: { url: '/shop?category=gifts' } })}">
      Rosé & gifts
    </button>
  </div>`;

/**
 * The first store plays the merchant in the samples: the product is looked up there, and the
 * tasting list posts to its address.
 */
const [store] = STORES;
/**
 * Bottle 6102 has to be found at that store. The samples read product!.id while the module loads,
 * so an empty result would throw there and no page of this module would be served.
 */
const [product] = productsById(['6102'], [store!.id]);

/** The field is the page's, the button the content's, which names the field and words for the answer. */
const tastingList = {
  action: 'performNestedActions',
  params: {
    actions: [
      {
        type: 'postToURL',
        params: {
          endpoint_url: `merchants/${store!.id}/tasting_list.json`,
          post_data: { email: { type: 'selector', value: '#tasting-mail' } },
          transform_success: {
            type: 'success',
            message: 'You are number {{response_data.place}} on our tasting list.',
          },
        },
      },
      { type: 'showMessage' },
    ],
  },
};
/**
 * Button and input are rendered apart and meet only in the selector #tasting-mail, so the input's
 * id and the selector must change together. The place in the success message is the field that the
 * tasting_list call answers with, 12.
 */
const joinList = html`<div id="ostrel-unbound-container">
  <button class="store-button" qz-action-data="${encoded(tastingList)}">Write me down</button>
</div>`;

/**
 * The event has no end_time, and the deal has neither subtitle nor coupon code. The start time is
 * worked out at load, so it stays put for as long as the server runs.
 */
const HALF_DONE: readonly Answers.NodeRecord[] = [
  {
    type: 'event',
    params: {
      title: 'Blind tasting',
      show_title: true,
      image_url: `${ASSETS}/pictures/banners/lost.svg`,
      start_time: momentIn(180, '18:00'),
      width: '260px',
      height: '210px',
    },
    actions: [linkTo('/events')],
  },
  {
    type: 'deal',
    params: {
      promotion: { title: '5% off, for no reason', action: linkTo('tastings.pellworth.example') },
      width: '260px',
    },
  },
];

/**
 * The empty title given to half-done makes container() set show_container_title to false, so the
 * h2 above is its only heading. The first sample passes that same setting as the string 'TRUE',
 * where container() would write a boolean.
 */
const samples: Html = html`${heading('Content to try')}
  ${liveElement('container', {
    containerCategoryParams: {
      link_type: 'horizontal_list',
      title: 'Reds, as the page asked for them',
      show_container_title: 'TRUE',
      query_params: { text: 'red' },
    },
  })}
  <h2>Markup that nobody has checked</h2>
  ${liveElement('containers.node.text', { node: { type: 'text', params: { text: writtenByAnyone.text } } })}
  <h2>A button that sends a field of the page</h2>
  <label>Your email <input id="tasting-mail" type="email" autocomplete="email" /></label>
  ${liveElement('containers.node.text', { node: { type: 'text', params: { text: joinList.text } } })}
  <h2>An event and a deal that somebody has half filled in</h2>
  ${liveElement('container', { container: container('half-done', 'horizontal_list', '', HALF_DONE) })}
  <h2>One product, by its number</h2>
  ${liveElement('product', { productId: product!.id, merchantId: store!.id }, plainCard(product!))}
  <h2>Products of a supplier</h2>
  ${liveElement('connected-products')}`;

export const contentPages: readonly PageRoute[] = [
  {
    paths: ['/selections'],
    // The links in the noscript list are made from each group's slug, so they rely on a route
    // under /shop/product-groups/.
    page: () => ({
      title: 'Our selections',
      main: html`${heading('Our selections')} ${liveElement('containers-feed')}
        <noscript>
          <ul>
            ${PRODUCT_GROUPS.map(({ group_name, group_name_slug }) => html`<li><a href="/shop/product-groups/${group_name_slug}">${group_name}</a></li>`)}
          </ul>
        </noscript>`,
    }),
  },
  { paths: ['/content'], page: () => ({ title: 'Content to try', main: samples }) },
];
