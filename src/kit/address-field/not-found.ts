export const UNKNOWN_ZIP_CODE = "We don't know this zip code.";
export const ADDRESS_NOT_ANSWERED = 'We could not look this address up. Please try again.';

/** What is said of a typed place that is on no map. */
export const notFoundText = (typed: string): string =>
  /^\s*[\d-]+\s*$/.test(typed)
    ? UNKNOWN_ZIP_CODE
    : 'We could not find this address. Please enter it with its zip code.';
