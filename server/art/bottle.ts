/*
 * Builds a bottle as SVG text by stacking layers from back to front: shadow, glass, closure and
 * label. The shape is settled first, since the later layers take their heights and widths from it.
 * The full version picks its shape by the seed and prints a label, while the plain one has a fixed
 * shape and blank paper for use inside boxes.
 */
import { GROUND, SHAPES, type BottleKind, type BottleShape } from './bottle-shapes';
import { closure } from './closures';
import { darker, isDark, type Drawing } from './drawing';
import { glassBody, SHEEN, wrapped } from './glass';
import { printLabel } from './labels';
import { FACES, type Typeface } from './lettering';
import { halfWidthAt, wrap } from './outline';
import { glassColours, labelColours, type LabelColours } from './palettes';
import type { PictureSpec } from './picture-spec';

const FACE: Partial<Record<BottleKind, Typeface>> = {
  vodka: FACES.sans,
  'beer-bottle': FACES.sansBold,
  soda: FACES.sansBold,
};

/** A bottle that stands on the ground line with its middle at x = 0. */
export function bottle(drawing: Drawing, spec: PictureSpec & { kind: BottleKind }): string {
  const shape = drawing.choose('shape', SHAPES[spec.kind]);
  const { glass, liquid } = glassColours(drawing, spec);
  const colours = labelColours(drawing, spec);
  // A light accent is darkened by 12 percent: #c8c8c8 becomes #b0b0b0, while a dark accent stays
  // as it is.
  const closureColour = isDark(colours.accent) ? colours.accent : darker(colours.accent, 0.12);
  // The shadow takes its width 20 above the ground because the foot draws in below: BORDEAUX
  // measures 104 there but 88 on the ground. Crown-corked bottles also get a paper band around the
  // neck.
  return (
    drawing.groundShadow(0, GROUND - 1, halfWidthAt(shape.profile, GROUND - 20)) +
    glassBody(drawing, shape, glass, liquid) +
    closure(drawing, shape, closureColour) +
    (shape.closure === 'crown' ? wrapped(drawing, shape, [216, 262], colours.paper, 1.01) : '') +
    label(drawing, shape, spec, colours)
  );
}

/** A bottle for the background: its label carries only a device. */
export function plainBottle(drawing: Drawing, kind: BottleKind, spec: PictureSpec): string {
  const shape = SHAPES[kind][0]!;
  // The spec belongs to the box, so its kind is replaced by that of the bottle before the glass
  // colours are looked up.
  const { glass, liquid } = glassColours(drawing, { ...spec, kind });
  const colours = labelColours(drawing, spec);
  return (
    glassBody(drawing, shape, glass, liquid) +
    closure(drawing, shape, colours.accent) +
    wrapped(drawing, shape, shape.label, colours.paper, 0.94)
  );
}

function label(
  drawing: Drawing,
  shape: BottleShape,
  spec: PictureSpec & { kind: BottleKind },
  colours: LabelColours,
): string {
  const [top, bottom] = shape.label;
  const factor = 0.94;
  const path = wrap(shape.profile, top, bottom, factor);
  const clip = drawing.define((id) => `<clipPath id="${id}"><path d="${path}"/></clipPath>`);
  // The narrower edge decides how wide the print may be, less a margin of 6. BORDEAUX gives 104 *
  // 0.94 - 6 = 91.76.
  const half = Math.min(halfWidthAt(shape.profile, top), halfWidthAt(shape.profile, bottom)) * factor - 6;
  // The light goes on last so that it shades the print together with the paper.
  return (
    `<path d="${path}" fill="${colours.paper}"/>` +
    printLabel(drawing, spec, colours, { top, bottom, half, clip }, FACE[spec.kind]) +
    `<path d="${path}" fill="${drawing.gradient(LABEL_LIGHT)}"/>`
  );
}

// Paper takes less light and shade than glass.
const LABEL_LIGHT = SHEEN.map(([offset, colour, opacity]): [number, string, number] => [
  offset,
  colour,
  opacity! * 0.55,
]);
