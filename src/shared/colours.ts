/** The server's colour keys with the names that style sheets and elements know them by. */
export const COLOR_KEY_MAPPING: Readonly<Record<string, string>> = {
  alt_back_color: 'qz_background_alt',
  alt_color: 'qz_main_alt',
  alt_header: 'qz_header',
  background_color: 'qz_black',
  discount_banner_alt: 'qz_discount_banner_alt',
  main_color: 'qz_yellow',
  merch_name_color: 'qz_merchant_name_color',
  merchant_name_color: 'qz_merchant_name_color',
};

/** Colours from a configuration under their scheme keys; empty ones are left out, unknown keys stay. */
export function convertColours(colours: Readonly<Record<string, unknown>> | null | undefined) {
  if (!colours) return undefined;
  const converted: Record<string, string> = {};
  for (const [key, value] of Object.entries(colours)) {
    if (value) converted[Object.hasOwn(COLOR_KEY_MAPPING, key) ? COLOR_KEY_MAPPING[key]! : key] = String(value);
  }
  return converted;
}

/** Colours are written into style sheets: one that could end its declaration or load something is not a colour. */
export function isSafeColour(value: unknown): value is string {
  return typeof value === 'string' && !/[;{}<@`\\]|\/\*|url\(/i.test(value);
}
