import { darker, isDark, lighter, mix, n, type Drawing, type Stop } from './drawing';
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
  const copies = Array.from(
    { length: steps },
    (_, index) => `<use href="#${id}" transform="scale(${n(100 - (index + 1) * step * 100) + 'e-2'} 1)"/>`,
  );
  return `<g fill="${colour}" fill-opacity="${opacity}">${copies.join('')}</g>`;
};

export function glassBody(drawing: Drawing, shape: BottleShape, glass: string, liquid: string): string {
  const id = drawing.define((name) => `<path id="${name}" d="${outline(shape.profile)}"/>`);
  const body = isDark(glass) ? darkGlass(id, glass) : clearGlass(drawing, shape, id, glass, liquid);
  return body + reflections(drawing, shape, isDark(glass) ? 0.62 : 0.85);
}

const darkGlass = (id: string, glass: string): string =>
  `<use href="#${id}" fill="${darker(glass, 0.62)}"/>` + core(id, lighter(glass, 0.07), 7, 0.035, 0.24);

function clearGlass(drawing: Drawing, shape: BottleShape, id: string, glass: string, liquid: string): string {
  const bottom = GROUND - shape.base;
  const clip = drawing.define(
    (name) =>
      `<clipPath id="${name}"><path d="M-170 ${shape.fill}H170V${bottom - 8}Q0 ${bottom + 8} -170 ${bottom - 8}Z"/></clipPath>`,
  );
  const surface = halfWidthAt(shape.profile, shape.fill) * 0.9;
  const edge = mix(darker(glass, 0.42), liquid, 0.18);
  return (
    `<use href="#${id}" fill="${edge}" fill-opacity=".8"/>` +
    core(id, lighter(glass, 0.35), 3, 0.025, 0.6) +
    `<g clip-path="url(#${clip})"><use href="#${id}" transform="scale(.93 1)" fill="${darker(liquid, 0.3)}"/>` +
    core(id, lighter(liquid, 0.1), 6, 0.05, 0.26).replace('<g', '<g transform="scale(.97 1)"') +
    `</g><ellipse cy="${shape.fill}" rx="${n(surface)}" ry="4" fill="${lighter(liquid, 0.35)}"/>`
  );
}

function reflections(drawing: Drawing, shape: BottleShape, strength: number): string {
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
  return `<path d="${path}" fill="${colour}"/><path d="${path}" fill="${drawing.gradient(SHEEN)}"/>`;
}
