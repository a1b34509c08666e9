function hexadecimal(bytes: Uint8Array): string {
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

/** A random identifier in 8-4-4-4-12 form. It carries no version digits, and works on pages without https. */
export function generateGuid(): string {
  return hexadecimal(crypto.getRandomValues(new Uint8Array(16))).replace(
    /^(.{8})(.{4})(.{4})(.{4})(.{12})$/,
    '$1-$2-$3-$4-$5',
  );
}

let remembered: string | undefined;

/**
 * The identifier of this page, shared by all code on it, whichever part asks first. It survives a page script that
 * clears the window's members.
 */
export function pageGuid(): string {
  remembered = window.qzGuid || remembered || generateGuid();
  window.qzGuid = remembered;
  return remembered;
}
