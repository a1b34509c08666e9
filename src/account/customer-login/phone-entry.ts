/** For fields: ten digits in groups of three, three and four, with or without a leading 1, also as we print them. */
export const PHONE_PATTERN = String.raw`(\+?1)?[\-. ]?(\d{3}|\(\d{3}\))[\-. ]?\d{3}[\-. ]?\d{4}`;

/** The number as the server takes it, which knows no brackets. */
export const phoneIn = (text: string): string => text.replace(/[()+]/g, '').trim();
