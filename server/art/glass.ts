/*
 * Turns a bottle's profile into glass, with separate recipes for dark and clear colours. The
 * outline is defined once without a fill and then reused at different widths, so that overlapping
 * translucent copies build up depth. Clear glass also shows the drink and the thick bottom, which
 * dark glass leaves out. Reflections lie on top in both cases, and wrapped() gives paper and foil
 * the same round light.
 */
import { darker, deeper, isDark, lighter, mix, n, type Drawing, type Stop } from './drawing';
import { GROUND, type BottleShape } from './bottle-shapes';
import { band, halfWidthAt, outline, wrap } from './outline';

/** Light and shade on a round thing, laid over its colour. */
export const SHEEN: Stop[] = [
  [0, '#000000', 0.5],
  [0.1, '#000000', 0.16],
  [0.2, '#ffffff', 0.3],
  [0.3, '#ffffff', 0.06],
  [0.62, '#000000', 0],
  [0.86, '#000000', 0.2],
  [1, '#000000', 0.52],
];

/** The same outline again and again, each time narrower, so that colour grows from the edges to the middle. */
const core = (id: string, colour: string, steps: number, step: number, opacity: number): string => {
  // The scale is written as a percentage with e-2 because n() keeps one decimal: 96.5e-2 survives,
  // whereas 0.965 would be rounded to 1. Only x is scaled, around the middle line, so heights stay
  // put.
  const copies = Array.from(
    { length: steps },
    (_, index) => `<use href="#${id}" transform="scale(${n(100 - (index + 1) * step * 100) + 'e-2'} 1)"/>`,
  );
  // The copies inherit the fill from this group. Where four of them overlap at 0.42, they cover 1
  // - 0.58^4, about 89 percent.
  return `<g fill="${colour}" fill-opacity="${opacity}">${copies.join('')}</g>`;
};

export function glassBody(drawing: Drawing, shape: BottleShape, glass: string, liquid: string): string {
  const id = drawing.define((name) => `<path id="${name}" d="${outline(shape.profile)}"/>`);
  const body = isDark(glass) ? darkGlass(drawing, id, glass) : clearGlass(drawing, shape, id, glass, liquid);
  // Dark glass gets weaker reflections, as white stands out more strongly on it.
  return body + reflections(drawing, shape, isDark(glass) ? 0.62 : 0.85);
}

function darkGlass(drawing: Drawing, id: string, glass: string): string {
  const lit = drawing.gradient([
    [0, darker(glass, 0.45)],
    [0.16, darker(glass, 0.15)],
    [0.4, lighter(glass, 0.13)],
    [0.7, glass],
    [0.9, darker(glass, 0.35)],
    [1, lighter(glass, 0.1)],
  ]);
  // The darkest tone covers the full outline and stays visible as a rim, because each copy above
  // it is narrower.
  return `<use href="#${id}" fill="${darker(glass, 0.72)}"/>` + core(id, lit, 4, 0.035, 0.42);
}

function clearGlass(drawing: Drawing, shape: BottleShape, id: string, glass: string, liquid: string): string {
  const bottom = GROUND - shape.base;
  // Keeps the drink between the filling height and the thick bottom. The lower edge sags from 6
  // above `bottom` at the sides to `bottom` in the middle; 170 to each side is wider than the
  // widest bottle, SQUAT with 150.
  const clip = drawing.define(
    (name) =>
      `<clipPath id="${name}"><path d="M-170 ${shape.fill}H170V${bottom - 6}Q0 ${bottom + 6} -170 ${bottom - 6}Z"/></clipPath>`,
  );
  const surface = halfWidthAt(shape.profile, shape.fill) * 0.9;
  const foot = halfWidthAt(shape.profile, bottom) * 0.93;
  const edge = mix(darker(glass, 0.42), liquid, 0.18);
  // Squares each channel over 255, so 200 becomes 157 while 255 stays 255.
  const thick = deeper(liquid);
  const depth = drawing.gradient([
    [0, deeper(thick)],
    [0.1, thick],
    [0.36, lighter(liquid, 0.16)],
    [0.62, liquid],
    [0.9, thick],
    [1, deeper(thick)],
  ]);
  // The thick bottom gathers the colour of what stands above it.
  const gathered = drawing.gradient(
    [
      [0, thick, 0.8],
      [0.3, liquid, 0.3],
      [0.7, '#ffffff', 0.5],
      [1, edge, 0.7],
    ],
    'down',
  );
  // The drink is drawn at 94 percent of the width, which leaves a strip of glass on both sides.
  // Its surface comes last, to cover the straight cut of the clip.
  return (
    `<use href="#${id}" fill="${edge}" fill-opacity=".8"/>` +
    core(id, lighter(glass, 0.35), 3, 0.025, 0.6) +
    `<path d="M${n(-foot)} ${bottom - 6}Q0 ${bottom + 8} ${n(foot)} ${bottom - 6}L${n(foot - 8)} ${GROUND - 4}H${n(8 - foot)}Z" fill="${gathered}"/>` +
    `<g clip-path="url(#${clip})"><use href="#${id}" transform="scale(.94 1)" fill="${depth}"/>` +
    `</g><ellipse cy="${shape.fill}" rx="${n(surface)}" ry="4" fill="${lighter(liquid, 0.35)}"/>`
  );
}

function reflections(drawing: Drawing, shape: BottleShape, strength: number): string {
  // The strength fades downwards: clear glass starts at 0.85 and ends near 0.13.
  const fading = drawing.gradient(
    [
      [0, '#ffffff', strength],
      [0.45, '#ffffff', strength * 0.75],
      [1, '#ffffff', strength * 0.15],
    ],
    'down',
  );
  return (
    `<path d="${band(shape.profile, -0.84, -0.68)}" fill="${fading}"/>` +
    `<path d="${band(shape.profile, 0.9, 0.84)}" fill="${fading}" opacity=".6"/>`
  );
}

/** Something wrapped around the bottle, with the light of a round surface on it. */
export function wrapped(
  drawing: Drawing,
  shape: BottleShape,
  [top, bottom]: [number, number],
  colour: string,
  factor = 1,
): string {
  const path = wrap(shape.profile, top, bottom, factor, 3);
  // Repeated calls share one gradient, since define() recognises equal markup.
  return `<path d="${path}" fill="${colour}"/><path d="${path}" fill="${drawing.gradient(SHEEN)}"/>`;
}
