import { colourRules } from '../../shared/colour-rules';
import { colourScheme } from '../../shared/colours';

const DEFAULTS = {
  qz_white: 'white',
  qz_header: '#fff',
  qz_black: '#f6f6f6',
  qz_yellow: '#000',
  qz_main_alt: '#444',
  qz_transparent_main_alt: 'undefined',
  qz_discount_banner_alt: '#fff',
  qz_merchant_name_color: '#777',
  qz_background_alt: '#222',
};

export const COLOR_SCHEME_STYLE_SHEET = colourRules();

/** The store's colours on this page. All elements take them from the style sheet that this writes. */
export const ElementColorScheme = {
  ...colourScheme(DEFAULTS, COLOR_SCHEME_STYLE_SHEET),

  /** The opposite of a colour given in numbers, such as "rgb(20, 30, 40)". */
  invert(colour: string): string {
    const [red, green, blue] = Array.from(colour.matchAll(/\d+/g), ([part]) => 255 - Number(part));
    return `rgb(${red}, ${green}, ${blue})`;
  },
};
