/*
 * Draws SVG markup for pictures asked for by name: word marks of makers, signs of shelves, banners
 * of product groups and a shop front. The two exported functions return either a whole drawing or
 * undefined, which tells the caller that the name has none. Bottles come from the product drawings
 * and are set into the same SVG by rewriting their size attributes. Nothing is kept between calls.
 */
import { pictureNamed } from '../products/shelf';
import { productPicture } from '../art';
import { PRODUCT_GROUPS } from '../products/groups-and-brands';

/**
 * The ampersand has to go first, or the one in a fresh &lt; would be escaped again. Single quotes
 * stay as they are, so attributes that take this text need double quotes.
 */
const escapeText = (text: string): string => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/"/g, '&quot;');

/**
 * Turns orrowby-estate into Orrowby Estate. A doubled hyphen gives an empty word, which the
 * fallback for its first letter lets through.
 */
const inWords = (slug: string): string =>
  slug
    .split('-')
    .map((word) => (word[0]?.toUpperCase() ?? '') + word.slice(1))
    .join(' ');

const SERIF = "Georgia, 'Times New Roman', serif";

/** A maker's name set as a plain word mark; `mark` is the small sign of the browser tab. */
export const brandMark = (name: string): string | undefined => {
  // Small letters and hyphens only, 40 at most; a name with a digit or a capital has no drawing.
  if (!/^[a-z-]{1,40}$/.test(name)) return undefined;
  // This name fits the pattern above too, so it must be caught before it is set as a word.
  if (name === 'mark') {
    return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32"><rect width="32" height="32" rx="7" fill="#7a1f3d"/><path d="M13 6h6v6c3 2 4 4 4 7v5a2 2 0 0 1-2 2H11a2 2 0 0 1-2-2v-5c0-3 1-5 4-7Z" fill="#fff"/></svg>`;
  }
  const text = escapeText(inWords(name));
  // The text is stretched or squeezed to 15 units a letter, whatever font the browser has. Orrowby
  // Estate has 14 letters and gets 210; from 18 letters on the limit of 270 holds, which leaves 45
  // units at either side.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 360 120" role="img" aria-label="${text}"><path d="M40 30h280M40 92h280" stroke="#7a1f3d" stroke-width="1.500"/><text x="180" y="71" text-anchor="middle" font-family="${SERIF}" font-size="30" fill="#1d1d24" textLength="${Math.min(270, text.length * 15)}" lengthAdjust="spacingAndGlyphs">${text}</text></svg>`;
};

/**
 * Dark and light end of the gradient by group slug. A group without an entry here gets the default
 * pair in bannerPicture.
 */
const GROUNDS: Readonly<Record<string, readonly [string, string]>> = {
  peated: ['#2f3a40', '#7d5a3a'],
  'island-malts': ['#17404a', '#5c8a8f'],
  'cellar-list': ['#561229', '#a14a5f'],
  'winter-warmers': ['#5a2a12', '#c07a35'],
};

/** Drawn into the picture itself: a browser takes long over pictures within pictures. */
const bottles = (ids: readonly string[], left: number, height: number): string =>
  ids
    .flatMap((id, index) => {
      // An unknown id draws nothing, but its index still counts, so its place in the row stays
      // empty.
      const spec = pictureNamed(id);
      if (!spec) return [];
      const width = height * 0.75;
      // Each bottle starts 0.62 of a width after the one before, so they overlap. At height 300 a
      // bottle is 225 wide, and three from 90 stand at 90, 229.5 and 369.
      const place = `x="${left + index * width * 0.62}" y="${height * 0.04}" width="${width}" height="${height}"`;
      // Only the first pair of sizes is replaced, which has to be that of the outer element. It
      // must have whole numbers with the height right after the width, or the bottle gets no
      // place.
      return productPicture(spec).replace(/width="\d+" height="\d+"/, place);
    })
    .join('');

/** A shop front with its awning and two windows, for lists of stores. */
const SHOP_FRONT = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 180"><path fill="#e9e1d8" d="M0 0h240v180H0z"/><path fill="#561229" d="M16 34h208v146H16z"/><path fill="#fff" d="M16 34h26v34a13 13 0 0 1-26 0zm52 0h26v34a13 13 0 0 1-26 0zm52 0h26v34a13 13 0 0 1-26 0zm52 0h26v34a13 13 0 0 1-26 0z"/><path fill="#a14a5f" d="M42 34h26v34a13 13 0 0 1-26 0zm52 0h26v34a13 13 0 0 1-26 0zm52 0h26v34a13 13 0 0 1-26 0zm52 0h26v34a13 13 0 0 1-26 0z"/><path fill="#f7e3b4" d="M30 92h58v62H30zm122 0h58v62h-58z"/><path fill="#e9e1d8" d="M98 92h44v88H98z"/><path fill="#5c8a8f" d="M105 99h30v46h-30z"/></svg>`;

/**
 * The keys are what follows shelf- in the name of a banner. Names are plain text here and get
 * escaped when drawn.
 */
const SHELVES: Readonly<Record<string, readonly [name: string, bottle: string]>> = {
  wine: ['Wine', '6101'],
  spirits: ['Spirits', '6211'],
  beer: ['Beer & Cider', '6304'],
  gifts: ['Gifts', '6402'],
};

/** The sign of a shelf, with one bottle that stands there. Phones get larger letters. */
const shelfSign = ([name, bottle]: (typeof SHELVES)[string], isPhone: boolean): string => {
  // Width and height of the sign, where the bottle and the text begin, and the size of the
  // letters.
  const [width, height, bottleAt, textAt, size] = isPhone ? [240, 100, 2, 74, 24] : [400, 136, 28, 140, 31];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" role="img" aria-label="${escapeText(name)}"><path fill="#f6f2ee" d="M0 0h${width}v${height}H0z"/>${bottles([bottle], bottleAt, height * 0.92)}<text x="${textAt}" y="${height / 2 + size / 3}" font-family="${SERIF}" font-size="${size}" fill="#1d1d24">${escapeText(name)}</text></svg>`;
};

/** The banner of a product group: its name, a line and a few of its bottles. Phones get a squarer one, tables no words. */
export const bannerPicture = (name: string): string | undefined => {
  if (name === 'storefront') return SHOP_FRONT;
  const isPhone = name.endsWith('-phone');
  const isTable = name.endsWith('-table');
  // So peated-phone and peated-table both look up the group peated.
  const slug = name.replace(/-(phone|table)$/, '');
  // For shelf-wine-phone the slug is shelf-wine and the key wine. An unknown shelf falls through
  // to the groups.
  const shelf = slug.startsWith('shelf-') && SHELVES[slug.slice(6)];
  if (shelf) return shelfSign(shelf, isPhone);
  const group = PRODUCT_GROUPS.find((candidate) => candidate.group_name_slug === slug);
  if (!group) return undefined;
  const [dark, light] = GROUNDS[slug] ?? ['#561229', '#a14a5f'];
  const [width, height] = isPhone ? [800, 400] : [1200, 300];
  const ground = `<defs><linearGradient id="ground" x2="1" y2="0.4"><stop stop-color="${dark}"/><stop offset="1" stop-color="${light}"/></linearGradient></defs>
<rect width="100%" height="100%" fill="url(#ground)"/>`;
  // Returns before the texts are made; three bottles at height 300 fill the 600 units.
  if (isTable) {
    return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 600 300">${ground}${bottles(group.product_ids.slice(0, 3), 90, 300)}</svg>`;
  }
  // Beside the arrows of a slider, which phones don't have.
  const left = isPhone ? 40 : 100;
  // First paragraph, without tags, then its first sentence without the full stop: the Peated group
  // gives "Whiskies that remember the fire". Phones cut it again at the first comma, so "Salt,
  // smoke and patience from small islands" becomes "Salt".
  const line =
    group.group_description
      .split('</p>')[0]!
      .replace(/<[^>]*>/g, '')
      .split('. ')[0]
      ?.replace(/\.$/, '') ?? '';
  // Later elements are painted over earlier ones, so the ground comes first and the words last.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" role="img" aria-label="${escapeText(group.group_name)}">
${ground}
${bottles(group.product_ids.slice(0, isPhone ? 2 : 3), isPhone ? 400 : 700, height)}
<text x="${left}" y="${height / 2 - 6}" font-family="${SERIF}" font-size="${isPhone ? 58 : 54}" fill="#fff">${escapeText(group.group_name)}</text>
<text x="${left + 2}" y="${height / 2 + 34}" font-family="system-ui, sans-serif" font-size="${isPhone ? 26 : 21}" fill="#fff">${escapeText(isPhone ? (line.split(', ')[0] ?? '') : line)}</text>
</svg>`;
};
