const UNKNOWN = 'Something went wrong. Please try again later.';
/** What a shopper reads after a request that nobody answered. */
export const NO_ANSWER = "We can't reach the store right now. Please check your connection and try again.";

interface FailureRecord {
  readonly description?: unknown;
  readonly message?: unknown;
  readonly status?: unknown;
  readonly responseJSON?: { readonly description?: unknown };
}

/** How browsers, and the loader of the phone app, say that a part of the program did not arrive. */
const MISSING_CODE = /dynamically imported|module script|SystemJS/;

/** An answer that could not be read, though its status meant success, would puzzle everybody. */
const PUZZLING = /^Request failed with status 2/;

const readable = (value: unknown): value is string =>
  typeof value === 'string' && value.trim() !== '' && !PUZZLING.test(value);

/** Turns whatever a failed call gave into a sentence that a customer can read. */
export function errorText(failure: unknown): string {
  if (readable(failure)) return failure;
  if (failure instanceof Error && MISSING_CODE.test(failure.message)) return NO_ANSWER;
  // A mistake in the program, or a request that the browser gave up: its text is for developers.
  if (typeof failure !== 'object' || failure === null || failure instanceof TypeError) return UNKNOWN;
  const { responseJSON, description, message, status } = failure as FailureRecord;
  if (readable(responseJSON?.description)) return responseJSON.description;
  if (readable(description)) return description;
  if (status === 0) return NO_ANSWER;
  return readable(message) ? message : UNKNOWN;
}
