/*
 * Paints what sits on the mouth of a bottle, placed by the first point of its profile and, for
 * some kinds, by the lower edge given in the shape. Most parts are drawn twice, once in colour and
 * once with the shared sheen. The result has to follow the glass in the picture, since it covers
 * the neck.
 */
import { darker, lighter, n, type Drawing } from './drawing';
import type { BottleShape } from './bottle-shapes';
import { SHEEN, wrapped } from './glass';

const bar = (half: number, top: number, height: number, fill: string, rounding = 3): string =>
  `<rect x="${n(-half)}" y="${n(top)}" width="${n(half * 2)}" height="${n(height)}" rx="${rounding}" fill="${fill}"/>`;

/** What closes the bottle, painted over its neck. */
export function closure(drawing: Drawing, shape: BottleShape, colour: string): string {
  const [half, top] = shape.profile[0];
  const sheen = drawing.gradient(SHEEN);
  // Lays the sheen on an identical bar. A rounding left out arrives as undefined, so bar() falls
  // back to its 3.
  const shaded = (...[halfWidth, y, height, fill, rounding]: Parameters<typeof bar>): string =>
    bar(halfWidth, y, height, fill, rounding) + bar(halfWidth, y, height, sheen, rounding);

  switch (shape.closure) {
    case 'capsule':
      return (
        wrapped(drawing, shape, [top, shape.closureEnd], colour, 1.07) +
        shaded(half + 3.5, top - 3, 20, lighter(colour, 0.06)) +
        bar(half * 1.06, shape.closureEnd - 16, 2, lighter(colour, 0.45), 0)
      );
    // The sleeve starts 20 below the top and the cap reaches 28 below it, so the overlap of 8
    // leaves no gap.
    case 'foil':
      return (
        wrapped(drawing, shape, [top + 20, shape.closureEnd], colour, 1.05) +
        shaded(half + 6, top + 26, 16, darker(colour, 0.08), 6) +
        `<path d="M${-half - 5} ${top + 28}V${top}Q${-half - 4} ${top - 24} 0 ${top - 26}Q${half + 4} ${top - 24} ${half + 5} ${top}V${top + 28}Z" fill="${colour}"/>` +
        `<path d="M${-half - 5} ${top + 28}V${top}Q${-half - 4} ${top - 24} 0 ${top - 26}Q${half + 4} ${top - 24} ${half + 5} ${top}V${top + 28}Z" fill="${sheen}"/>`
      );
    case 'screw':
      return (
        shaded(half + 4, top - 6, shape.closureEnd - top, colour, 4) +
        bar(half + 4, shape.closureEnd - 22, 2, darker(colour, 0.4), 0) +
        bar(half + 4, top + 8, 1.5, lighter(colour, 0.4), 0)
      );
    // The cork goes first because the head covers its upper end and the glass ring its lower one.
    // For RUM the cork spans 94 to 118 and the ring 110 to 124.
    case 'stopper':
      return (
        shaded(half - 5, top - 16, 24, '#c79a63', 2) +
        shaded(half + 9, top - 58, 46, colour, 7) +
        shaded(half + 5, top, 14, '#dfe8e6', 5)
      );
    case 'crown': {
      const width = half + 7;
      // Nine points run from right to left and alternate between two heights. A half width of 23
      // gives a width of 30 and steps of 7.5, from 30 to -30.
      const teeth = Array.from(
        { length: 9 },
        (_, index) => `L${n(width - (index * width) / 4)} ${index % 2 ? top + 12 : top + 8}`,
      );
      const cap = `M${-width} ${top + 8}L${-half} ${top - 12}Q0 ${top - 20} ${half} ${top - 12}${teeth.join('')}Z`;
      return `<path d="${cap}" fill="${colour}"/><path d="${cap}" fill="${sheen}"/>`;
    }
  }
}
