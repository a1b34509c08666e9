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
