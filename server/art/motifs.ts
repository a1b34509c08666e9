/*
 * Makes one-colour SVG drawings from path data and lists which of them suit each kind of picture.
 * The helpers write pieces of path data, and solid turns a finished path into a function that
 * still needs its colour. Since pieces are simply joined into one string, each must begin with its
 * own move command. The lists in MOTIFS hold these functions, so a label can pick one first and
 * colour it later.
 */
import { n } from './drawing';
import type { PictureKind } from './picture-spec';

/** Small one-colour drawings for labels, about 60 units high and wide around the point 0, 0. */
export type Motif = (colour: string) => string;

/**
 * Turns an angle in degrees, clockwise from straight up, into coordinates. SVG's y grows downwards
 * and an angle of 0 would point right, hence the 90 taken off: point(90, 10) lies at x = 10, y =
 * 0.
 */
const point = (angle: number, distance: number): string => {
  const turn = ((angle - 90) * Math.PI) / 180;
  return `${n(Math.cos(turn) * distance)} ${n(Math.sin(turn) * distance)}`;
};

/** Leaves that all start at one point: angles in degrees from straight up. */
const leaves = (angles: number[], length: number, spread: number): string =>
  angles
    .map(
      (angle) =>
        `M0 0Q${point(angle - spread, length * 0.6)} ${point(angle, length)}Q${point(angle + spread, length * 0.6)} 0 0`,
    )
    .join('');

/**
 * Two half circles, because an arc that ends where it starts is not drawn at all.
 */
const circle = (x: number, y: number, radius: number): string =>
  `M${n(x - radius)} ${n(y)}a${radius} ${radius} 0 1 0 ${radius * 2} 0a${radius} ${radius} 0 1 0 ${-radius * 2} 0`;

const solid =
  (path: string, transform = ''): Motif =>
  (colour) =>
    `<path fill="${colour}"${transform && ` transform="${transform}"`} d="${path}"/>`;

/**
 * Rows of four, three, two and one. Centres 10 apart with a radius of 4.6 leave a gap of 0.8
 * between neighbours in a row.
 */
export const grapes = solid(
  [
    [-15, -4],
    [-5, -4],
    [5, -4],
    [15, -4],
    [-10, 5],
    [0, 5],
    [10, 5],
    [-5, 14],
    [5, 14],
    [0, 23],
  ]
    .map(([x, y]) => circle(x!, y!, 4.6))
    .join('') + 'M-1-10Q0-20 6-27L9-25Q3-18 2-10ZM2-14Q12-28 26-20Q18-8 2-14Z',
);

export const ear = solid(
  [-18, -8, 2, 12]
    .map(
      (y) =>
        `M0 ${y + 9}Q-15 ${y + 4}-13 ${y - 9}Q-1 ${y - 4} 0 ${y + 9}Q15 ${y + 4} 13 ${y - 9}Q1 ${y - 4} 0 ${y + 9}`,
    )
    .join('') + 'M0-16Q-6-24 0-33Q6-24 0-16M-1 20H1V32H-1Z',
);

/**
 * The four distances repeat every 90 degrees: long points of 31 up, right, down and left, shorter
 * ones of 17 on the diagonals, and notches of 7 between them.
 */
export const star = solid(
  'M' + Array.from({ length: 16 }, (_, index) => point(index * 22.5, [31, 7, 17, 7][index % 4]!)).join('L') + 'Z',
);

/**
 * The leaves grow upwards from 0, 0, so the plant is moved down by 16 to sit around the middle:
 * its tip goes from -36 to -20.
 */
export const agave = solid(leaves([-84, -62, -40, -20, 0, 20, 40, 62, 84], 36, 10), 'translate(0 16)');

export const sprig = solid(
  'M-1 32Q-3 0 0-30L2-30Q0 0 1 32Z' +
    [-20, -6, 8]
      .map(
        (y) =>
          `M0 ${y + 8}Q-20 ${y + 6}-22 ${y - 8}Q-6 ${y - 8} 0 ${y + 8}Q20 ${y + 6} 22 ${y - 8}Q6 ${y - 8} 0 ${y + 8}`,
      )
      .join('') +
    circle(-10, 20, 4.5) +
    circle(10, 20, 4.5),
);

export const ship = solid('M-28 12H28L20 24H-18ZM-2-30V8H-24Q-8-8-2-30ZM2-24Q22-12 22 8H2Z');

export const crown = solid('M-28 14L-30-14L-14 0L0-24L14 0L30-14L28 14ZM-28 18H28V24H-28Z');

export const peaks = solid('M-34 22L-10-20L2 0L10-10L34 22ZM-10-12L-18 2L-11-2L-6 4L-3 0Z');

// Scales in rows, wide above and narrow below, under two leaves.
const hop = solid(
  [
    [-9, -12],
    [9, -12],
    [-14, -4],
    [0, -4],
    [14, -4],
    [-8, 6],
    [8, 6],
    [0, 15],
  ]
    .map(([x, y]) => `M${x! - 7} ${y! - 6}q7-5 14 0q1 11-7 16q-8-5-7-16`)
    .join('') + 'M0-19Q-10-34-26-28Q-18-16 0-19Q10-34 26-28Q18-16 0-19',
);

/**
 * The segments end at 22, which leaves 3 units to the inner edge of the ring at 27 - 2 = 25.
 */
export const slice: Motif = (colour) =>
  `<circle r="27" fill="none" stroke="${colour}" stroke-width="4"/>${solid(leaves([0, 45, 90, 135, 180, 225, 270, 315], 22, 24))(colour)}`;

/**
 * The rays are worked out around 0, 0 and then moved up by 8 to the middle of the sun. They start
 * at 18, 5 units outside its radius of 13.
 */
const sunrise: Motif = (colour) =>
  solid(`${circle(0, -8, 13)}M-34 20Q-14-6 6 12Q20-2 34 20Z`)(colour) +
  `<path d="${[-72, -48, -24, 0, 24, 48, 72].map((angle) => `M${point(angle, 18)}L${point(angle, 26)}`).join('')}" transform="translate(0 -8)" stroke="${colour}" stroke-width="2"/>`;

/**
 * Kinds may be missing, but the type insists on wine, so printLabel can fall back on that list
 * without a further check.
 */
export const MOTIFS: Partial<Record<PictureKind, readonly Motif[]>> & { wine: readonly Motif[] } = {
  wine: [grapes, sunrise, crown, sprig, peaks],
  champagne: [crown, star, grapes],
  whiskey: [ear, star, ship, crown],
  vodka: [star, peaks, ear],
  gin: [sprig, star, slice],
  tequila: [agave, sunrise],
  rum: [ship, sunrise, star],
  liqueur: [slice, sprig, star],
  'beer-bottle': [hop, ear, peaks],
  'beer-can': [hop, peaks, sunrise],
  'six-pack': [hop, ear, peaks],
  soda: [slice, star],
};
