import type * as Answers from '../../src/core/rest/answers';
import { perVisit } from '../per-visit';

/** One line of an open cart. */
export interface CartLine {
  readonly product_id: string;
  readonly option_id: string;
  readonly quantity: number;
  readonly product_modifiers: readonly Readonly<Record<string, unknown>>[];
  readonly stock_unit?: Answers.StockUnit;
  readonly stored_item_action?: string;
}

export interface OpenCart {
  readonly id: string;
  /** The store, followed by "-" and the stored-item action for goods that go into storage or come out of it. */
  readonly cart_type: string;
  readonly merchant_id: string;
  readonly lines: readonly CartLine[];
}

const line = (product_id: string, option_id: string, quantity: number, more: Partial<CartLine> = {}): CartLine => ({
  product_id,
  option_id,
  quantity,
  product_modifiers: [],
  ...more,
});

/**
 * Sample carts: Nora has none, Sam one, Priya two with an engraved bottle and more of a wine than Mill Park has, Greta one
 * with a gin that the till has sold to others, and the bar takes goods out of storage.
 */
const sampleCarts = (): Map<string, readonly OpenCart[]> =>
  new Map([
    ['consumer:9102', [{ id: '2001', cart_type: '4101', merchant_id: '4101', lines: [line('6101', '610111', 2)] }]],
    [
      'consumer:9103',
      [
        {
          id: '2002',
          cart_type: '4101',
          merchant_id: '4101',
          lines: [
            line('6211', '621111', 1, {
              product_modifiers: [
                {
                  key: '71',
                  title: 'Engraving',
                  fee: '12',
                  modifier_inputs: [{ key: 'text', title: 'Text on the bottle, up to 20 letters', value: 'For Anna' }],
                },
              ],
            }),
          ],
        },
        {
          id: '2003',
          cart_type: '4102',
          merchant_id: '4102',
          lines: [line('6301', '630112', 3), line('6132', '613212', 18)],
        },
      ],
    ],
    [
      'consumer:9107',
      [
        {
          id: '2006',
          cart_type: '4101',
          merchant_id: '4101',
          lines: [line('6543', '654311', 1), line('6101', '610111', 3)],
        },
      ],
    ],
    [
      'business:5201',
      [
        { id: '2004', cart_type: '7100', merchant_id: '7100', lines: [line('6602', '660210', 12)] },
        {
          id: '2005',
          cart_type: '7100-release_from_storage',
          merchant_id: '7100',
          lines: [line('6603', '660310', 12, { stored_item_action: 'release_from_storage' })],
        },
      ],
    ],
  ]);

/** Open carts by their owner: a person, a business or the guest. */
export const keptCarts = perVisit(sampleCarts);
