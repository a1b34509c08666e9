/*
 * Holds the product groups and the brands of the sample shop. Groups are written out by hand,
 * while the brands are derived once, at loading, from the producers of the products, with a text
 * and a logo added where there is one. Lookups by name ignore letter case.
 */
import { ASSETS } from '../assets';
import { LAID_OUT, PASTED } from '../content/pasted';
import { PRODUCTS } from './shelf';

/**
 * The first image is the squarer one for phones, the second the wide banner.
 */
export interface ProductGroup {
  readonly id: string;
  readonly group_name: string;
  readonly group_name_slug: string;
  readonly group_description: string;
  readonly group_image: string | null;
  readonly group_desktop_image: string | null;
  readonly product_ids: readonly string[];
}

/**
 * The slug makes the addresses of both pictures, and bannerPicture finds the group by the same
 * slug, so the two must agree. The text lands inside a paragraph; one that brings blocks of its
 * own has to close that paragraph and open another, as the winter group does.
 */
const group = (id: string, name: string, slug: string, text: string, products: readonly string[]): ProductGroup => ({
  id,
  group_name: name,
  group_name_slug: slug,
  group_description: `<p>${text}</p>`,
  group_image: `${ASSETS}/pictures/banners/${slug}-phone.svg`,
  group_desktop_image: `${ASSETS}/pictures/banners/${slug}.svg`,
  product_ids: products,
});

export const PRODUCT_GROUPS: readonly ProductGroup[] = [
  group('901', 'Peated', 'peated', 'Whiskies that remember the fire. From a wisp to a bonfire.', [
    '6204',
    '6506',
    '6203',
  ]),
  group('902', 'Island malts', 'island-malts', 'Salt, smoke and patience from small islands.', ['6204', '6506']),
  group('903', 'Cellar list', 'cellar-list', 'What our buyers take home.', [
    '6103',
    '6107',
    '6141',
    '6204',
    '6505',
    '6131',
  ]),
  group(
    '904',
    'Winter warmers',
    'winter-warmers',
    `For early evenings and thick socks.</p>${PASTED}${LAID_OUT}<p>Ask us for a blanket.`,
    ['6141', '6204', '6212', '6302', '6251', '6505'],
  ),
];

export interface Brand {
  readonly name: string;
  readonly logo_image_url: string | null;
  readonly description: string;
}

/**
 * Keys must match the producer of a product letter for letter, or the text is not found.
 */
const BRAND_TEXTS: Readonly<Record<string, { readonly text: string; readonly logo?: string }>> = {
  'Orrowby Estate': {
    text: 'Forty acres above the lake, farmed by the same family since 1962.',
    logo: 'orrowby-estate',
  },
  'Casa Velluro': { text: 'Honest Italian wine and one remarkable amaro.', logo: 'casa-velluro' },
  'Fenwhistle Brewing': {
    text: `Our neighbours on the harbour, brewing since the old cannery closed.${PASTED}${LAID_OUT}`,
    logo: 'fenwhistle-brewing',
  },
  'Sablewick Distillery': { text: 'Small-barrel bourbon from a former candle factory.', logo: 'sablewick-distillery' },
  'Pale Fathom': { text: 'Vodka from local wheat, made slowly.' },
};

/**
 * The set drops repeated producers and keeps the order of their first products. A producer without
 * an entry above still becomes a brand, with an empty description and no logo; Pale Fathom has a
 * text but a null logo.
 */
const BRANDS: readonly Brand[] = [...new Set(PRODUCTS.map((product) => product.producer))].map((name) => {
  const known = BRAND_TEXTS[name];
  return {
    name,
    logo_image_url: known?.logo ? `${ASSETS}/pictures/brands/${known.logo}.svg` : null,
    description: known?.text ?? '',
  };
});

/** The brand of that name, in any letter case. */
export const findBrand = (name: string): Brand | undefined =>
  BRANDS.find((brand) => brand.name.toLowerCase() === name.toLowerCase());

/**
 * An empty text is part of every name and so returns all brands.
 */
export const brandsMatching = (text: string): readonly Brand[] =>
  BRANDS.filter((brand) => brand.name.toLowerCase().includes(text.toLowerCase()));
