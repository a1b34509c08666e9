/*
 * Pins down the comparison rules of form conditions, then how a field joins several of them into
 * shown or hidden. The table covers the loose cases on purpose: lists, files, null and undefined
 * meet operators meant for text or numbers.
 */
import { expect, it } from 'vitest';
import { conditionHolds, isFieldShown } from './conditions';

const FILE = new File(['x'], 'x.txt');

// Each row gives an operator, its operand, values that must pass and values that must fail. With
// eq and 21, '21' passes because it converts to 21, while '21 years' converts to NaN. The list
// ['A', 'B'] equals 'A,B' because it is joined with commas. An operator that is not an own key of
// the tests, such as 'constructor', fails for every value.
it.each<[operator: string, operand: string | number | undefined, fits: unknown[], failing: unknown[]]>([
  ['eq', 21, ['21', 21], ['', '21 years', null, undefined, [], FILE]],
  ['eq', 'A,B', [['A', 'B']], [['A'], 'A']],
  ['eq', undefined, [null, undefined], ['', 0, []]],
  ['ne', '1', [false, '', 2, undefined], [true, 1, '1']],
  ['gt', '9', [10], ['10', 9, null, undefined, FILE, []]],
  ['gte', '2026-03-01', ['2026-03-01', '2027-01-01'], ['2026-02-28', 5, FILE]],
  ['lt', 1, ['', null, false, 0, '0.5'], [true, 1, 'red', undefined, FILE]],
  ['lte', '09:30', ['09:30', '08:00'], ['10:00']],
  ['includes', 'red', ['a red wine', ['red']], ['Red', ['red wine'], '', [], 5, FILE, undefined]],
  ['not_includes', 'red', ['Red', ['red wine'], 5, undefined], ['a red wine', ['red']]],
  ['is_empty', undefined, ['', [], null, undefined, 5, true, FILE], [' ', ['a']]],
  ['not_empty', undefined, [' ', ['a']], ['', [], 5, FILE]],
  ['starts_with', 'red', ['red wine'], ['a red', ['red'], 5]],
  ['not_starts_with', 'red', ['a red', ['red'], 5], ['red wine']],
  ['ends_with', 5, ['15'], ['51', 15]],
  ['not_ends_with', 5, ['51', 15], ['15']],
  ['matches', 'red%w%e', ['Red wine', 'redwe', 'RED W\nE'], ['red', 'a red wine', 'redw', 'red wines', 5]],
  ['matches', 'aba', ['ABA'], ['ababa', '']],
  ['matches', 'ab%ba', ['abba', 'ab ba'], ['aba']],
  ['not_matches', 'red%', ['white', 5], ['red']],
  ['constructor', undefined, [], ['', 'a', []]],
])('%s %s', (operator, operand, fits, failing) => {
  // Filtering keeps the values that went the wrong way, so a failure lists them.
  expect(fits.filter((value) => !conditionHolds(value, operator, operand))).toEqual([]);
  expect(failing.filter((value) => conditionHolds(value, operator, operand))).toEqual([]);
});

it('joins the conditions of a field, and shows or hides it by them', () => {
  // The lookup below answers 'x' for any id, so this condition holds and its is_empty twin fails.
  const filled = { condition_field_subject: 'a', condition_operator: 'not_empty' };
  const empty = { ...filled, condition_operator: 'is_empty' };
  const isShown = (condition_type: string, list_operator: string | undefined, condition_list?: (typeof filled)[]) =>
    isFieldShown(
      { id: 'b', type: 'text', has_condition: true, condition_type, list_operator, condition_list },
      () => 'x',
    );

  expect(isShown('show_if', 'and', [filled, empty])).toBe(false);
  expect(isShown('show_if', 'or', [filled, empty])).toBe(true);
  // A missing list operator joins as 'and' does.
  expect(isShown('show_if', undefined, [filled, empty])).toBe(false);
  // The joined conditions hold, and hide_if turns that into hidden.
  expect(isShown('hide_if', 'or', [filled, empty])).toBe(false);
  // No list gives no answers, and 'or' needs a true one.
  expect(isShown('show_if', 'or')).toBe(false);
  // 'and' needs only that no answer is false, so an empty list holds.
  expect(isShown('show_if', 'and', [])).toBe(true);
  expect(isFieldShown({ id: 'b', type: 'text', has_condition: 0, condition_list: [empty] }, () => 'x')).toBe(true);
});
