/*
 * Draws drinking glasses, either singly for a gift set or as a pair that is a product of its own.
 * A glass is built from its profile as a translucent wall, an optional drink, the rim and the
 * reflections. For the pair, the seed picks shape, usual drink and scale together, and the empty
 * glass is painted before the filled one so that it stands behind.
 */
import { GROUND } from './bottle-shapes';
import { darker, lighter, colourOr, n, type Drawing } from './drawing';
import { FACES, setText } from './lettering';
import { band, halfWidthAt, outline, wrap, type Profile } from './outline';
import type { PictureSpec } from './picture-spec';

export interface GlassShape {
  /**
   * The first entry must be a plain pair, as it also gives the half width and height of the rim.
   */
  profile: Profile;
  /** Between these heights the bowl holds a drink. */
  drink: [number, number];
  /** Where a name may be etched, with half the width there. */
  etching: [y: number, half: number];
}

const WINE_GLASS: GlassShape = {
  profile: [
    [74, 260],
    [86, 330, 112, 420, 84, 490],
    [62, 540, 9, 530, 7, 566],
    [6, 690],
    [7, 734, 40, 744, 80, 748],
    [80, GROUND - 3],
  ],
  drink: [430, 536],
  etching: [392, 84],
};

/**
 * The drink ends at 716, which leaves 40 of solid glass above the ground.
 */
const TUMBLER: GlassShape = {
  profile: [
    [104, 470],
    [94, GROUND - 16],
    [92, GROUND - 4, 86, GROUND, 76, GROUND],
  ],
  drink: [600, 716],
  etching: [560, 84],
};

const COUPE: GlassShape = {
  profile: [
    [116, 370],
    [112, 440, 74, 486, 8, 494],
    [6, 530, 6, 600, 6, 690],
    [7, 734, 40, 744, 76, 748],
    [76, GROUND - 3],
  ],
  drink: [400, 484],
  etching: [412, 82],
};

export const GLASSES = { wine: WINE_GLASS, tumbler: TUMBLER, coupe: COUPE } as const;

/** A glass on the ground line with its middle at x = 0, empty unless it is given a drink. */
export function drinkingGlass(drawing: Drawing, shape: GlassShape, tint = '#dfe9ec', drink?: string): string {
  const { profile } = shape;
  const [rim, top] = profile[0];
  const edge = darker(tint, 0.35);
  const wall = drawing.gradient([
    [0, edge, 0.75],
    [0.07, tint, 0.35],
    [0.25, '#ffffff', 0.5],
    [0.6, tint, 0.2],
    [0.92, tint, 0.45],
    [1, edge, 0.8],
  ]);
  const [surface, bottom] = shape.drink;
  // Without a drink this stays empty. The drink takes 93 percent of the width, so the wall shows
  // around it.
  const filled = drink
    ? `<path d="${wrap(profile, surface, bottom, 0.93, 4)}" fill="${drink}" opacity=".88"/>` +
      `<ellipse cy="${surface + 2}" rx="${n(halfWidthAt(profile, surface) * 0.93)}" ry="6" fill="${lighter(drink, 0.3)}"/>`
    : '';
  return (
    `<path d="${outline(profile)}" fill="${wall}" stroke="${edge}" stroke-width="1.6"/>` +
    filled +
    `<ellipse cy="${top}" rx="${rim}" ry="8" fill="#fff" fill-opacity=".5" stroke="${edge}" stroke-width="1.6"/>` +
    `<path d="${band(profile, -0.82, -0.66)}" fill="#fff" opacity=".7"/>` +
    `<path d="${band(profile, 0.86, 0.8)}" fill="#fff" opacity=".6"/>`
  );
}

const SETS = [
  [WINE_GLASS, '#7d1b35', 1.2],
  [TUMBLER, '#c4761f', 1.3],
  [COUPE, '#ecd27e', 1.2],
] as const;

/** Two glasses, the nearer one filled and with its maker's name etched into it. */
export function glassware(drawing: Drawing, spec: PictureSpec): string {
  // The remainder by three keeps the same glasses for the same seed.
  const [shape, usualDrink, scale] = SETS[drawing.seed % SETS.length]!;
  const tint = colourOr(spec.glass, '#c9d8dd');
  const [y, half] = shape.etching;
  // The text may take three quarters of the glass's width at that height: a half width of 84
  // allows 126.
  const name = setText(spec.maker ?? spec.name, {
    width: half * 1.5,
    sizes: [20, 11],
    lines: 1,
    face: FACES.italic,
    fill: darker(tint, 0.55),
  });
  // Measured 4 above the ground because the stemmed profiles already end 3 above it.
  const foot = halfWidthAt(shape.profile, GROUND - 4);
  // Half the distance between the two middles. For TUMBLER it is about 99.2 - 8 = 91.2, less than
  // its half width, so the glasses overlap.
  const apart = halfWidthAt(shape.profile, shape.drink[0]) - 8;
  // The shift keeps the ground line in place while scaling: at 1.2 it is -151.2, and 756 * 1.2 -
  // 151.2 is 756 again. The rear glass is raised by 34 to look further away.
  return (
    `<g transform="translate(0 ${n(GROUND * (1 - scale))}) scale(${scale})">` +
    `<g transform="translate(${n(apart)} -34)">${drawing.groundShadow(0, GROUND - 2, foot)}${drinkingGlass(drawing, shape, tint)}</g>` +
    `<g transform="translate(${n(-apart)} 0)">${drawing.groundShadow(0, GROUND - 2, foot)}` +
    `${drinkingGlass(drawing, shape, tint, colourOr(spec.liquid, usualDrink))}${name.at(0, y)}</g></g>`
  );
}
