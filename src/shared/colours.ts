import { canBeRead, wordsOn } from './legible';

/** The server's colour keys with the names that style sheets and elements know them by. */
export const COLOR_KEY_MAPPING = {
  alt_back_color: 'qz_background_alt',
  alt_color: 'qz_main_alt',
  alt_header: 'qz_header',
  background_color: 'qz_black',
  discount_banner_alt: 'qz_discount_banner_alt',
  main_color: 'qz_yellow',
  merch_name_color: 'qz_merchant_name_color',
  merchant_name_color: 'qz_merchant_name_color',
} as const;

type StoreColour = keyof typeof COLOR_KEY_MAPPING;

/** A store's colours as the server names them. */
export type StoreColours = Readonly<Partial<Record<StoreColour, string | null>>>;

/** The same for style sheets and elements. */
export type ColourScheme = Readonly<Partial<Record<(typeof COLOR_KEY_MAPPING)[StoreColour], string>>>;

/** Colours from a configuration under their scheme keys; what is no text is left out, unknown keys stay. */
export function convertColours(colours: object | null | undefined): ColourScheme | undefined {
  if (!colours) return undefined;
  const converted: Record<string, string> = {};
  for (const [key, value] of Object.entries(colours)) {
    if (value && typeof value === 'string')
      converted[Object.hasOwn(COLOR_KEY_MAPPING, key) ? COLOR_KEY_MAPPING[key as StoreColour] : key] = value;
  }
  return converted;
}

/**
 * Colours are written into style sheets: one that could end its declaration, load something or swallow the rules after it
 * is not a colour. The browser closes whatever a value leaves open, so a bracket is missing where one more still fits.
 */
export function isSafeColour(value: unknown): value is string {
  if (typeof value !== 'string' || /[;{}<@`\\"']|\/\*|url\(/i.test(value)) return false;
  return CSS.supports('color', value) && !CSS.supports('color', `${value})`);
}

/** Keys that are never given: a base colour followed by the digits of its alpha. */
export const COLOR_APPENDIX_MAP: Readonly<Record<string, { base_color_key: string; color_appendix: string }>> = {
  qz_transparent_main_alt: { base_color_key: 'qz_main_alt', color_appendix: '2a' },
};

/** What stands on a colour of the store's, by the ground and the colour that is meant for it: keys, or colours. */
const WORDS: Readonly<Record<string, readonly [...grounds: string[], meant: string]>> = {
  qz_on_main_alt: ['qz_main_alt', 'qz_white'],
  qz_touched_on_main_alt: ['qz_main_alt', '#ddd'],
  qz_banner_on_main_alt: ['qz_main_alt', 'qz_discount_banner_alt'],
  qz_on_header: ['qz_header', 'qz_yellow'],
  qz_on_yellow: ['qz_yellow', 'qz_black'],
  qz_touched_on_background_alt: ['qz_background_alt', '#ddd'],
  qz_alt_on_white: ['#ffffff', 'qz_main_alt'],
  // The other way round: what lies under our own words, from the darkest to the palest.
  qz_ground: ['#1d1d24', '#a35a00', 'qz_black'],
};

/** A key's colour, and the name that stands for it in the style sheet's template. */
export interface ColourVariable {
  readonly name: string;
  value: string;
}

export type ColourVariables = Record<string, ColourVariable>;

const placeholder = (key: string): string => `$QZ${key.slice(2).replace(/_/g, '-')}`;

const SHEET = 'ostrel-color-scheme';

const WHITE = '#ffffff';

/** Where the store's colour can't be read, words in it follow the ink. Panels are light, also over a dark page. */
function inkForWords(colour: string): string {
  const rule = (place: string, ground: string) =>
    `\n${place}{--qz-alt-words:${canBeRead(colour, ground) ? 'initial' : 'var(--qz-ink,#1d1d24)'}}`;
  return rule('body', groundOfPage()) + rule('.ostrel-container-background-color', WHITE);
}

/** Out of sight, because a page's rules for footers would make an empty one a bar. */
function ownFooter(): HTMLElement {
  const footer = document.body.appendChild(document.createElement('footer'));
  footer.style.display = 'none';
  return footer;
}

/** Such a page has the frame through which it talks to the shop. */
const isMerchantsPage = (): boolean => Boolean(window.ostrelWidget?.['iframe']);

/** A merchant's page that is dark says so on its body. */
const groundOfPage = (): string =>
  (isMerchantsPage() && getComputedStyle(document.body).getPropertyValue('--qz-surface').trim()) || WHITE;

/**
 * A merchant's page has rules for what comes last in its footer, and may write that anew, or the whole body: there the
 * colours stand behind both.
 */
const sheetPlace = (): HTMLElement =>
  isMerchantsPage() ? document.documentElement : (document.querySelector('footer') ?? ownFooter());

function schemeSheet(): HTMLElement {
  const known = document.getElementById(SHEET);
  if (known) return known;
  const sheet = document.createElement('style');
  sheet.id = SHEET;
  // Some pages take every style back, also the one by which rules are no text to read.
  sheet.style.display = 'none';
  return sheetPlace().appendChild(sheet);
}

/**
 * A store's colours, written into the page as one style sheet: the template filled with them, and a custom property
 * for each (`--qz-main-alt`). The elements and the widget layer have defaults and a template of their own.
 *
 * Older screens take single operations out of the record, so none of them needs it.
 */
export function colourScheme(defaults: Readonly<Record<string, string>>, template: string) {
  const getDefaultColors = (): ColourVariables =>
    Object.fromEntries(Object.entries(defaults).map(([key, value]) => [key, { name: placeholder(key), value }]));
  let colours = getDefaultColors();

  const getColor = (key: string): string | undefined => (Object.hasOwn(colours, key) ? colours[key]!.value : undefined);

  const take = (key: string, value: unknown): void => {
    if (!Object.hasOwn(colours, key)) console.error('Got an unknown color key', key);
    else if (isSafeColour(value)) colours[key]!.value = value;
    else if (value !== undefined) console.error(`The color for ${key} was not taken over: it is no color`, value);
  };

  const update = (given?: object | null): void => {
    for (const [key, value] of Object.entries(given ?? {})) if (key !== 'id') take(key, value);
    for (const [key, { base_color_key, color_appendix }] of Object.entries(COLOR_APPENDIX_MAP)) {
      colours[key]!.value = colours[base_color_key]!.value + color_appendix;
    }
    const shown = Object.entries(colours).map(([key, { value }]) => [key, value] as const);
    const fitting = (meant: string, ground: string) => wordsOn(getColor(ground) ?? ground, getColor(meant) ?? meant);
    const words = Object.entries(WORDS).map(([key, row]) => [key, row.reduceRight(fitting)] as const);
    let rules = template;
    let properties = '';
    for (const [key, value] of [...shown, ...words]) {
      rules = rules.replaceAll(placeholder(key), () => value);
      properties += ` --${key.replace(/_/g, '-')}: ${value};\n`;
    }
    schemeSheet().textContent = `${rules}\n:root {\n${properties}}${inkForWords(getColor('qz_main_alt') ?? '')}`;
  };

  return {
    getDefaultColors,
    convertColorScheme: convertColours,
    getColor,
    update,

    updateFromConfig(given?: object | null) {
      const converted = convertColours(given);
      update(converted);
      return converted;
    },

    getColorScheme: (): Record<string, string> =>
      Object.fromEntries(Object.entries(colours).map(([key, { value }]) => [key, value])),

    /** The page keeps its colours until the next update. */
    resetColorScheme(): void {
      colours = getDefaultColors();
    },
  };
}
