/*
 * Each draft here brings a card, row or page into a less common state, mostly by overriding what
 * productFrom and optionOf would build. An undefined option_display_data wipes the built pictures,
 * because a spread copies undefined too; 6503 also empties the product's images, while 6504 keeps
 * a single address. 6505 and 6506 replace option_display_data whole, so their options carry texts
 * and no pictures. In 6501 the limit of 24 per order is below the stock of even the smallest
 * share: 120 * 0.25 = 30. index.ts deals these drafts out in turns with the other shelves, so
 * their order here shows in "Trending".
 */
import { ASSETS } from '../../assets';
import type { ProductDraft } from './product-record';
import { BOTTLE, CASE } from './units';

/**
 * Gives one option of the crate 6507 its measures; spread into fields, it replaces the empty
 * rich_properties that optionOf sets. The dimensions are a JSON string inside the record, not an
 * object, and their keys begin with #. Mind the order: depth comes first in the call, but
 * option_str names the width first, so selectors(8, 12) belongs to "12 × 8 inches" and yields
 * {"#Width":12,"#Depth":8}. The options do not cover each pairing: width 12 comes with depths 8
 * and 12, width 18 with depth 12 alone.
 */
const selectors = (depth: number, width: number) => ({
  rich_properties: [{ type: 'selectors', dimensions: JSON.stringify({ '#Width': width, '#Depth': depth }) }],
});

/**
 * Completes the file name of an icon, so detailIcon('star_badge') ends in
 * product_details_icon_star_badge.svg. The name goes into the address unescaped and has to match
 * the file's spelling, underscore included.
 */
const detailIcon = (name: string) =>
  `${ASSETS}/sf_assets/product_page/product_details_icons/product_details_icon_${name}.svg`;

/** Products that show the rarer states of a card, a row or a page. They are ordinary products of the store, too. */
export const STATE_SAMPLES: readonly ProductDraft[] = [
  {
    id: '6501',
    name: 'Cellar Door House Red',
    maker: 'Pellworth Cellars',
    category: 'red',
    price: 11,
    rating: 4.1,
    properties: { country: 'Spain', region: 'La Mancha', varietal: 'Tempranillo', content: '13%' },
    description: 'The wine with our name on it. Soft, juicy, and cheaper still by the dozen.',
    stock: 120,
    option: {
      units_of_measure: [BOTTLE, CASE],
      max_purchase_quantity: 24,
      rich_properties: [
        {
          type: 'url',
          url: `${ASSETS}/stores`,
          icon: detailIcon('location'),
          title: 'Taste it in our stores',
          tooltip: 'Addresses and hours',
        },
        {
          type: 'labeled_detail',
          icon: detailIcon('star_badge'),
          title: 'Poured by the glass',
          subtitle: 'At every tasting',
        },
      ],
    },
  },
  {
    id: '6502',
    name: 'Kestrel & Co. “Off the Record” Rye',
    maker: 'Kestrel & Co.',
    category: 'whiskey',
    price: 48,
    rating: 4.25,
    properties: { country: 'United States', region: 'Maryland', content: '45%' },
    description:
      'Dill, mint and black pepper.<script>document.title = "This text must never run"</script> <b>Only 300 bottles.</b>',
  },
  {
    id: '6503',
    name: 'Tresk & Daughters Winter Release',
    maker: 'Tresk & Daughters',
    category: 'red',
    price: 39,
    properties: { country: 'United States', region: 'New York', varietal: 'Blaufrankisch', vintage: 2023 },
    description: 'Fresh off the truck. The photographer has not met it yet.',
    product: { images: {} },
    option: { option_display_data: undefined },
  },
  {
    id: '6504',
    name: 'Cerro Lumbral Torrontés',
    maker: 'Cerro Lumbral',
    category: 'white',
    price: 15,
    properties: { country: 'Argentina', region: 'Salta', varietal: 'Torrontes', vintage: 2024, content: '13%' },
    description: 'Jasmine and lychee on the nose, surprisingly dry in the mouth.',
    product: { images: { primary: { large: `${ASSETS}/pictures/large/lost.svg` }, more_images: [] } },
    option: { option_display_data: undefined },
  },
  {
    id: '6505',
    name: 'Salvarro Colheita Port 1998',
    maker: 'Quinta do Salvarro',
    category: 'fortified',
    price: 110,
    properties: { country: 'Portugal', region: 'Douro', age: '28 Years', content: '20%' },
    description: 'One harvest, one row of barrels, and more patience than we have.',
    stock: 4,
    option: {
      ostrel_rank: 11.9,
      option_display_data: {
        name: 'Salvarro Colheita Port 1998',
        subtitle: 'Bottled to order',
        description: 'One harvest, one row of barrels, and more patience than we have.',
      },
    },
  },
  {
    id: '6506',
    name: 'Corriemar Harbour Cask 18',
    maker: 'Corriemar',
    category: 'whiskey',
    price: 165,
    rating: 4.9,
    properties: { country: 'Scotland', region: 'Islands', age: '18 Years', content: '52%' },
    description: 'Finished by the sea in casks that held our own port.',
    stock: 5,
    option: {
      ostrel_rank: 12,
      option_display_data: {
        name: 'Corriemar Harbour Cask 18 Years',
        subtitle: 'Cask strength',
        description: 'Finished by the sea in casks that held our own port.',
      },
    },
  },
  {
    id: '6507',
    name: 'Made-to-Measure Wine Crate',
    maker: 'Gaugeworks',
    category: 'gifts',
    price: 24,
    properties: { country: 'United States' },
    description: 'Pine crates cut to the size of your shelf or your present. Choose a width and a depth.',
    picture: { kind: 'case', seed: 4 },
    stores: ['4101'],
    options: [
      { price: 24, fields: { ...selectors(8, 12), option_str: '12 × 8 inches' } },
      { price: 29, fields: { ...selectors(12, 12), option_str: '12 × 12 inches' } },
      { price: 33, fields: { ...selectors(12, 18), option_str: '18 × 12 inches' } },
    ],
  },
  {
    id: '6508',
    name: 'Orrowby Estate Reserve Merlot, Cellared',
    maker: 'Orrowby Estate',
    category: 'red',
    price: 30,
    properties: { country: 'United States', region: 'New York', varietal: 'Merlot', vintage: 2021, content: '13.5%' },
    description: 'Three more years in our own cellar, until it was ready for you.',
    // It has become dearer since.
    was: 26,
    stock: 48,
  },
];
