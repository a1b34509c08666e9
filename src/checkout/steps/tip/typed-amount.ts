/** A typed amount in dollars, with a comma or a point for the cents. Nothing when it is none. */
export function typedAmount(text: string): number | undefined {
  const plain = text.trim().replace(',', '.');
  return /^(\d{0,4}|\d{0,4}\.\d{0,2})$/.test(plain) ? Number(plain === '.' ? 0 : plain) : undefined;
}
