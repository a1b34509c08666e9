/*
 * Draws a shop's logo and its street front as SVG from no more than a name and an accent colour.
 * Each picture makes its own Drawing, keyed by the whole spec, and adds up one string of markup in
 * which later shapes cover earlier ones. Gradients and shared bottles are registered with that
 * same Drawing, and the markup refers to them by what it returns, so they must exist before toSvg
 * is called.
 */
import { plainBottle } from './bottle';
import { colourOr, darker, Drawing, isDark, lighter, n } from './drawing';
import { FACES, setText } from './lettering';

export interface StoreSpec {
  name: string;
  accent?: string;
}

const USUAL_ACCENT = '#6d2436';

/** Round mark with a bottle and a glass, and the name beside it; on a transparent ground, 96 high. */
export function storeLogo(spec: StoreSpec): string {
  const accent = colourOr(spec.accent, USUAL_ACCENT);
  // Set before the drawing is made, since its measured width decides how wide the logo is. A light
  // accent is darkened more than a dark one, because the name has no ground of its own to stand
  // out from.
  const name = setText(spec.name, {
    width: 330,
    height: 84,
    sizes: [42, 20],
    lines: 2,
    face: FACES.serifBold,
    fill: darker(accent, isDark(accent) ? 0.2 : 0.55),
    anchor: 'start',
  });
  // The name starts at x = 108, so the extra 120 leaves 12 units free after it: a name 200.3 wide
  // gives a logo of 201 + 120 = 321.
  const drawing = new Drawing(`logo${JSON.stringify(spec)}`, Math.ceil(name.width) + 120, 96);
  const mark =
    `<circle cx="48" cy="48" r="45" fill="${accent}"/><circle cx="48" cy="48" r="40" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="1.5"/>` +
    `<path d="M33 18h8v15q0 5 4 8q3 3 3 8v24q0 3-3 3H29q-3 0-3-3V49q0-5 3-8q4-3 4-8ZM53 42h18q3 16-7 18v13h5v3H55v-3h5V60q-10-2-7-18Z" fill="#fff"/>` +
    `<path d="M26 53h22v13H26ZM54.500 49h15q0 7-7.500 8q-7-1-7.500-8" fill="${accent}"/>`;
  return drawing.toSvg(spec.name, mark + name.at(108, (96 - name.height) / 2));
}

/** The shop seen from the street: 480 by 320. */
export function storeFront(spec: StoreSpec): string {
  const accent = colourOr(spec.accent, USUAL_ACCENT);
  const drawing = new Drawing(`front${JSON.stringify(spec)}`, 480, 320);
  const wall = drawing.choose('wall', ['#e9dcc6', '#d9dfd8', '#e6d3c5', '#d8dde4']);
  const frame = darker(accent, 0.3);
  // A long name shrinks to size 12 and is then cut, so it keeps 22 units clear on each side of the
  // sign, which is 344 wide.
  const name = setText(spec.name, { width: 300, sizes: [26, 12], lines: 1, face: FACES.serifBold, fill: '#fff6e6' });
  const sky = drawing.gradient(
    [
      [0, '#dfeaf0'],
      [1, '#f7f2e8'],
    ],
    'down',
  );
  const warm = drawing.gradient(
    [
      [0, '#ffe2a6'],
      [1, '#f3b96a'],
    ],
    'down',
  );
  // The order matters here: the bottles come after the lit window but before its streak of light,
  // so they seem to stand behind the glass. The awning then covers the tops of window and door.
  return drawing.toSvg(
    spec.name,
    `<path d="M0 0H480V320H0Z" fill="${sky}"/>` +
      `<path d="M0 284H480V320H0Z" fill="#cfc9c0"/><path d="M0 284H480" stroke="#b5aea3" stroke-width="2"/>` +
      `<path d="M48 34H432V286H48Z" fill="${wall}"/><path d="M40 24H440V38H40Z" fill="${darker(wall, 0.16)}"/>` +
      `<path d="M60 268H420V286H60Z" fill="${darker(wall, 0.22)}"/>` +
      `<rect x="68" y="50" width="344" height="42" rx="3" fill="${frame}"/>${name.at(240, 71 - name.height / 2)}` +
      `<path d="M76 130H300V262H76Z" fill="${frame}"/><path d="M84 136H292V254H84Z" fill="${warm}"/>` +
      display(drawing) +
      `<path d="M84 254L150 136H186L120 254Z" fill="#fff" opacity=".16"/><path d="M188 136V254" stroke="${frame}" stroke-width="5"/>` +
      `<path d="M322 130H402V286H322Z" fill="${frame}"/><path d="M333 142H391V236H333Z" fill="${warm}"/><path d="M333 236L372 142H391V150L356 236Z" fill="#fff" opacity=".2"/>` +
      `<path d="M386 244v18" stroke="#e7c27a" stroke-width="4" stroke-linecap="round"/>` +
      awning(accent) +
      plant(440) +
      plant(311),
  );
}

function awning(accent: string): string {
  const stripes = Array.from({ length: 12 }, (_, index) => {
    // Each stripe is 28 wide at the top and 30 at its lower edge, so the awning widens from 72–408
    // to 60–420 while neighbouring stripes still share their edges.
    const [high, low] = [72 + index * 28, 60 + index * 30];
    const colour = index % 2 ? '#fbf5e9' : accent;
    return `<path d="M${high} 98H${high + 28}L${low + 30} 136a15 9 0 0 1-30 0Z" fill="${colour}"/>`;
  });
  return `<path d="M64 140H416V152H64Z" fill="#000" opacity=".14"/>${stripes.join('')}`;
}

/** Bottles on two boards in the window. */
function display(drawing: Drawing): string {
  // The position in this list is also the digit used in the rows below: 0 is the wine bottle, 1
  // the whiskey. Each is defined once and then repeated with `use`.
  const bottles = (['wine', 'whiskey'] as const).map((kind, index) => {
    const spec = { kind, name: kind, label: index ? '#22304a' : '#f4ead4', accent: index ? '#c79a4b' : '#8c2f3b' };
    return drawing.define((id) => `<g id="${id}">${plainBottle(drawing, kind, spec)}</g>`);
  });
  // Places are 22 units apart, and a space in `order` leaves one empty. The shift puts y = 756 of
  // the full-size bottle on `ground`: for 203 it is 203 - 52.92 = 150.08.
  const row = (ground: number, order: string): string =>
    [...order]
      .map((kind, index) => {
        const place = `translate(${100 + index * 22} ${n(ground - 756 * 0.07)}) scale(.07)`;
        return kind === ' ' ? '' : `<use href="#${bottles[+kind]}" transform="${place}"/>`;
      })
      .join('');
  const board = '<path d="M84 202H292v4H84ZM84 250H292v4H84Z" fill="#8a5a36"/>';
  return board + row(203, '0010 0110') + row(251, '1100 1001');
}

/**
 * The pot is painted after the leaves, so its rim at 260 hides their lower end at 262.
 */
const plant = (x: number): string =>
  `<path d="M${x} 262q-20-10-14-34q10 4 12 16q0-20 4-26q8 10 4 26q6-12 14-14q4 24-14 32Z" fill="#66804f"/>` +
  `<path d="M${x - 13} 260h30l-4 28h-22Z" fill="${lighter('#9a5b3c', 0.1)}"/>`;
