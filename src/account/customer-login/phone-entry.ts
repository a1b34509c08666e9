/** For fields: ten digits in groups of three, three and four, with or without a leading 1, whatever stands between. */
export const PHONE_PATTERN = String.raw`\D*1?\D*\d{3}\D*\d{3}\D*\d{4}\D*`;

/** The number as the server takes it. */
export const phoneIn = (text: string): string => text.replace(/\D+/g, ' ').trim();
