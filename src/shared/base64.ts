/** Base64 of any text. The browser's own function takes single bytes only and refuses most names. */
export const base64 = (text: string): string =>
  btoa(Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte)).join(''));
