/*
 * Unfolds a table of makers and their goods into drafts for store 7100. Maker and country are
 * first joined to each row, then the rows are numbered through and combined with the units, size
 * and picture that their packing stands for. The number makes both the id and the sku, so the
 * order of the table is part of the data: a row put in the middle renumbers all that follow, and
 * new goods belong at the end.
 */
import type { CategoryName, ProductDraft } from './product-record';
import { BOTTLE, CASE, KEG, unit } from './units';

/**
 * The base unit is named after the spread, so that it wins over what unit() returns; can and tray
 * then both count in cans.
 */
const CAN = { ...unit('Can', 1), base_unit_name: 'Can' };
const TRAY = { ...unit('Tray', 24), base_unit_name: 'Can' };

/** How the goods are packed, and in which units one orders them. */
const PACKED = {
  bottles: { units: [BOTTLE, CASE] },
  liters: { units: [BOTTLE, CASE], size: '1 l bottle' },
  cans: { units: [CAN, TRAY], size: '12 oz can', picture: { kind: 'beer-can' } },
  keg: { units: [KEG], size: '15.5 gal keg', picture: { kind: 'case', seed: 5 } },
} as const;

/**
 * The stock comes last because it may be left out, and then it is 360. A written 0 stays 0, as for
 * the Terrace Rosé, since the default steps in for undefined alone.
 */
type Row = readonly [
  name: string,
  category: CategoryName,
  price: number,
  packed: keyof typeof PACKED,
  description: string,
  stock?: number,
];

/** What a bar orders besides, week after week. */
const MAKERS: readonly (readonly [name: string, country: string, products: readonly Row[]])[] = [
  [
    'Sablewick Distillery',
    'United States',
    [['Sablewick Well Bourbon', 'bourbon', 17.9, 'liters', 'Built for ice and noise.']],
  ],
  [
    'Kestrel & Co.',
    'United States',
    [['Kestrel Bar Rye', 'whiskey', 24.5, 'liters', 'Spice that still speaks in a Manhattan.']],
  ],
  [
    'Corriemar',
    'Scotland',
    [['Corriemar Blended Scotch', 'whiskey', 19.8, 'liters', 'A little smoke for the highball.']],
  ],
  [
    'Old Vicar',
    'England',
    [['Old Vicar Sloe Gin', 'gin', 21.4, 'bottles', 'Tart, red, and gone by the end of winter.', 18]],
  ],
  [
    'Tidemark',
    'United States',
    [['Tidemark Well Vodka', 'vodka', 12.6, 'liters', 'Clean and cold, and nobody asks its name.', 1200]],
  ],
  ['Halden & Roe', 'Sweden', [['Halden & Roe Potato Vodka', 'vodka', 22.3, 'bottles', 'For whoever does ask.']]],
  [
    'Isla Morvane',
    'Barbados',
    [
      ['Isla Morvane White Rum', 'rum', 14.9, 'liters', 'Lime, sugar, repeat.'],
      ['Isla Morvane Black Spiced', 'rum', 18.7, 'bottles', 'Clove and orange peel, for storms and ginger beer.'],
    ],
  ],
  [
    'Destilería Tamarún',
    'Mexico',
    [
      ['Tamarún Blanco', 'tequila', 23.2, 'liters', 'Pepper and cut grass. The margarita’s own.'],
      ['Tamarún Reposado', 'tequila', 29.6, 'bottles', 'Eight months in oak, and worth the wait.'],
    ],
  ],
  [
    'Marsh & Maple',
    'United States',
    [
      ['Marsh & Maple Triple Orange', 'liqueur', 15.2, 'bottles', 'The other half of half of your menu.'],
      ['Marsh & Maple Coffee Liqueur', 'liqueur', 16.8, 'bottles', 'Cold brew with a night job.'],
      ['Marsh & Maple Dry Cider, Cans', 'cider', 1.5, 'cans', 'Orchard apples and nothing else.'],
    ],
  ],
  ['Sant’Ombra', 'Italy', [['Sant’Ombra Rosso Vermouth', 'fortified', 9.7, 'liters', 'Keep it cold, and use it up.']]],
  [
    'Casa Velluro',
    'Italy',
    [['Casa Velluro House White', 'white', 6.8, 'liters', 'Pours by the glass, forgives the ice bucket.']],
  ],
  [
    'Orrowby Estate',
    'United States',
    [['Orrowby Estate Bar Chardonnay', 'white', 9.9, 'bottles', 'Apple first, oak later, no butter.']],
  ],
  [
    'Domaine Aubrelle',
    'France',
    [
      ['Domaine Aubrelle Café Rouge', 'red', 8.4, 'bottles', 'Steak, frites, and a second glass.'],
      ['Domaine Aubrelle Terrace Rosé', 'rose', 8.9, 'bottles', 'Sold out every year by the first warm weekend.', 0],
    ],
  ],
  [
    'Bodega Ximorra',
    'Spain',
    [['Ximorra Tinto Joven', 'red', 7.6, 'bottles', 'Young, loud and good with everything fried.']],
  ],
  [
    'Maison Verdaillan',
    'France',
    [['Maison Verdaillan Brut, Splits', 'sparkling', 11.5, 'bottles', 'Opens for one guest, not for the whole table.']],
  ],
  [
    'Fenwhistle Brewing',
    'United States',
    [
      ['Fenwhistle Harbor Pale Ale, Cans', 'beer', 1.35, 'cans', 'What the keg holds, for the terrace.'],
      ['Fenwhistle Night Watch Porter, Keg', 'beer', 132, 'keg', 'Cocoa and toast. Pour it slowly.', 12],
    ],
  ],
  ['Kellnerthal', 'Germany', [['Kellnerthal Helles, Keg', 'beer', 145, 'keg', 'Bread, hay, and another one.', 20]]],
  [
    'Grouse & Gantry',
    'England',
    [
      ['Grouse & Gantry Tonic', 'mixers', 0.95, 'bottles', 'Quinine with manners.', 2400],
      ['Grouse & Gantry Ginger Beer', 'mixers', 0.95, 'bottles', 'It bites, as it should.', 2400],
      ['Grouse & Gantry Soda Water', 'mixers', 0.7, 'bottles', 'Bubbles that outlast the ice.', 2400],
    ],
  ],
];

/**
 * Flattening comes before numbering, so the index runs across all makers instead of starting again
 * with each. The first row gets 6605 and NB-40012, the second 6606 and NB-40049, and the 26th and
 * last 6630 and NB-40937. Ids have to stay unique across the shelves, because the lookups in
 * index.ts keep the later of two equal ones; an 87th row would reach 6691, which odd-stock.ts
 * uses.
 */
export const TRADE_CATALOGUE: readonly ProductDraft[] = MAKERS.flatMap(([maker, country, rows]) =>
  rows.map((row) => ({ maker, country, row })),
).map(({ maker, country, row: [name, category, price, packed, description, stock = 360] }, index) => {
  // Units go into the option, while size and picture belong to the draft itself. Plain bottles
  // leave looks empty, so the category's size applies: 200 ml for a tonic, 750 ml for a gin. Cans
  // bring their own, and a cider becomes "12 oz can" instead of a four-pack.
  const { units, ...looks } = PACKED[packed];
  // The first unit of a packing is the one its stock is counted in, so the order in PACKED
  // matters. The picture for mixers comes after looks and would replace a packing's picture whole;
  // for bottles there is none, and pictureSpecOf still adds the kind from the category. For other
  // categories the spread of false adds nothing.
  return {
    id: String(6605 + index),
    ...{ name, maker, category, price, description, stock },
    properties: { country, sku: `NB-${40_012 + index * 37}` },
    stores: ['7100'],
    option: { stock_unit: units[0], units_of_measure: units },
    ...looks,
    // Clear, in clear glass.
    ...(category === 'mixers' && { picture: { liquid: '#eaf1ee' } }),
  };
});
