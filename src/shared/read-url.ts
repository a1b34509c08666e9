/** An address in its parts; nothing when it is none. Phones in use lack the browser's own call for this. */
export function readUrl(address: string | URL, base?: string): URL | undefined {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}
