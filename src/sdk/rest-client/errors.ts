/** The client was called in a way that can't work; raised to the caller before anything is sent. */
export class OstrelSDKError extends Error {
  override readonly name = 'OstrelSDKError';
}

/** Refuses a value that is no text, or an empty one. */
export function validateNonEmptyString(field: string, value: unknown): asserts value is string {
  if (typeof value !== 'string' || value === '') {
    throw new OstrelSDKError(`${field} must be a non-empty string, got: ${String(value)}`);
  }
}
