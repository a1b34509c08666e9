/*
 * Builds a wide banner as SVG text: scenery weighted to the right, then the title and a short rule
 * over it on the left. One Drawing goes through the whole call; the scene puts its gradients and
 * reusable shapes into it and returns its own markup, and toSvg joins both at the end. Two scenes
 * stand before the same dark wall, while the vines bring a light sky, and the ink of the title
 * follows from that.
 */
import { plainBottle } from './bottle';
import type { BottleKind } from './bottle-shapes';
import { colourOr, darker, Drawing, hash, isDark, lighter, mix, n } from './drawing';
import { drinkingGlass, GLASSES } from './glassware';
import { FACES, setText } from './lettering';

export interface BannerSpec {
  title: string;
  accent?: string;
  /** The scenery; by default the title chooses it. */
  kind?: 'shelves' | 'vines' | 'glasses';
}

/**
 * The scenes also write 1200 and 400 as plain numbers in their paths, so a new size means changing
 * those too.
 */
const WIDTH = 1200;
const HEIGHT = 400;

/** A wide banner: the title on the left, calm scenery on the right. */
export function bannerPicture(spec: BannerSpec): string {
  const accent = colourOr(spec.accent, '#6d2436');
  // The number comes from the title alone, so another accent leaves it as it was.
  const drawing = new Drawing(`banner${JSON.stringify(spec)}`, WIDTH, HEIGHT, hash(spec.title));
  const kind = spec.kind ?? drawing.choose('scenery', ['shelves', 'vines', 'glasses'] as const);
  const scene = { shelves, vines, glasses }[kind](drawing, accent);
  // Cream would be lost on the pale sky of the vines, so the accent itself is darkened there, and
  // a light accent more strongly.
  const ink = kind === 'vines' ? darker(accent, isDark(accent) ? 0.35 : 0.65) : '#fff6e6';
  const title = setText(spec.title, {
    width: 500,
    sizes: [66, 30],
    lines: 3,
    face: FACES.serif,
    fill: ink,
    anchor: 'start',
  });
  // Centred, then lifted by 8: a title 120 high starts at 132, and its rule lies at 274.
  const top = (HEIGHT - title.height) / 2 - 8;
  return drawing.toSvg(
    spec.title,
    `${scene}${title.at(72, top)}<path d="M74 ${n(top + title.height + 22)}h84" stroke="${ink}" stroke-width="3" opacity=".7"/>`,
  );
}

/** A wall that is dark behind the title and lit behind the things on the right. */
function wall(drawing: Drawing, accent: string): string {
  // A light accent is mixed with dark brown first, or the cream title would not stand out.
  const base = isDark(accent) ? accent : mix(accent, '#3a2016', 0.68);
  // Ends in the base colour at zero, so the ellipse shows no edge.
  const light = drawing.glow([
    [0, lighter(mix(base, '#e8a65a', 0.4), 0.12), 0.85],
    [1, base, 0],
  ]);
  return (
    `<path d="M0 0H${WIDTH}V${HEIGHT}H0Z" fill="${darker(base, 0.3)}"/>` +
    `<ellipse cx="880" cy="170" rx="520" ry="340" fill="${light}"/>`
  );
}

const WOOD = '#8a5a36';

function shelves(drawing: Drawing, accent: string): string {
  const kinds: BottleKind[] = ['wine', 'whiskey', 'gin', 'champagne'];
  // Each bottle is defined once and placed by its id; the numbers given to `row` are indexes into
  // `kinds`.
  const bottles = kinds.map((kind, index) => {
    const colours = ['#f4ead4', '#22304a', '#f3e1d0', '#e8ecdd'];
    const spec = { kind, name: kind, label: colours[index]!, accent: index % 2 ? '#c79a4b' : '#8c2f3b' };
    return drawing.define((id) => `<g id="${id}">${plainBottle(drawing, kind, spec)}</g>`);
  });
  const row = (ground: number, order: number[]): string =>
    order
      .map((kind, index) => {
        const x = 640 + index * 74;
        // A bottle stands on 756 in its own units. For ground 187 it moves down by 187 - 162.54 =
        // 24.46, which puts its foot on the board.
        return `<use href="#${bottles[kind]}" transform="translate(${x} ${n(ground - 756 * 0.215)}) scale(.215)"/>`;
      })
      .join('');
  const board = (y: number): string =>
    `<path d="M590 ${y}H1200V${y + 12}H590Z" fill="${WOOD}"/><path d="M590 ${y + 12}H1200V${y + 22}H590Z" fill="#000" opacity=".25"/><path d="M590 ${y}H1200" stroke="${lighter(WOOD, 0.35)}" stroke-width="1.5"/>`;
  // Boards come before their bottles, which stand one unit below the top edge and so leave no gap.
  return (
    wall(drawing, accent) +
    board(186) +
    row(187, [0, 0, 1, 2, 0, 3, 1, 1]) +
    board(364) +
    row(365, [2, 3, 3, 0, 1, 2, 0, 0])
  );
}

function glasses(drawing: Drawing, accent: string): string {
  const lights = Array.from({ length: 12 }, (_, index) => {
    // Hashing purpose, index and seed scatters the lights yet gives the same picture each time.
    // Opacity is written as digits after the point, so it starts at 10: a bare 5 would mean .5.
    const spread = (purpose: string, range: number): number => hash(`${purpose}${index}${drawing.seed}`) % range;
    return `<circle cx="${610 + spread('x', 560)}" cy="${20 + spread('y', 190)}" r="${10 + spread('r', 24)}" opacity=".${10 + spread('o', 14)}"/>`;
  });
  const bottle = plainBottle(drawing, 'wine', { kind: 'wine', name: '', label: '#f4ead4', accent });
  const glass = (x: number, scale: number): string =>
    `<g transform="translate(${x} ${n(364 - 756 * scale)}) scale(${scale})">${drinkingGlass(drawing, GLASSES.wine, '#dfe9ec', '#7d1b35')}</g>`;
  return (
    wall(drawing, accent) +
    `<g fill="#ffd996">${lights.join('')}</g>` +
    `<path d="M0 348H${WIDTH}V${HEIGHT}H0Z" fill="${darker(WOOD, 0.35)}"/><path d="M0 348H${WIDTH}" stroke="${WOOD}" stroke-width="2"/>` +
    `<g fill="#000" opacity=".3"><ellipse cx="850" cy="365" rx="66" ry="7"/><ellipse cx="970" cy="363" rx="46" ry="6"/><ellipse cx="1066" cy="363" rx="46" ry="6"/></g>` +
    `<g transform="translate(840 ${n(366 - 756 * 0.46)}) scale(.46)">${bottle}</g>` +
    glass(962, 0.4) +
    glass(1058, 0.4)
  );
}

/** Rows of vines that run towards the hills under a low sun. */
function vines(drawing: Drawing, accent: string): string {
  const sky = drawing.gradient(
    [
      [0, lighter(accent, 0.72)],
      [0.6, '#fdf3e0'],
      [1, '#f9e3c0'],
    ],
    'down',
  );
  const leaf = '#7d9153';
  // Neighbours are 48 apart at the far end and 150 at the near one, which gives depth. Row 0 runs
  // from x 560 to -260, row 14 from 1232 to 1840; all end at 420, below the picture's edge.
  const rows = Array.from({ length: 15 }, (_, index) => {
    const far = 560 + index * 48;
    const near = -260 + index * 150;
    return `M${far} 262Q${n((far + near) / 2 + 60)} 320 ${near} 420`;
  }).join('');
  // Painted from back to front. The rows are stroked three times: a shifted shadow, the leaves,
  // and short round-capped dashes as highlights.
  return (
    `<path d="M0 0H${WIDTH}V${HEIGHT}H0Z" fill="${sky}"/>` +
    `<circle cx="930" cy="128" r="54" fill="#f3b65f" opacity=".85"/>` +
    `<path d="M0 250Q190 190 420 226T800 178T1200 214V400H0Z" fill="${mix('#b9c3a0', accent, 0.16)}"/>` +
    `<path d="M0 290Q260 232 560 252T1200 236V400H0Z" fill="#a3b27c"/>` +
    `<path d="M1034 238v-30h46v30zM1028 210l29-20 29 20z" fill="#f4ead8"/><path d="M1028 210l29-20 29 20z" fill="${mix('#b5563c', accent, 0.3)}"/>` +
    [984, 1000, 1106, 1121].map((x) => `<path d="M${x} 240q-9-30 0-58q9 28 0 58" fill="#55693f"/>`).join('') +
    `<path d="M0 330Q420 258 ${WIDTH} 256V400H0Z" fill="#c9bd86"/>` +
    `<g fill="none" stroke-linecap="round"><path d="${rows}" stroke="${darker(leaf, 0.3)}" stroke-width="15" opacity=".35" transform="translate(3 7)"/><path d="${rows}" stroke="${leaf}" stroke-width="13"/><path d="${rows}" stroke="${lighter(leaf, 0.3)}" stroke-width="7" stroke-dasharray="1 12" transform="translate(-1 -3)"/></g>`
  );
}
