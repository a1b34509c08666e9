/** For fields: ten digits in groups of three, three and four, with or without a leading 1. */
export const PHONE_PATTERN = String.raw`1?[\-. ]?\d{3}[\-. ]?\d{3}[\-. ]?\d{4}`;
