import { GROUND, type BottleShape } from '../../server/art/bottle-shapes';
import { darker, lighter, mix, n } from '../../server/art/drawing';
import type { GlassShape } from '../../server/art/glassware';
import type { Motif } from '../../server/art/motifs';
import { halfWidthAt, outline, wrap } from '../../server/art/outline';

/**
 * The one style of the category pictures: a soft outline, pale fills, a single muted colour. They stand in for product
 * pictures and beside them, so they must stay quiet.
 */
export const LINE = '#8a8390';
export const PALE = '#f7f5f3';
const LINE_WIDTH = 7;

export const TINTS = {
  red: '#b97783',
  rose: '#e9b3ad',
  white: '#e6dba4',
  gold: '#e4c27a',
  amber: '#d6a169',
  brown: '#b08c70',
  green: '#aebf9a',
  clear: '#dde7ea',
  blue: '#a9c2cf',
  grey: '#d5d1d4',
} as const;

export const filled = (path: string, fill: string = PALE): string => `<path d="${path}" fill="${fill}"/>`;
export const line = (path: string): string => `<path d="${path}" fill="none"/>`;

/** Puts a thing on the common ground, its middle at `x`; its outline stays as strong as that of the others. */
export const placed = (x: number, scale: number, thing: string, turn = 0): string =>
  `<g transform="translate(${n(x)} ${n(GROUND * (1 - scale))}) scale(${scale})${turn ? ` rotate(${turn} 0 ${GROUND})` : ''}" stroke-width="${n(LINE_WIDTH / scale)}">${thing}</g>`;

/** A device in the colour of the outline, without an outline of its own. */
export const device = (motif: Motif, y: number, size: number, colour: string = LINE, x = 0): string =>
  `<g transform="translate(${n(x)} ${n(y)}) scale(${size})" stroke="none">${motif(colour)}</g>`;

const closures = (shape: BottleShape, tint: string): string => {
  const [half, top] = shape.profile[0];
  const box = (width: number, y: number, height: number, fill: string): string =>
    `<rect x="${n(-width)}" y="${n(y)}" width="${n(width * 2)}" height="${n(height)}" rx="5" fill="${fill}"/>`;
  switch (shape.closure) {
    case 'stopper':
      return box(half - 4, top - 14, 18, PALE) + box(half + 9, top - 60, 46, tint);
    case 'foil':
      return (
        filled(wrap(shape.profile, top + 20, shape.closureEnd, 1), tint) +
        filled(`M${-half - 4} ${top + 26}V${top}Q0 ${top - 50} ${half + 4} ${top}V${top + 26}Z`, tint)
      );
    case 'crown':
      return box(half + 6, top - 14, 24, tint);
    default:
      return box(half + 3, top - 4, shape.closureEnd - top, tint);
  }
};

/** A bottle: its drink shows through pale glass, or the glass itself is tinted. */
export function bottle(shape: BottleShape, tint: string, motif?: Motif, isTintedGlass = false): string {
  const [top, bottom] = shape.label;
  const drink = isTintedGlass
    ? ''
    : `<path d="${wrap(shape.profile, shape.fill + 8, GROUND - 22, 0.88, 0)}" fill="${tint}" stroke="none"/>`;
  return (
    filled(outline(shape.profile), isTintedGlass ? tint : PALE) +
    drink +
    closures(shape, mix(tint, LINE, 0.3)) +
    filled(wrap(shape.profile, top, bottom, 1, 0), '#fff') +
    (motif ? device(motif, (top + bottom) / 2, 2.1, mix(darker(tint, 0.12), LINE, 0.4)) : '')
  );
}

/** A glass, filled when it has a tint. */
export function glass(shape: GlassShape, tint?: string): string {
  const { profile } = shape;
  const [surface, bottom] = shape.drink;
  const drink = tint ? `<path d="${wrap(profile, surface, bottom, 0.88, 0)}" fill="${tint}" stroke="none"/>` : '';
  const shine = halfWidthAt(profile, surface) * 0.62;
  return (
    filled(outline(profile)) +
    drink +
    `<path d="M${n(-shine)} ${surface - 34}V${surface + 34}" fill="none" stroke="#fff"/>`
  );
}

/** Part of the drawing that is shown: 600 by 800 units from this corner. */
export const picture = (content: string, left = 0, top = 0): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="800" viewBox="${n(left)} ${n(top)} 600 800">` +
  `<g stroke="${LINE}" stroke-width="${LINE_WIDTH}" stroke-linejoin="round" stroke-linecap="round">${content}</g></svg>
`;

export const pale = (tint: string): string => lighter(tint, 0.45);
