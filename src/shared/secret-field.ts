const SECRET = /(^|\s)(cc-|current-password|new-password|one-time-code)/i;

/** Whether somebody signs in or pays with what he types there: it is for nobody else, and kept nowhere. */
export const holdsSecret = (field: Element): boolean =>
  field.getAttribute('type')?.toLowerCase() === 'password' || SECRET.test(field.getAttribute('autocomplete') ?? '');
