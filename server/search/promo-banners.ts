/*
 * Builds a fixed list of banner records, each with a phone and a desktop picture and an action
 * that opens a product group of the shop.
 */
import { ASSETS } from '../assets';

/**
 * The name picks both files: "peated" gives peated-phone.svg at 800 by 400 and peated.svg at 1200
 * by 300.
 */
const banner = (id: string, name: string, description: string, address: string) => ({
  id,
  image_url: `${ASSETS}/pictures/banners/${name}-phone.svg`,
  desktop_image_url: `${ASSETS}/pictures/banners/${name}.svg`,
  dimensions_hash: { width: 800, height: 400 },
  desktop_dimensions_hash: { width: 1200, height: 300 },
  description,
  is_hero: false,
  actions: [{ type: 'openURL', params: { url: address } }],
});

/** Pictures that stand between the products of the shop page. */
export const promoBanners = [
  banner(
    '951',
    'winter-warmers',
    'Winter warmers: for early evenings and thick socks',
    '/shop/product-groups/winter-warmers',
  ),
  banner('952', 'cellar-list', 'The cellar list: what our buyers take home', '/shop/product-groups/cellar-list'),
  banner('953', 'peated', 'Peated: whiskies that remember the fire', '/shop/product-groups/peated'),
];
