/** By the field's type: what is wrong with a text that is none of that kind. */
const UNREADABLE: Readonly<Record<string, string>> = {
  email: 'Please enter a valid e-mail',
  date: 'Please enter a valid date',
  time: 'Please enter a valid time',
  'datetime-local': 'Please enter a valid date and time',
  number: 'This field must be numeric',
  color: 'Please enter a valid color',
  range: 'Please enter a valid range',
  month: 'Please enter a valid month',
  url: 'Please enter a valid URL',
};

/** By the field's type: how its limits are named. */
const LIMITS: Readonly<Record<string, readonly [below: string, above: string]>> = {
  time: ['The time provided should after', 'The time provided should be before'],
  date: ['The date provided should be after', 'The date provided should be before'],
  number: ['The number provided should be at least', 'The number provided should be at max'],
};

/** Dates as day, month and year of two digits each; all else as it is written. */
const shownLimit = (limit: string): string => limit.replace(/^\d\d(\d\d)-(\d\d)-(\d\d)$/, '$3.$2.$1');

/** Why a form can't be sent with what the field holds: the first reason only, and nothing when there is none. */
export function validationMessage(field: HTMLInputElement, isUnlikeOther = false): string {
  const { validity, type, min, max, minLength, maxLength } = field;
  if (validity.valid) return '';
  if (validity.valueMissing) return 'This field is required';
  if (validity.customError && !isUnlikeOther) return 'Not valid condition';
  if (type === 'email' && validity.typeMismatch) return UNREADABLE['email']!;
  // Its title says what a pattern asks for.
  if (validity.patternMismatch) return field.title || 'Invalid input format';
  if (validity.typeMismatch || validity.badInput) return UNREADABLE[type] ?? '';
  if (validity.tooShort) return `Please use at least ${minLength} characters`;
  if (validity.tooLong) return `Please do not exceed ${maxLength} characters`;
  if (isUnlikeOther) return `The ${type === 'password' ? 'passwords' : 'values'} should match`;
  const [below, above] = LIMITS[type] ?? [];
  if (validity.rangeUnderflow && below) return `${below} ${shownLimit(min)}`;
  if (validity.rangeOverflow && above) return `${above} ${shownLimit(max)}`;
  return '';
}
