/*
 * Lists the four trade products as read-only drafts, all of them carried by store 7100. The three
 * bottled ones share one unit setup, while the keg brings its own. Sample carts, trade history and
 * stored goods refer to some of these products by id, so changing 6601, 6602 or 6603 here breaks
 * those links.
 */
import type { ProductDraft } from './product-record';
import { BOTTLE, CASE, KEG } from './units';

/**
 * The gin and the prosecco hold this very object, so a write through one would show in the other.
 * The bourbon spreads it into a new object, which keeps its price periods out of the other two.
 */
const byTheCase = { stock_unit: BOTTLE, units_of_measure: [BOTTLE, CASE] };

/** What the distributor sells to bars and shops, with quantities in each status that an order line can have. */
export const TRADE_PRODUCTS: readonly ProductDraft[] = [
  {
    id: '6601',
    name: 'Sablewick Straight Bourbon, Trade Case',
    maker: 'Sablewick Distillery',
    category: 'bourbon',
    price: 27.5,
    properties: {
      country: 'United States',
      region: 'Kentucky',
      content: '46%',
      sku: 'NB-10214',
      sales_divisions: 'East, West',
    },
    description: 'Twelve bottles of 750 ml, sold by the bottle or by the case.',
    stores: ['7100'],
    stock: 480,
    option: { ...byTheCase, available_price_periods: { previous: true, current: true, next: true } },
  },
  {
    id: '6602',
    name: 'Old Vicar London Dry, Trade Case',
    maker: 'Old Vicar',
    category: 'gin',
    price: 16.2,
    properties: { country: 'England', content: '41%', sku: 'NB-10377' },
    description: 'Well gin that nobody complains about.',
    stores: ['7100'],
    stock: 600,
    option: byTheCase,
  },
  {
    id: '6603',
    name: 'Casa Velluro Prosecco, Trade Case',
    maker: 'Casa Velluro',
    category: 'sparkling',
    price: 9.4,
    properties: { country: 'Italy', region: 'Veneto', varietal: 'Glera', sku: 'NB-20118' },
    description: 'By the glass, by the tray, by the wedding.',
    stores: ['7100'],
    stock: 900,
    option: byTheCase,
  },
  {
    id: '6604',
    name: 'Fenwhistle Harbor Pale Ale, Keg',
    maker: 'Fenwhistle Brewing',
    category: 'beer',
    price: 118,
    size: '15.5 gal keg',
    properties: { country: 'United States', region: 'New York', style: 'Pale ale', sku: 'NB-30051' },
    description: 'One sixth barrel or half barrel, delivered cold. Empties go back with the driver.',
    stores: ['7100'],
    stock: 30,
    option: { stock_unit: KEG, units_of_measure: [KEG] },
    picture: { kind: 'case', seed: 5 },
  },
];
