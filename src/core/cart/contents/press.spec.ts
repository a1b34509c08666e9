/*
 * Tries isMade and laidOver on small carts written as amounts by option, without a server. The
 * helpers build a request part and a cart, and turn the resulting cart back into amounts. Each row
 * of the table goes through both functions, since laidOver leaves out a part that isMade finds
 * done.
 */
import { expect, it } from 'vitest';
import type { CartLine, CartRecord } from '../../models/cart-record';
import { byProductKey, linesOf } from './cart-lines';
import { type LineChange, type PressPart, isMade, laidOver } from './press';

/**
 * The product's id is the first letter of the option, so r1 and r2 are two options of one product
 * r. The rows about another store depend on that.
 */
const line = (option_id: string, quantity: number, id = option_id[0]): CartLine => ({
  id,
  option: { option_id },
  quantity,
});
const cart = (amounts: Record<string, number>): CartRecord => ({
  products: byProductKey(Object.entries(amounts).map(([option, quantity]) => line(option, quantity))),
});
const amounts = (record: CartRecord | undefined) =>
  Object.fromEntries(linesOf(record).map(({ option, quantity }) => [option!.option_id, quantity]));

const part = (more: Partial<PressPart>): PressPart => ({
  action: { action: 'addProduct', cart_id: 1, cart_type: '412' },
  changes: [],
  ...more,
});
const told = (...changes: [option: string, had: number, wanted: number][]): PressPart =>
  part({
    isTold: true,
    changes: changes.map(([option, had, wanted]) => ({
      line: line(option, wanted),
      by: wanted - had,
      told: { had, wanted },
    })),
  });
const movedHere = (had: Record<string, number>): PressPart =>
  part({ isTold: true, moves: 'all', had, changes: [{ line: line('r1', 2), by: 2 }] });

// Told to go from 1 to 5, a line at 3 is still on the way: not made, and shown as 5. Told to go
// from 2 to 3, a line at 4 lies outside that range, so something came later and the 4 stays.
it.each<
  [what: string, press: PressPart, there: Record<string, number>, isMade: boolean, shown: Record<string, number>]
>([
  ['the cart is as it was', told(['r1', 2, 3]), { r1: 2 }, false, { r1: 3 }],
  ['the cart is as it was meant to be', told(['r1', 2, 3]), { r1: 3 }, true, { r1: 3 }],
  ['it was still empty', told(['r1', 0, 1]), {}, false, { r1: 1 }],
  ['only a part of it is there', told(['r1', 1, 5]), { r1: 3 }, false, { r1: 5 }],
  ['more has come since', told(['r1', 2, 3]), { r1: 4 }, true, { r1: 4 }],
  ['all has gone since', told(['r1', 2, 3]), {}, true, {}],
  ['the line is still there that was to go', told(['r1', 2, 0]), { r1: 2 }, false, {}],
  ['one of two lines has changed since', told(['r1', 2, 0], ['g1', 1, 0]), { r1: 2, g1: 4 }, false, { g1: 4 }],
  ['another line has come since', told(['r1', 2, 0]), { g1: 1 }, true, { g1: 1 }],
  ['it was to stay as it was', told(['r1', 2, 2]), { r1: 2 }, true, { r1: 2 }],
  ['the other store has options of its own for it', movedHere({}), { r2: 2 }, true, { r2: 2 }],
  ['the other store had as much before', movedHere({ r: 2 }), { r2: 2 }, false, { r2: 2, r1: 2 }],
  ['nobody was told yet', part({ changes: [{ line: line('r1', 3), by: 1 }] }), { r1: 3 }, false, { r1: 4 }],
])('finds out whether the server has made it when %s', (_, press, there, made, shown) => {
  expect(isMade(press, cart(there))).toBe(made);
  expect(amounts(laidOver({ 412: cart(there) }, [['412', press]])['412'])).toEqual(shown);
});

it('lays one press over the other, whatever has come to the cart meanwhile', () => {
  const change = (option: string, by: number, isAnew?: boolean): LineChange => ({ line: line(option, by), by, isAnew });
  const lay = (...presses: Partial<PressPart>[]) =>
    amounts(
      laidOver(
        { 412: cart({ r1: 2, g1: 1 }) },
        presses.map((press) => ['412', part(press)] as const),
      )['412'],
    );
  // For r1 that is 2 + 1 - 2 = 1; u1 is new to the cart, and g1 is not touched.
  expect(lay({ changes: [change('r1', 1)] }, { changes: [change('r1', -2), change('u1', 4)] })).toEqual({
    r1: 1,
    g1: 1,
    u1: 4,
  });
  // The first part drops the two that are there, so one more makes 1 and not 3.
  expect(lay({ changes: [change('r1', 0, true)] }, { changes: [change('r1', 1)] })).toEqual({ r1: 1, g1: 1 });
  // 2 - 9 stops at 0, and a line with nothing left goes.
  expect(lay({ changes: [change('r1', -9)] })).toEqual({ g1: 1 });
  // The first part leaves no cart at all; the second starts a new one.
  expect(lay({ empties: true }, { changes: [change('r1', 1)] })).toEqual({ r1: 1 });
});
