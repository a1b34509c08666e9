/*
 * The classes by which screens and merchants' pages take the store's colours. The words with "$QZ" stand for the colours
 * and are filled in when these are known.
 */
const WHITE = '$QZ-white';
const HEADER = '$QZ-header';
const SECONDARY = '$QZ-black';
const PRIMARY = '$QZ-yellow';
const ACCENT = '$QZ-main-alt';
const ACCENT_TWO = '$QZ-background-alt';

/** Classes that colour one thing. Those with "!" win over the page's own rules. */
const SINGLE: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  color: {
    'qz-secondary-color': SECONDARY,
    'qz-secondary-alt-color': ACCENT_TWO,
    'qz-primary-color': `${PRIMARY}!`,
    'qz-primary-alt-color': `${ACCENT}!`,
    'qz-primary-alt-color-hover:hover': `${ACCENT}!`,
    'qz-primary-alt-color-normal': ACCENT,
    'qz-hoverable-link:hover': `${ACCENT_TWO}!`,
    'qz-gray-color': '#ADADAD',
    'qz-white-color': `${WHITE}!`,
    'qz-header-color': HEADER,
    'qz-discount-banner-alt-color': '$QZ-discount-banner-alt',
    'qz-merchant-name-color': '$QZ-merchant-name-color',
    'products-group-section-text': PRIMARY,
    'rating-container .rating': ACCENT,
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
    'gift-modal-container .popup': SECONDARY,
    'congrats-container :is(.excess-left,.excess-right)': PRIMARY,
  },
  fill: {
    'qz-primary-fill': `${PRIMARY}!`,
    'qz-primary-fill svg': `${PRIMARY}!`,
    'qz-primary-alt-fill': `${ACCENT}!`,
    'qz-primary-alt-fill svg': `${ACCENT}!`,
  },
  'border-color': {
    'qz-primary-alt-border-color': `${ACCENT}!`,
    'qz-primary-alt-border-color-hover:hover': `${ACCENT}!`,
    'qz-border-primary': `${PRIMARY}!`,
    'qz-border-primary-alt': `${ACCENT}!`,
    'qz-border-secondary': `${SECONDARY}!`,
  },
  'accent-color': {
    'qz-checkbox input': PRIMARY,
    'qz-checkbox-alt input': ACCENT,
    'price-slider input': PRIMARY,
  },
};

const singles = (ours: boolean): string =>
  Object.entries(SINGLE)
    .flatMap(([property, classes]) =>
      Object.entries(classes)
        .filter(([name]) => name.startsWith('qz-') === ours)
        .map(([name, colour]) => `.${name}{${property}:${colour.replace('!', '!important')}}`),
    )
    .join('\n');

/** A button that is filled while it is chosen, and keeps either look when a mouse passes over it. */
const toggle = (button: string, colour: string, filledText: string, ground?: string) =>
  `${button},${button}:hover{color:${colour};border-color:${colour}${ground ? `;background:${ground}` : ''}}
${button}.active,${button}.active:hover{color:${filledText};border-color:${colour};background:${colour}}`;

const pill = (name: string, text: string, ground: string, border: string) =>
  `.${name}{display:inline-block;box-sizing:border-box;height:40px;margin:12px 5px;padding:10px 20px;border:1px solid ${border};\
border-radius:30px!important;background:${ground};color:${text};font-family:inherit;font-size:1rem;font-weight:400;line-height:1!important;\
text-align:center;white-space:nowrap;user-select:none;cursor:pointer;transition:all .2s}`;

const PILLS = ':is(.qz-button-solid,.qz-button-outline)';
const TABS = ':is(.gift-card-tabs,.wine-club-tabs)';
const OWN_PAGES = ':is(body[id^=ostrel],#starter,#mobile_client,store-front-search,categories-browser)';

/**
 * Older screens have classes with everyday names. On a merchant's own page, which has the hidden frame, a ".spinner" is the
 * merchant's.
 */
const OLDER_SCREENS = ':where(:root:not(:has(>body>#ostrel-widget-iframe-container)))';

/** Only pages that show such screens need these. The spinners of the elements and of the widget layer differ in colour. */
export const olderScreenRules = (spinner: string, more = ''): string => `${OLDER_SCREENS}{
${singles(false)}
${toggle('.order-type-bar button', PRIMARY, SECONDARY, SECONDARY)}
${toggle('.tip-options-container .order-type-bar button', ACCENT, WHITE, WHITE)}
.spinner svg{width:50px;height:50px;stroke:${spinner};fill:${spinner}}
.scan-button-outline{border-color:${ACCENT};color:${ACCENT}}
.chat-button{border:2px solid ${SECONDARY};background:${PRIMARY}}
.selected-merchant{border-color:${ACCENT}}
.selected-merchant .store-type-icon{color:${ACCENT}}
${TABS}{background:${SECONDARY}}
${TABS} [aria-selected=true]{border-color:${PRIMARY}}
.hr-sect:before,.hr-sect:after{background:${PRIMARY}}
.congrats-container .top-right{border-color:${PRIMARY} transparent transparent}
.congrats-container .top-left{border-color:transparent ${PRIMARY} transparent transparent}
.congrats-container .bottom-left{border-color:transparent transparent ${PRIMARY}}
.congrats-container .bottom-right{border-color:transparent transparent transparent ${PRIMARY}}
@media (pointer:fine){.buy-or-attend-button .event-button:hover{opacity:.8;box-shadow:0 3px 6px rgba(0,0,0,.16)}
.buy-or-attend-button .event-button:not(.event-button-active):hover{background:#fff!important}}
.pac-item{border-top:1px solid #ddd}
.pac-item:hover{background:#ddd;color:#000}
button.skeleton{min-width:fit-content;min-height:0;padding:0;border:0;background:none;line-height:1}
${more}}`;

/** The rules that the elements and the widget layer share. */
export const colourRules = (olderScreens = ''): string => `/* Every class that uses a colour variable belongs in this \
sheet. It is plain CSS, injected into the page. */
:where([class*=qz-]){accent-color:${ACCENT}}
${singles(true)}
button.qz-secondary-background:is(:hover,:active,:focus){background:${SECONDARY}}
button.qz-secondary-alt-background:is(:hover,:active,:focus){background:${ACCENT_TWO}}
.qz-primary-color.qz-primary-placeholder{background:transparent}
.qz-primary-color.qz-primary-placeholder::placeholder{color:${PRIMARY};opacity:.7}
.button-ostrel,.button-ostrel.activated{background:${PRIMARY};color:${SECONDARY}}
.button-ostrel-outline{border-color:${PRIMARY};color:${PRIMARY}}
.button-ostrel-outline.activated{color:${PRIMARY}!important}
.button-ostrel-alt{background:${ACCENT};color:${WHITE}}
.button-ostrel-alt:hover{color:#ddd}
.button-ostrel-alt.activated{background:${ACCENT_TWO};color:#ddd}
.qz-btn{background:${ACCENT};color:${WHITE}!important}
.qz-btn .spinner svg{stroke:${WHITE};fill:${WHITE}}
.qz-btn-important{background:${ACCENT}!important;color:${WHITE}!important}
${toggle('.qz-toggle-button', PRIMARY, SECONDARY)}
${toggle('.qz-toggle-button-alt', ACCENT, WHITE, WHITE)}
${pill('qz-button-solid', '#fff', ACCENT, 'transparent')}
${pill('qz-button-outline', ACCENT, '#fff', ACCENT)}
${PILLS}:disabled{border-color:#ddd!important;background:#ddd!important;color:#999!important}
${PILLS}:hover:not(:disabled){transform:scale(.97)!important;opacity:.8}
.qz-spinner,.qz-spinner circle{stroke:${PRIMARY};fill:${PRIMARY}}
${olderScreens}
@media (min-width:800px){${OWN_PAGES} ::-webkit-scrollbar{width:5px;background:transparent}
${OWN_PAGES} ::-webkit-scrollbar-thumb{background:${PRIMARY}}}
.pac-container{z-index:9999999999!important}
.cdk-overlay-container{z-index:1000000000}
.cdk-dialog-container{position:relative}
.list-name-dialog-container{position:relative!important;z-index:9999;margin:auto;border-radius:8px;background:#fff;\
box-shadow:0 3px 6px #00000029}
:root{--qz-alt-main:${ACCENT}}`;
