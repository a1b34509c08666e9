import type { FormField } from '../../core/rest/answers/form-answers';

export type Operand = string | number | null | undefined;
type Test = (value: unknown, operand: Operand) => boolean;

const textOf = (operand: Operand) => String(operand ?? '');

/** A test of texts. Whatever is none fails it. */
const ofText =
  (test: (text: string, operand: string) => boolean): Test =>
  (value, operand) =>
    typeof value === 'string' && test(value, textOf(operand));

const includes: Test = (value, operand) =>
  Array.isArray(value) ? value.includes(operand) : ofText((text, piece) => text.includes(piece))(value, operand);

/** Only texts and lists can hold something: a number, a tick and a file count as empty. */
const isEmpty: Test = (value) => !(typeof value === 'string' || Array.isArray(value)) || value.length === 0;

/**
 * The whole text, whatever its case; "%" stands for any piece. Compared piece by piece, since a pattern of the server
 * could keep a phone busy for seconds with every letter.
 */
const matches = ofText((text, pattern) => {
  const rest = text.toLowerCase();
  const [first = '', ...pieces] = pattern.toLowerCase().split('%');
  const last = pieces.pop();
  if (last === undefined) return rest === first;
  let at = first.length;
  const end = rest.length - last.length;
  if (at > end || !rest.startsWith(first) || !rest.endsWith(last)) return false;
  for (const piece of pieces) {
    const found = rest.indexOf(piece, at);
    if (found < 0 || found + piece.length > end) return false;
    at = found + piece.length;
  }
  return true;
});

const startsWith = ofText((text, piece) => text.startsWith(piece));
const endsWith = ofText((text, piece) => text.endsWith(piece));

const not =
  (test: Test): Test =>
  (value, operand) =>
    !test(value, operand);

/** Texts by their letters, as days and times want it, and everything else by number. A file is neither. */
const inOrder =
  (test: (value: number, operand: number) => boolean): Test =>
  (value, operand) =>
    test((value instanceof File ? NaN : value) as number, operand as number);

/* The language's own comparison is the rule here: a text with digits equals a number, a list the text of its items. */
/* eslint-disable eqeqeq */
const TESTS: Readonly<Record<string, Test>> = {
  eq: (value, operand) => value == operand,
  ne: (value, operand) => value != operand,
  gt: inOrder((value, operand) => value > operand),
  gte: inOrder((value, operand) => value >= operand),
  lt: inOrder((value, operand) => value < operand),
  lte: inOrder((value, operand) => value <= operand),
  includes,
  not_includes: not(includes),
  is_empty: isEmpty,
  not_empty: not(isEmpty),
  starts_with: startsWith,
  not_starts_with: not(startsWith),
  ends_with: endsWith,
  not_ends_with: not(endsWith),
  matches,
  not_matches: not(matches),
};
/* eslint-enable eqeqeq */

export const conditionHolds = (value: unknown, operator: string, operand?: Operand): boolean =>
  Object.hasOwn(TESTS, operator) && TESTS[operator]!(value, operand);

/** Whether a field is shown, by what the other fields of its form hold. */
export function isFieldShown(field: FormField, valueOf: (id: string) => unknown): boolean {
  if (!field.has_condition) return true;
  const answers = (field.condition_list ?? []).map((condition) =>
    conditionHolds(
      valueOf(condition.condition_field_subject),
      condition.condition_operator,
      condition.condition_compare_to_operand,
    ),
  );
  const holds = field.list_operator === 'or' ? answers.includes(true) : !answers.includes(false);
  return (field.condition_type === 'show_if') === holds;
}
