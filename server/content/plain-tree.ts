/*
 * Renders a container tree to HTML on the server. plainTree hands the root to branch, which writes
 * the title and then either a slider's first picture or the boxes of the nodes followed by the
 * nested containers, calling itself for each of those. box asks NodeStyleCalculator for a node's
 * sizes and wraps them around what contents makes of its type. Links come from addressOf, which
 * gives a fallback address when an action names none.
 */
import type * as Answers from '../../src/core/rest/answers';
import { isTitleShown } from '../../src/content/tree/container-title';
import { NodeStyleCalculator } from '../../src/content/tree/node-style';
import { eventDay, eventHours } from '../../src/content/tree/nodes/event-times';
import { html, rawHtml, type Html } from '../pages/html';
import { cardTexts } from '../products/card-texts';
import { plainCard } from '../products/plain-products';
import type { ProductRecord } from '../products/shelf';
import { THEME } from '../sites/configuration';
import { STORES } from '../stores/stores';

/** Where the first action leads that names an address. */
const addressOf = (actions: readonly Answers.ActionRecord[] | null | undefined): string => {
  // Just the first entry is looked at, even if a later one names an address. With null, undefined
  // or an empty list, action is undefined, and the empty object below keeps the destructuring from
  // throwing.
  const [action] = actions ?? [];
  const { url, event_slug: slug } = (action?.params ?? {}) as { readonly url?: string; readonly event_slug?: string };
  // A url wins over a slug. An event_slug of harbor-night leads to /events/harbor-night, while an
  // action with neither, such as useCoupon, leads to /shop.
  return url ?? (slug ? `/events/${slug}` : '/shop');
};

/**
 * A node of type image is drawn with isLazy false and loads at once; a slider's picture keeps the
 * default and loads lazily. The wide source is written only if there is a desktop image, and the
 * browser takes it above 800px.
 */
const picture = ({ params, actions }: Answers.NodeRecord, isLazy = true): Html => {
  const {
    image_url: phone,
    desktop_image_url: wide,
    dimensions_hash: size,
    desktop_dimensions_hash: wideSize,
  } = params;
  return html`<a class="plain-picture" href="${addressOf(actions)}">
    <picture>
      ${wide && html`<source media="(width > 800px)" srcset="${wide}" width="${wideSize?.width}" height="${wideSize?.height}" />`}
      <img
        src="${phone}"
        alt="${params.title}"
        width="${size?.width}"
        height="${size?.height}"
        ${isLazy ? rawHtml('loading="lazy"') : ''}
      />
    </picture>
  </a>`;
};

const dealProduct = (product: ProductRecord): Html => {
  const { name, address, picture: image, price, originalPrice, options } = cardTexts(product);
  return html`<a class="plain-deal-product" href="${address}">
    <b>${name}</b>
    <small>${options}</small>
    <img src="${image}" alt="" width="150" height="200" loading="lazy" />
    <span><s>${originalPrice}</s> <strong>${price}</strong></span>
  </a>`;
};

const contents = (node: Answers.NodeRecord): Html => {
  const { params, actions } = node;
  switch (node.type) {
    case 'product':
      // The cast is not checked by the compiler: the node must hold a whole ProductRecord, as
      // productNode puts there for the first page. The same goes for deal_product.
      return plainCard(params.product as unknown as ProductRecord);
    case 'deal_product':
      return dealProduct(params.product as unknown as ProductRecord);
    case 'text':
      return html`<div class="plain-text">${rawHtml(params.text ?? '')}</div>`;
    case 'image':
      return picture(node, false);
    case 'deal':
      return html`<div class="plain-deal">
        <h3>${params.promotion?.title}</h3>
        <p>${params.promotion?.subtitle}</p>
      </div>`;
    case 'brand_card':
      return html`<a class="plain-brand" href="${addressOf(actions)}">
        ${params.logo_url ? html`<img src="${params.logo_url}" alt="${params.title}" width="360" height="120" loading="lazy" />` : html`<b>${params.title}</b>`}
        <span>${params.product_count} Product${params.product_count === 1 ? '' : 's'}</span>
      </a>`;
    case 'event': {
      // Day and hours are shown in the time zone of the first store, whichever store the tree
      // belongs to.
      const { timezone } = STORES[0]!;
      return html`<a class="plain-event" href="${addressOf(actions)}">
        <img src="${params.image_url}" alt="" loading="lazy" />
        <span><b>${params.title}</b> ${eventDay(params, timezone)}, ${eventHours(params, timezone)}</span>
      </a>`;
    }
    default:
      // An unknown type gives no contents, yet box still writes its sized wrapper, so the node
      // keeps its place in the layout.
      return html``;
  }
};

/** The same sizes as the live node has, from the same hand. */
const box = (node: Answers.NodeRecord, container: Answers.ContainerRecord): Html => {
  const styles = new NodeStyleCalculator({ node, container, themeConfig: THEME }).calculateNodeStyle();
  // Names are written out as they come, so the calculator has to return CSS names such as
  // border-radius, not borderRadius.
  const text = Object.entries(styles).map(([name, value]) => `${name}: ${value}`);
  return html`<div class="qz-node ${node.type}" style="${text.join('; ')}">${contents(node)}</div>`;
};

/**
 * A slider has no entry because branch draws it on its own.
 */
const LAYOUTS: Readonly<Record<string, string>> = {
  vertical_list: 'qz-content-list',
  horizontal_list: 'qz-content-row',
  tiles: 'qz-content-tiles',
};

/**
 * The place is an extra class for the outermost container; nested ones are called without it and
 * get an empty string.
 */
const branch = (container: Answers.ContainerRecord, place = ''): Html => {
  const { type, params, nodes = [], containers = [] } = container;
  // The defaults above step in for undefined only. A null in the answer gets past them, which is
  // why ?? [] is repeated here and below.
  const [first] = nodes ?? [];
  const actions = params?.actions;
  return html`<div class="qz-content ${place}">
    ${
      isTitleShown(container) &&
      html`<h2 class="container-title">
        <span class="container-title-text">${params?.title}</span>
        ${actions?.length && html`<a class="qz-show-all" href="${addressOf(actions)}">Show All</a>`}
      </h2>`
    }
    ${
      type === 'slider'
        ? html`<div class="plain-slider">${first && picture(first)}</div>`
        : html`<div class="${LAYOUTS[type]}">
            ${(nodes ?? []).map((node) => box(node, container))} ${(containers ?? []).map((child) => branch(child))}
          </div>`
    }
  </div>`;
};

/**
 * A tree of content before it comes alive: the same words and pictures in the same places, so that nothing moves under
 * the shopper's finger. Everything leads where the live one does.
 */
export const plainTree = (container: Answers.ContainerRecord): Html => branch(container, 'qz-content-tree');
