import { ACCENT, PRIMARY, SECONDARY, WHITE, singles, toggle } from './colour-rules';

const SINGLE = {
  color: { 'products-group-section-text': PRIMARY, 'rating-container .rating': ACCENT },
  background: {
    'gift-modal-container .popup': SECONDARY,
    'congrats-container :is(.excess-left,.excess-right)': PRIMARY,
  },
  'accent-color': { 'price-slider input': PRIMARY },
};
const TABS = ':is(.gift-card-tabs,.wine-club-tabs)';

/**
 * Older screens have classes with everyday names. On a merchant's own page, which has the hidden frame, a ".spinner" is the
 * merchant's.
 */
const OLDER_SCREENS = ':where(:root:not(:has(>body>#ostrel-widget-iframe-container)))';

/** Only pages that show such screens need these. The spinners of the elements and of the widget layer differ in colour. */
export const olderScreenRules = (spinner: string, more = ''): string => `${OLDER_SCREENS}{
${singles(SINGLE)}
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
