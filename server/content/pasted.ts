import { ASSETS } from '../assets';

const CITIES = [
  'Ellery Harbor',
  'Orchard Hill',
  'Mill Street',
  'By the case',
  'Half case',
  'Single bottle',
  'For members',
];

const rows = [
  ['Orrowby Estate Pinot Noir', 24, 23, 25, 264, 138, 26, 22],
  ['Sablewick Single Barrel', 58, 58, 59, 640, 330, 62, 54],
  ['Fenwhistle Harbor Lager', 14, 13, 14, 150, 78, 15, 12],
] as const;

/** What people paste into any text of theirs: as wide as it was drawn, whatever the page can show. */
export const FLYER = `<p><img src="${ASSETS}/pictures/banners/winter-warmers.svg" width="1600" height="400" alt="Winter warmers, from Friday on"></p>`;

/** Set for a large screen, on a ground of its own. */
export const PRICE_TABLE = `<table width="1400" cellpadding="10" style="background: #1d1d24; color: #f6f2ee; white-space: nowrap">
  <tr><th align="left">Bottle</th>${CITIES.map((city) => `<th>${city}</th>`).join('')}</tr>
  ${rows.map(([name, ...prices]) => `<tr><td>${name}</td>${prices.map((price) => `<td align="center">$${price}</td>`).join('')}</tr>`).join('')}
</table>`;

export const PASTED = FLYER + PRICE_TABLE;

const picture = (name: string, style: string, alt = '') =>
  `<img src="${ASSETS}/pictures/${name}.svg" alt="${alt}" style="${style}">`;

/** The code that film sites hand out: the padding gives the box the shape of the film, which lies over it. */
export const FILM = `<div style="padding:56.25% 0 0 0;position:relative;"><iframe src="https://films.example/harbor-tasting" style="position:absolute;top:0;left:0;width:100%;height:100%;" frameborder="0" allowfullscreen title="Last week’s tasting"></iframe></div>`;

/** The usual way from one edge of the window to the other, out of whatever column the text stands in. */
const BAND = `<div style="width: 100vw; position: relative; left: 50%; margin-left: -50vw; background: #1d1d24; color: #f6f2ee; padding: 24px 0; text-align: center">Free tasting on <b>Thursdays</b></div>`;

/** What editors lay out themselves: words over a picture and an award, words beside a bottle, pictures in a row. */
export const LAID_OUT = `<p><a href="#bottle">Straight to the bottle of the week</a></p>
  <div style="position: relative; text-align: center">
    ${picture('banners/winter-warmers', 'display: block; width: 100%; min-height: 160px; object-fit: cover')}
    <div style="position: absolute; right: 12px; bottom: 12px; color: #fff; font-size: 22px; font-weight: bold; text-shadow: 0 1px 4px #000">Summer sale, 20% off</div>
  </div>
  <div style="display: flex; gap: 8px">${['winter-warmers', 'peated', 'island-malts'].map((name) => picture(`banners/${name}`, '')).join('')}</div>
  ${FILM}
  ${BAND}
  <p>${picture('products/6103', 'float: left; width: 120px; margin: 0 16px 8px 0')}<b id="bottle">Bottle of the week.</b> Opened for a birthday, and gone within the hour.
    <span style="position: relative; display: inline-block">${picture('brands/mark', 'width: 48px', 'Cask Review')}<b style="position: absolute; top: 14px; left: 0; width: 100%; text-align: center; color: #fff; background: #7a1f3d">94</b></span></p>`;
