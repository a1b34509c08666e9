/** For the `pattern` of a field for addresses: browsers also take "jane@studio" for one. */
export const EMAIL_PATTERN = String.raw`.+@.+\..+`;

/** Whether mail can go there, by the browser's own rule. */
export const isEmail = (text: string): boolean =>
  Object.assign(document.createElement('input'), {
    type: 'email',
    required: true,
    pattern: EMAIL_PATTERN,
    value: text,
  }).validity.valid;
