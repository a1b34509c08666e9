import type { ProductDraft } from './product-record';

/** As they come from the till: a name, a price and how many there are. Nobody has written anything else yet. */
export const BARE_PRODUCTS: readonly ProductDraft[] = [
  {
    id: '6551',
    name: 'BIN END MIXED RED',
    maker: '',
    category: 'red',
    price: 9.99,
    description: '',
    stock: 7,
    product: { basic_category: [], additional_properties: {}, images: undefined },
    option: {
      additional_properties: {},
      option_display_data: null,
      option_params: {},
      original_option_params: null,
      product_badge_icons: null,
      rich_properties: null,
      store_specific_tags: null,
      stock_unit: undefined,
    },
  },
];
