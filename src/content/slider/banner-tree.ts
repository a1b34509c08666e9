/*
 * Turns promo banners into a content tree that SliderComponent can draw. Each banner becomes an
 * image node, and the same node list stands both on the outer list and in a slider container
 * inside it.
 */
import type { ContainerRecord, Identifier, NodeRecord } from '../../core/rest/answers';
import type { PromoBanner } from './promo-banner';

/** Banners are drawn 15 wide and 4 high. */
const BANNER_HEIGHT = 80 / 3;

const sentence = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

const pictureOf = (banner: PromoBanner, merchantId: Identifier | null | undefined): NodeRecord => ({
  type: 'image',
  params: {
    id: banner.id,
    merchant_id: merchantId ?? undefined,
    track_views: true,
    image_url: banner.image_url,
    desktop_image_url: banner.desktop_image_url,
    dimensions_hash: banner.dimensions_hash,
    desktop_dimensions_hash: banner.desktop_dimensions_hash,
    width: 100,
    desktop_width: 100,
    height: BANNER_HEIGHT,
    desktop_height: BANNER_HEIGHT,
    show_placeholder: true,
    show_border: true,
    title: `${sentence(banner.description ?? '')} promo banner`.trim(),
  },
  actions: banner.actions,
});

/** Promo banners in the form of the content that stores put on their pages. */
export function bannerTree(banners: readonly PromoBanner[], merchantId?: Identifier | null): ContainerRecord {
  const nodes = banners.map((banner) => pictureOf(banner, merchantId));
  // The first banner alone decides whether the slider is a hero; an empty list gives false.
  const slider = { type: 'slider', params: { is_hero: Boolean(banners[0]?.is_hero) }, nodes };
  // SliderComponent takes its slides from the outer nodes but its hero flag from the params of the
  // first container, so both levels are needed.
  return { type: 'vertical_list', nodes, containers: [slider] };
}
