import { colourRules } from '../../shared/colour-rules';
import { colourScheme } from '../../shared/colours';

/** The names are older than the colours: "black" is the background, and "yellow" the main colour. */
const DEFAULTS = {
  qz_white: 'white',
  qz_header: '#CC8A00',
  qz_black: '#FFFFFF',
  qz_yellow: '#31261D',
  qz_main_alt: '#31261D',
  qz_transparent_main_alt: 'undefined',
  qz_discount_banner_alt: '#FFFFFF',
  qz_merchant_name_color: '#31261D',
  qz_background_alt: '#CC8A00',
};

const LINKS_IN_BUTTONS = '.button-ostrel-alt a{color:$QZ-on-main-alt!important}\n';

/** The store's colours for the widgets of this window. */
export const widgetColorScheme = () => colourScheme(DEFAULTS, LINKS_IN_BUTTONS + colourRules());
