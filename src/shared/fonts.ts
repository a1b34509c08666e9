import { settings } from './settings';

/** A font name that may stand in a style sheet; anything beyond plain names is dropped. */
function safeFontName(name: unknown): string | undefined {
  return typeof name === 'string' && /^[\p{L}\d\s\-_,+]+$/u.test(name) ? name : undefined;
}

export type FontSection = 'heading' | 'body';

export interface ConfigFonts {
  readonly headingFont?: string | null;
  readonly bodyFont?: string | null;
}

const FORM_STYLE = 'form-components-font-style';
const WEIGHTS = '100;200;300;400;500;600;700;800;900';

const HEADINGS = ['h1', 'h2', 'h3', 'h4', 'h5', 'h6', '.title'].map((name) => `html body ${name}`);
const CONTROLS = ['input', 'select', 'textarea', 'label', 'button', 'option'].map((name) => `html body ${name}`);

/** Outdoes the typography of component kits, whose classes contain "mat". */
const withKits = (selectors: readonly string[]) => [...selectors, ...selectors.map((one) => `${one}[class*='mat']`)];

/** Font names such as "Source Sans 3" need quotes, since no plain word of a style sheet begins with a digit. */
const quoted = (names: string) => names.replace(/[^\s,][^,]*/g, (name) => (/\b\d/.test(name) ? `"${name}"` : name));

/** Adds rules to the end of the page's head. They are written as text, never read as markup. */
export function appendStyle(id: string, rules: string): void {
  const style = document.createElement('style');
  style.id = id;
  style.textContent = rules;
  document.head.append(style);
}

const headHolds = (id: string) => document.head.querySelector(`#${id}`) !== null;

/** A store's own fonts. Each piece is a style element with a fixed id, added once and kept while the page lives. */
export const storeFonts = {
  getFormComponentsFontStyleId: (): string => FORM_STYLE,
  sectionToGoogleFontLinkId: (section: FontSection): string => `google-${section}-font-link`,
  sectionToGoogleFontStyleId: (section: FontSection): string => `google-${section}-font-style`,

  doesGoogleFontLinkOrStyleImportExist: (section: FontSection): boolean =>
    headHolds(storeFonts.sectionToGoogleFontLinkId(section)),
  doesGoogleFontStyleExist: (section: FontSection): boolean =>
    headHolds(storeFonts.sectionToGoogleFontStyleId(section)),
  doesFormComponentsFontStyleExist: (): boolean => document.getElementById(FORM_STYLE) !== null,

  /** Without a font service the page has the fonts of the device. */
  injectGoogleFontStyleImport(font: string | null | undefined, section: FontSection): void {
    const name = safeFontName(font);
    if (!name || !settings.googleFontsService) return;
    const address = `${settings.googleFontsService}/css2?family=${name}:wght@${WEIGHTS}&display=swap`;
    appendStyle(storeFonts.sectionToGoogleFontLinkId(section), `@import url('${address}');`);
  },

  injectFontStyleToSelectors(
    font: string | null | undefined,
    section: FontSection,
    selectors: readonly string[],
  ): void {
    const name = safeFontName(font);
    if (!name) return;
    appendStyle(
      storeFonts.sectionToGoogleFontStyleId(section),
      `${selectors.join(', ')}{ font-family: ${quoted(name)}; }`,
    );
  },

  injectFormComponentsFontStyle: (): void => appendStyle(FORM_STYLE, `${CONTROLS.join(', ')}{ font-family: inherit; }`),

  handleConfigFonts(fonts?: ConfigFonts | null): void {
    if (!fonts) return;
    const { headingFont, bodyFont } = fonts;
    const { doesGoogleFontLinkOrStyleImportExist: imported, doesGoogleFontStyleExist: styled } = storeFonts;
    if (!imported('heading')) storeFonts.injectGoogleFontStyleImport(headingFont, 'heading');
    if (!styled('heading')) storeFonts.injectFontStyleToSelectors(headingFont, 'heading', withKits(HEADINGS));
    if (!imported('body') && bodyFont !== headingFont) storeFonts.injectGoogleFontStyleImport(bodyFont, 'body');
    if (!styled('body')) storeFonts.injectFontStyleToSelectors(bodyFont, 'body', withKits(['html body *']));
    if (!storeFonts.doesFormComponentsFontStyleExist()) storeFonts.injectFormComponentsFontStyle();
  },
};
