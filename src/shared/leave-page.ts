const ALLOWED = new Set(['http:', 'https:', 'mailto:', 'tel:', 'sms:']);

/**
 * The absolute form of an address that came from a server, a message or a page's own address, or nothing when opening
 * it could run script in this page.
 */
export function safeAddress(address: unknown, base: string = document.baseURI): string | undefined {
  if (typeof address !== 'string' && !(address instanceof URL)) return undefined;
  try {
    const url = new URL(address, base);
    return ALLOWED.has(url.protocol) ? url.href : undefined;
  } catch {
    return undefined;
  }
}

/** Every way out of the page goes through here. Says whether the address could be opened. */
export function leavePage(address: unknown, options: { newWindow?: boolean; replace?: boolean } = {}): boolean {
  const target = safeAddress(address);
  if (!target) return false;
  if (options.newWindow) window.open(target, '_blank', 'noopener');
  else if (options.replace) window.location.replace(target);
  else window.location.assign(target);
  return true;
}
