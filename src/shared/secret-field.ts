const SECRET = /(^|\s)(cc-|current-password|new-password|one-time-code)/i;

/**
 * Whether somebody signs in or pays with what he types there: it is for nobody else, and kept nowhere. What browsers have
 * no word for, or shall not fill in, bears the attribute `qz-secret`.
 */
export const holdsSecret = (field: Element): boolean =>
  field.getAttribute('type')?.toLowerCase() === 'password' ||
  SECRET.test(field.getAttribute('autocomplete') ?? '') ||
  field.closest('[qz-secret]') !== null;
