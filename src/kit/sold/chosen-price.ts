/** A price in whole dollars that lies within the limits. Nothing for no text, null for what can't be bought. */
export function chosenPrice(text: string, minPrice: number, maxPrice: number): number | null | undefined {
  const plain = text.trim().replace(/^\$/, '');
  if (!plain) return undefined;
  const price = /^(\d+|\d{1,3}(,\d{3})+)$/.test(plain) ? Number(plain.replaceAll(',', '')) : NaN;
  return price >= minPrice && price <= maxPrice ? price : null;
}
