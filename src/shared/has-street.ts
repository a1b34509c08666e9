const HOUSE_NUMBER = /^#?\d+([\s/-]\d+)*[a-z]?$/i;

/** Whether an address line names a street: "12" is a house in any of them. */
export function hasStreet(line: unknown): boolean {
  const text = typeof line === 'string' ? line.trim() : '';
  return text !== '' && !HOUSE_NUMBER.test(text);
}
