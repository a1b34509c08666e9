import type { ProductDraft } from './product-record';
import { BOTTLE, CASE } from './units';

/** Products as tills leave them: the usual size has run out, or has no price yet, or was sold before it was counted. */
export const ODD_STOCK: readonly ProductDraft[] = [
  {
    id: '6541',
    name: 'Tresk & Daughters Field Blend',
    maker: 'Tresk & Daughters',
    category: 'red',
    price: 21,
    rating: 4.3,
    properties: { country: 'United States', region: 'New York', varietal: 'Field Blend', vintage: 2023 },
    description: 'Eleven grapes from one slope, picked on one morning. The bottles went first.',
    options: [
      { price: 21, stock: 0 },
      { price: 45, size: '1.5 l bottle', stock: 16 },
      { price: 12, size: '375 ml bottle', stock: 20 },
    ],
  },
  {
    id: '6542',
    name: 'Cerro Lumbral Old Vine Malbec',
    maker: 'Cerro Lumbral',
    category: 'red',
    price: 26,
    properties: { country: 'Argentina', region: 'Salta', varietal: 'Malbec', vintage: 2022, content: '14%' },
    description: 'Violets and black plum, from vines that were there before the road.',
    options: [{ price: 0 }, { price: 14.5, size: '375 ml bottle' }, { price: 55, size: '1.5 l bottle', stock: 12 }],
  },
  {
    id: '6543',
    name: 'Kestrel & Co. Barrel Room Gin',
    maker: 'Kestrel & Co.',
    category: 'gin',
    price: 37,
    rating: 4.6,
    properties: { country: 'United States', region: 'Maryland', content: '47%' },
    description: 'Six weeks in a rye barrel, and two bottles more than there were.',
    stock: -2,
  },
  {
    id: '6691',
    name: 'Wick & Wren Old Tom, Trade Case',
    maker: 'Wick & Wren',
    category: 'gin',
    price: 18.4,
    properties: { country: 'England', content: '43%', sku: 'NB-40911' },
    description: 'The last cases stand in our customers’ corners of the cellar.',
    stores: ['7100'],
    stock: 0,
    option: { stock_unit: BOTTLE, units_of_measure: [BOTTLE, CASE] },
  },
];
