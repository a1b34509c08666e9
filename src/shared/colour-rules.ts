/*
 * The classes by which screens and merchants' pages take the store's colours. The words with "$QZ" stand for the colours
 * and are filled in when these are known.
 */
const WHITE = '$QZ-white';
/**
 * colours.ts derives the same spelling from its keys, `qz_header` becoming `$QZ-header`, and swaps
 * it in by plain text replacement. So no such word may be the beginning of another: a `$QZ-main`
 * would also hit the front of `$QZ-main-alt`. A word without a key stays in the sheet, and the
 * browser drops its declaration.
 */
const HEADER = '$QZ-header';
const SECONDARY = '$QZ-black';
const PRIMARY = '$QZ-yellow';
const ACCENT = '$QZ-main-alt';
const ACCENT_TWO = '$QZ-background-alt';
/** What is white, as long as it can be read there. */
const ON_PRIMARY = '$QZ-on-yellow';
/**
 * Worked out anew at each update from the accent and `qz_white`, so it follows the accent without
 * the server naming it.
 */
const ON_ACCENT = '$QZ-on-main-alt';
/** The accent itself, as long as it can be read on white. */
const ACCENT_WORDS = '$QZ-alt-on-white';
/** The accent as well, and the page's own ink where that is too pale. */
const ACCENT_OR_INK = `var(--qz-alt-words,${ACCENT})`;

/** Classes that colour one thing. Those with "!" win over the page's own rules. */
const SINGLE: ColouredClasses = {
  color: {
    'qz-secondary-color': SECONDARY,
    'qz-secondary-alt-color': ACCENT_TWO,
    'qz-primary-color': `${PRIMARY}!`,
    'qz-primary-alt-color': `${ACCENT_OR_INK}!`,
    'qz-primary-alt-color-hover:hover': `${ACCENT_OR_INK}!`,
    'qz-primary-alt-color-normal': ACCENT_OR_INK,
    'qz-hoverable-link:hover': `${ACCENT_TWO}!`,
    'qz-gray-color': '#ADADAD',
    'qz-white-color': `${WHITE}!`,
    'qz-header-color': HEADER,
    'qz-discount-banner-alt-color': '$QZ-discount-banner-alt',
    'qz-merchant-name-color': '$QZ-merchant-name-color',
  },
  background: {
    'qz-secondary-background': SECONDARY,
    'qz-secondary-alt-background': ACCENT_TWO,
    'qz-primary-background': PRIMARY,
    'qz-primary-alt-background': `${ACCENT}!`,
    'qz-primary-alt-transparent-background': '$QZ-transparent-main-alt!',
    'qz-white-background': `${WHITE}!`,
    'qz-white-background-important': `${WHITE}!`,
    'qz-header-background': HEADER,
  },
  fill: {
    'qz-primary-fill': `${PRIMARY}!`,
    'qz-primary-fill svg': `${PRIMARY}!`,
    'qz-primary-alt-fill': `${ACCENT}!`,
    'qz-primary-alt-fill svg': `${ACCENT}!`,
  },
  'border-color': {
    'qz-primary-alt-border-color': `${ACCENT_OR_INK}!`,
    'qz-primary-alt-border-color-hover:hover': `${ACCENT_OR_INK}!`,
    'qz-border-primary': `${PRIMARY}!`,
    'qz-border-primary-alt': `${ACCENT_OR_INK}!`,
    'qz-border-secondary': `${SECONDARY}!`,
  },
  'accent-color': {
    'qz-checkbox input': PRIMARY,
    'qz-checkbox-alt input': ACCENT,
  },
};

/**
 * CSS property, then class, then colour. A class key is written without its leading dot and may go
 * on with a pseudo-class or a descendant, but a comma list would get the dot on its first part
 * only.
 */
type ColouredClasses = Readonly<Record<string, Readonly<Record<string, string>>>>;

/**
 * Writes one rule per entry, in the order of the table, so of two equally strong rules the later
 * one wins. `qz-primary-fill svg` under `fill` becomes `.qz-primary-fill
 * svg{fill:$QZ-yellow!important}`; the placeholder is still in it.
 */
const singles = (coloured: ColouredClasses): string =>
  Object.entries(coloured)
    .flatMap(([property, classes]) =>
      Object.entries(classes).map(([name, colour]) => `.${name}{${property}:${colour.replace('!', '!important')}}`),
    )
    .join('\n');

/** A button that is filled while it is chosen, and keeps either look when a mouse passes over it. */
const toggle = (button: string, colour: string, filledText: string, ground?: string) =>
  `${button},${button}:hover{color:${colour};border-color:${colour}${ground ? `;background:${ground}` : ''}}
${button}.active,${button}.active:hover{color:${filledText};border-color:${colour};background:${colour}}`;

/**
 * The hover rule repeats ground and text because a page's own `button:hover` would otherwise
 * recolour the pill. `:where` adds no weight, so `html body` and `:hover` make it just stronger
 * than that rule, while page rules with two classes still win. Height includes padding and border:
 * 40px less 20px and 2px leaves 18px for the text.
 */
const pill = (name: string, text: string, ground: string, border: string) =>
  `.${name}{display:inline-block;box-sizing:border-box;height:40px;margin:12px 5px;padding:10px 20px;border:1px solid ${border};\
border-radius:30px!important;background:${ground};color:${text};font-family:inherit;font-size:var(--qz-text-2);font-weight:400;line-height:1!important;\
text-align:center;white-space:nowrap;-webkit-user-select:none;user-select:none;cursor:pointer;transition:all .2s}
html body :where(.${name}):hover{background:${ground};color:${text}}`;

/**
 * A further pill has to be named here too, or it gets neither the disabled look nor the hover
 * effect. The disabled colours need their `!important`, since a disabled button can still be
 * hovered and `pill` colours that state as well.
 */
const PILLS = ':is(.qz-button-solid,.qz-button-outline)';
/**
 * Only scrollbars inside these places are restyled, so other pages keep theirs. `:is` weighs as
 * much as its strongest entry, here an id, whichever entry matches.
 */
const OWN_PAGES = ':is(body[id^=ostrel],#starter,#mobile_client,store-front-search,categories-browser)';

/** The rules that the elements and the widget layer share. */
export const colourRules = (): string => `/* Every class that uses a colour variable belongs in this \
sheet. It is plain CSS, injected into the page. */
:where([class*=qz-]){accent-color:${ACCENT}}
${singles(SINGLE)}
.qz-primary-alt-background.qz-white-color{color:${ON_ACCENT}!important}
.qz-header-background .qz-primary-color{color:$QZ-on-header!important}
.qz-primary-alt-background.qz-discount-banner-alt-color{color:$QZ-banner-on-main-alt}
button.qz-secondary-background:is(:hover,:active,:focus){background:${SECONDARY}}
button.qz-secondary-alt-background:is(:hover,:active,:focus){background:${ACCENT_TWO}}
.qz-primary-color.qz-primary-placeholder{background:transparent}
.qz-primary-color.qz-primary-placeholder::placeholder{color:${PRIMARY};opacity:.7}
.button-ostrel,.button-ostrel.activated{background:${PRIMARY};color:${ON_PRIMARY}}
.button-ostrel-outline{border-color:${PRIMARY};color:${PRIMARY}}
.button-ostrel-outline.activated{color:${PRIMARY}!important}
.button-ostrel-alt{background:${ACCENT};color:${ON_ACCENT}}
.button-ostrel-alt:hover{color:$QZ-touched-on-main-alt}
.button-ostrel-alt.activated{background:${ACCENT_TWO};color:$QZ-touched-on-background-alt}
.qz-btn{background:${ACCENT};color:${ON_ACCENT}!important}
.qz-btn .spinner svg{stroke:${ON_ACCENT};fill:${ON_ACCENT}}
.qz-btn-important{background:${ACCENT}!important;color:${ON_ACCENT}!important}
${toggle('.qz-toggle-button', PRIMARY, ON_PRIMARY)}
${toggle('.qz-toggle-button-alt', ACCENT, ON_ACCENT, WHITE)}
${pill('qz-button-solid', ON_ACCENT, ACCENT, 'var(--qz-alt-words,transparent)')}
${pill('qz-button-outline', ACCENT_WORDS, '#fff', ACCENT_OR_INK)}
${PILLS}:disabled{border-color:#ddd!important;background:#ddd!important;color:#999!important}
@media (hover:hover){${PILLS}:hover:not(:disabled){transform:scale(.97)!important;opacity:.8}}
.qz-spinner,.qz-spinner circle{stroke:${PRIMARY};fill:${PRIMARY}}
@media (min-width:800px){${OWN_PAGES} ::-webkit-scrollbar{width:5px;background:transparent}
${OWN_PAGES} ::-webkit-scrollbar-thumb{background:${PRIMARY}}}
.pac-container{z-index:9999999999!important}
.cdk-overlay-container{z-index:1000000000}
.cdk-dialog-container{position:relative}
.list-name-dialog-container{position:relative!important;z-index:9999;margin:auto;border-radius:8px;background:#fff;\
box-shadow:0 3px 6px #00000029}
:root{--qz-alt-main:${ACCENT}}`;
