/*
 * Keeps the measurements of the bottles as plain data and lists them by kind of drink. Each shape
 * describes half a bottle from the neck down: the profile pairs half widths with heights that grow
 * downwards to GROUND. A drawing takes one shape out of SHAPES, and the glass, the closure and the
 * label all read that same record, so its numbers have to agree with each other.
 */
import type { PictureKind } from './picture-spec';
import type { Profile } from './outline';

export type Closure = 'capsule' | 'foil' | 'screw' | 'stopper' | 'crown';

export interface BottleShape {
  /**
   * The first entry has to be a plain pair of half width and top, because closure() reads the neck
   * from it. In entries of six numbers the last pair is the end point.
   */
  profile: Profile;
  closure: Closure;
  /** Where the closure's lower edge lies. */
  closureEnd: number;
  /** Top and bottom of the main label. */
  label: [number, number];
  /** Height up to which clear glass is filled. */
  fill: number;
  /** Thickness of the glass at the bottom, seen in clear bottles. */
  base: number;
}

/** The ground line on which every product stands. */
export const GROUND = 756;

/** The lower end of a straight body: down to a rounded edge. */
const foot = (half: number, rounding: number): number[][] => [
  [half, GROUND - rounding],
  [half, GROUND - rounding / 3, half - rounding / 3, GROUND, half - rounding, GROUND],
];

/**
 * From 322 the wall runs straight at 104 until foot() rounds it off from 740. The label, 404 to
 * 662, stays on that straight part.
 */
export const BORDEAUX: BottleShape = {
  profile: [[21, 50], [21, 196], [21, 256, 104, 232, 104, 322], ...foot(104, 16)],
  closure: 'capsule',
  closureEnd: 176,
  label: [404, 662],
  fill: 214,
  base: 14,
};

export const BURGUNDY: BottleShape = {
  profile: [[21, 50], [21, 168], [23, 290, 112, 296, 112, 424], ...foot(112, 16)],
  closure: 'capsule',
  closureEnd: 162,
  label: [446, 676],
  fill: 200,
  base: 14,
};

export const FLUTE: BottleShape = {
  profile: [[19, 40], [19, 130], [22, 270, 93, 300, 93, 452], ...foot(93, 14)],
  closure: 'screw',
  closureEnd: 148,
  label: [470, 690],
  fill: 176,
  base: 12,
};

/**
 * The foil reaches down to 268, past the filling height of 250, so it covers the surface of the
 * drink.
 */
export const CHAMPAGNE: BottleShape = {
  profile: [[25, 62], [25, 150], [29, 290, 119, 300, 119, 436], ...foot(119, 18)],
  closure: 'foil',
  closureEnd: 268,
  label: [462, 676],
  fill: 250,
  base: 16,
};

export const ROUND_WHISKEY: BottleShape = {
  profile: [[30, 128], [30, 200], [30, 262, 126, 236, 126, 318], ...foot(126, 18)],
  closure: 'stopper',
  closureEnd: 140,
  label: [388, 650],
  fill: 226,
  base: 34,
};

export const SQUARE_WHISKEY: BottleShape = {
  profile: [[32, 150], [32, 222], [34, 252, 140, 240, 140, 282], ...foot(140, 12)],
  closure: 'stopper',
  closureEnd: 162,
  label: [360, 640],
  fill: 262,
  base: 40,
};

export const VODKA: BottleShape = {
  profile: [[30, 96], [30, 176], [30, 222, 106, 196, 106, 262], ...foot(106, 14)],
  closure: 'screw',
  closureEnd: 158,
  label: [350, 630],
  fill: 214,
  base: 38,
};

export const APOTHECARY: BottleShape = {
  profile: [[36, 170], [36, 228], [36, 268, 130, 244, 130, 346], ...foot(130, 26)],
  closure: 'stopper',
  closureEnd: 184,
  label: [396, 648],
  fill: 268,
  base: 34,
};

/**
 * The sides taper from 150 at 388 to 134 at 738, so the lower end is written out: foot() works
 * with a single half width.
 */
export const SQUAT: BottleShape = {
  profile: [
    [32, 206],
    [32, 268],
    [32, 318, 146, 292, 150, 388],
    [150, 520, 138, 620, 134, GROUND - 18],
    [133, GROUND - 6, 126, GROUND, 114, GROUND],
  ],
  closure: 'stopper',
  closureEnd: 220,
  label: [424, 650],
  fill: 312,
  base: 42,
};

export const RUM: BottleShape = {
  profile: [[30, 110], [30, 190], [34, 290, 122, 280, 122, 392], ...foot(122, 18)],
  closure: 'stopper',
  closureEnd: 124,
  label: [412, 660],
  fill: 214,
  base: 32,
};

/**
 * The body widens downwards, so the upper edge of the label is the narrower one and limits the
 * print.
 */
export const BELL: BottleShape = {
  profile: [
    [27, 112],
    [27, 190],
    [30, 300, 88, 330, 106, 470],
    [118, 560, 136, 620, 136, GROUND - 24],
    [136, GROUND - 8, 128, GROUND, 112, GROUND],
  ],
  closure: 'screw',
  closureEnd: 172,
  label: [452, 676],
  fill: 222,
  base: 30,
};

export const LONG_NECK: BottleShape = {
  profile: [[23, 104], [23, 126], [27, 131], [28, 196], [34, 330, 98, 330, 98, 442], ...foot(98, 16)],
  closure: 'crown',
  closureEnd: 118,
  label: [470, 690],
  fill: 196,
  base: 14,
};

export const SODA: BottleShape = {
  profile: [
    [19, 130],
    [19, 152],
    [23, 156],
    [24, 200],
    [34, 320, 92, 340, 92, 440],
    [92, 480, 82, 500, 82, 540],
    [82, 590, 94, 610, 94, 680],
    [94, GROUND - 14],
    [94, GROUND - 4, 88, GROUND, 78, GROUND],
  ],
  closure: 'crown',
  closureEnd: 144,
  label: [448, 640],
  fill: 214,
  base: 18,
};

/**
 * What is not excluded here counts as a bottle, so a new PictureKind also needs an entry in SHAPES
 * before this compiles.
 */
export type BottleKind = Exclude<PictureKind, 'beer-can' | 'six-pack' | 'case' | 'gift-box' | 'gift-set' | 'glassware'>;

/**
 * No list may be empty, and the order matters: plainBottle() takes the first entry. Repeating a
 * shape raises its chance, so wine gets BORDEAUX for two of four indexes.
 */
export const SHAPES: Record<BottleKind, readonly BottleShape[]> = {
  wine: [BORDEAUX, BURGUNDY, BORDEAUX, FLUTE],
  champagne: [CHAMPAGNE],
  whiskey: [ROUND_WHISKEY, SQUARE_WHISKEY],
  vodka: [VODKA],
  gin: [APOTHECARY, VODKA],
  tequila: [SQUAT],
  rum: [RUM, ROUND_WHISKEY],
  liqueur: [BELL, RUM],
  'beer-bottle': [LONG_NECK],
  soda: [SODA],
};
