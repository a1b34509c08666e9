/*
 * Holds five product drafts that fill a product page in different ways: options by size and
 * vintage, modifiers with fees and selectors, a pack of other products, a long story with more
 * pictures, and a wine that one store sells. The list in index.ts takes them in and productFrom
 * builds the records, so amounts here are base values that shift per store. The magnum of 6521
 * costs 64, was 80 and has 3 left; at store 4103 that becomes 65, 81 and Math.ceil(3 * 0.25) = 1.
 * Keep the order of options: the first is the default, and the position goes into the option id.
 */
import type { ProductDraft } from './product-record';

/**
 * A plain Size for the pack rows of 6523, with the same shape that sizeFrom gives for "750 ml
 * bottle"; the BOTTLE of units.ts is a unit of measure instead. packOf copies it into
 * option_params next to the id of the product's first option and compares nothing, so a row has to
 * state the size which that first option really has. At a store ending in 1, the row for 6101
 * becomes option 610111, six times.
 */
const BOTTLE = { quantity: 750, measure: 'ml', unit: 'bottle' };

/**
 * Joined with spaces into one paragraph without line breaks, which 6524 wraps in a p element, so
 * its description reaches clients as markup and not as plain text. The sentences go in as they
 * stand: a literal < or & added here would have to be written as an entity.
 */
const LONG_STORY = [
  'The house stands where the road ends. Its first owner planted pears, and the pears died.',
  'His granddaughter planted vines in the same holes, mostly to spite him, and they have been there for ninety years.',
  'They give little: four bunches to a vine in a good year, and in a bad one nothing that she would put her name on.',
  'What there is gets picked by hand, trodden by foot and left alone in clay jars until the following spring.',
  'The wine smells of quince, beeswax and warm stone. It is broad in the middle and ends on salt.',
  'Give it an hour in a jug, a large glass and something from the oven. It does not mind being drunk cold.',
  'We found it by getting lost. We have forty bottles a year, and some of them we keep for ourselves.',
].join(' ');

/** Products that show what a product's page can hold. They are ordinary products of the store, too. */
export const PAGE_SAMPLES: readonly ProductDraft[] = [
  {
    id: '6521',
    name: 'Orrowby Estate Lakeside Chardonnay',
    maker: 'Orrowby Estate',
    category: 'white',
    price: 24,
    rating: 4.4,
    properties: {
      country: 'United States',
      region: 'New York',
      varietal: 'Chardonnay',
      brands: 'Orrowby Estate, Kestrel & Co.',
    },
    description: 'Lemon curd and hazelnut, from the row that hears the lake.',
    options: [
      { price: 24, vintage: 2022 },
      { price: 13.5, size: '375 ml bottle', vintage: 2022, stock: 0 },
      { price: 52, size: '1.5 l bottle', vintage: 2022, stock: 8 },
      { price: 29, was: 27, vintage: 2019, stock: 14 },
      {
        price: 16,
        size: '375 ml bottle',
        vintage: 2019,
        fields: { preorder_details: { available_text: 'two weeks', till_available: 14 } },
      },
      {
        price: 64,
        was: 80,
        size: '1.5 l bottle',
        vintage: 2019,
        stock: 3,
        stores: ['4101', '4103', '4201'],
        fields: {
          option_display_data: {
            name: 'Lakeside Chardonnay, the Anniversary Magnum',
            subtitle: 'Three left of sixty',
            description: 'Bottled for the sixtieth harvest, numbered and signed by everyone who picked it.',
          },
        },
      },
    ],
  },
  {
    id: '6522',
    name: 'Sablewick Single Barrel, Made Yours',
    maker: 'Sablewick Distillery',
    category: 'bourbon',
    price: 72,
    rating: 4.8,
    properties: { country: 'United States', region: 'Kentucky', age: '9 Years', content: '55%' },
    description: 'Caramel, candle smoke and orange peel. Our engraver works on Thursdays.',
    option: {
      product_modifiers: [
        {
          id: '81',
          title: 'Engraving',
          fee: 15,
          modifier_inputs: [
            { key: 'line', title: 'First line', placeholder: 'For Anna', hint: 'Up to 20 letters', value: '' },
            { key: 'date', title: 'Second line', value: '' },
          ],
        },
        { id: '82', title: 'Wax seal', fee: 2.5, is_default: true },
        { id: '83', title: 'Handwritten card', fee: 0 },
        { id: '84', title: 'Leave out the receipt' },
        { id: '85', title: 'Wooden box', fee: 18 },
        { id: '86', title: 'Black ribbon', fee: 0, selector_id: '9', selector_title: 'Ribbon' },
        { id: '87', title: 'Gold ribbon', fee: 3, selector_id: '9', selector_title: 'Ribbon' },
        { id: '88', title: 'Brown paper', fee: 0, selector_id: '10', selector_title: 'Paper' },
        { id: '89', title: 'Marbled paper', fee: 4, selector_id: '10', selector_title: 'Paper' },
      ],
    },
  },
  {
    id: '6523',
    name: 'A Dozen for the Long Table',
    maker: 'Pellworth Cellars',
    category: 'gifts',
    price: 249,
    rating: 4.6,
    description: 'Six of our Pinot Noir and six of the Rosso, in one carton that fits under the table.',
    picture: { kind: 'case', seed: 2 },
    pack: [
      ['6101', 6, BOTTLE],
      ['6102', 6, BOTTLE],
    ],
  },
  {
    id: '6524',
    name: 'Maison Thessaly Vieilles Vignes “Au Bout du Chemin”',
    maker: 'Maison Thessaly',
    category: 'white',
    price: 46,
    properties: { country: 'France', region: 'Loire', varietal: 'Chenin Blanc', vintage: 2021, content: '13%' },
    description: `<p align="left">${LONG_STORY}</p>`,
    stock: 11,
    morePictures: 6,
  },
  {
    id: '6525',
    name: 'Salt Row Hillside Syrah',
    maker: 'Salt Row',
    category: 'red',
    price: 33,
    properties: { country: 'United States', region: 'New York', varietal: 'Syrah', vintage: 2022, content: '13.5%' },
    description: 'Only our store on the hill has it: the grower lives next door and carries it over.',
    stores: ['4103'],
    options: [{ price: 33 }, { price: 17.5, size: '375 ml bottle' }, { price: 70, size: '1.5 l bottle', stock: 8 }],
  },
];
