/*
 * Runs tables of values through the blank tests, then checks flattening and the filling of text
 * templates.
 */
import { expect, it } from 'vitest';
import { flattenObj, format, isBlank, isObjectBlank } from './blank';

const nothing: unknown[] = [undefined, null, '', [], {}, 0, 42, true, new Date(), { a: null, b: 0, c: '' }];
const something: unknown[] = ['0', ' ', () => 0, [0, ''], { a: [] }, { a: {} }];

it('knows what says nothing, on the first level and on all', () => {
  expect(nothing.filter((value) => !isBlank(value))).toEqual([]);
  expect(something.filter(isBlank)).toEqual([]);
  // The arrow keeps `map` from handing its index over as `oneLevel`: at index 1, `[0, '', null]`
  // would then count as filled because of its length of 3.
  expect([{ a: { b: null } }, [0, '', null], { a: [], b: null }].map((value) => isObjectBlank(value))).toEqual([
    true,
    true,
    true,
  ]);
  expect(isObjectBlank({ a: { b: 'x' } })).toBe(false);
});

it('flattens and fills', () => {
  expect(flattenObj({ a: 1, b: { c: [2, [3, {}]] } })).toEqual([1, 2, 3]);
  expect(flattenObj(7)).toEqual([7]);
  // The template is filled in one pass, so a `{0}` that comes in with a value stays as it is.
  expect(format('{0}-{1}-{2}', 2024, null, ['a', '{0}'])).toBe('2024-null-a,{0}');
  expect(format('{0} {1} {01} {00}', 'one')).toBe('one {1} {01} {00}');
});
